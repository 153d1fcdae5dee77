import type { RegsLedger } from '../../insights/sessions/archive/regsLedger';
import type { Schedule } from '../../insights/sessions/archive/schedule';
import type { TableCountRoi } from '../../insights/sessions/archive/tableCountRoi';
import type { TrueWinRate } from '../../insights/sessions/archive/trueWinRate';
import type { AGameDrift } from '../../insights/sessions/night/aGameDrift';
import type { CardDeadSignal } from '../../insights/sessions/night/cardDead';
import type { DecisionQuality } from '../../insights/sessions/night/decisionQuality';
import type { SessionOpponent } from '../../insights/sessions/night/opponents';
import type { PivotalPot } from '../../insights/sessions/night/pivotalPots';
import type { SessionArc } from '../../insights/sessions/night/sessionArc';
import type { SessionNarrative } from '../../insights/sessions/night/sessionStory';
import type { ArcShape, RedLine, StackOff, TiltAfterLoss } from '../../insights/sessions/night/signals';
import type { TextureTag } from '../../insights/sessions/night/textureTags';
import { request } from './request';

/** How sessions went, told from the local hands alone. */
export const sessionIntelRequests = {
  'sessionIntel:getGlobal': request<() => GlobalIntelReport>(),
  /** The id is that of a session, or with `sitting` that of a sitting. */
  'sessionIntel:getLocal': request<(id: number, options?: LocalIntelOptions) => LocalIntelReport>(),
};

/** One that `isRunning` is still being played. */
export type LocalIntelOptions = { sitting?: boolean; isRunning?: boolean } | null;

/** What all hands together say. Without enough of them there are no sections. */
export type GlobalIntelReport = {
  totalHands: number;
  sufficient: boolean;
  trueWinRate: TrueWinRate | null;
  tableCountRoi: TableCountRoi | null;
  schedule: Schedule | null;
  regsLedger: RegsLedger | null;
};

/** How one session or sitting went. */
export type LocalIntelReport = {
  /** As it was asked for, also when it is that of a sitting. */
  sessionId: number;
  sufficient: boolean;
  meta: LocalIntelMeta;
  decisionQuality: DecisionQuality | null;
  aGameDrift: AGameDrift | null;
  sessionArc: SessionArc | null;
  textureTags: TextureTag[];
  opponents: SessionOpponent[];
  pivotalPots: PivotalPot[];
  story: {
    redLine: RedLine | null;
    tiltAfterLoss: TiltAfterLoss | null;
    arcShape: ArcShape | null;
    cardDead: CardDeadSignal | null;
    stackOff: StackOff | null;
    narrative: SessionNarrative;
  };
  tableCount: number | null;
  /** What his figures say more than themselves. Null for hands without him. */
  measure: StyleMeasure | null;
};

export type StyleMeasure = {
  /** How many were dealt in, on average. */
  players: number;
  threeBetChances: number;
  /** The hero's bets and raises after the flop for each of his calls. Null if he never called. */
  aggressionFactor: number | null;
};

export type LocalIntelMeta = {
  room: string | null;
  stakes: string | null;
  handCount: number;
  durationLabel: string | null;
  title: string | null;
};
