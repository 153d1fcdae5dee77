import type { PlayerStatsRow } from '../../classification/playerStatsRow';
import type { LeakInsightSummary } from '../../insights/hero/leakInsights';
import type { BoardTexture, BoardTier, LineBreakdown, PatternsContext } from '../../insights/patternsContext';
import { request } from './request';

/** Analytics of the hero's own play. A start date before 2010 means all time. */
export const vovHeroRequests = {
  'vov:getHeroPlayerStats': request<() => HeroPlayerStats | null>(),
  /** The same over a period. Null without a hand in it. */
  'vov:getHeroStatsSince': request<(startDate?: string | null) => HeroPlayerStats | null>(),
  'vov:getHeroStatsSummary': request<() => Record<string, SpotStats>>(),
  'vov:getHeroPatternsContext': request<(startDate?: string | null) => PatternsContext>(),
  /** His habits, the one that matters most first. */
  'vov:getHeroInsights': request<(startDate?: string | null) => LeakInsightSummary[]>(),
  'vov:getHeroLineInsights': request<(startDate: string) => LineBreakdown>(),

  'vov:getHeroSpotSummary':
    request<(spotTypeId: number, actionIds: number[], positionId?: number | null) => HeroSpotSummary | null>(),
  'vov:getHeroSpotCounts':
    request<
      (queries: HeroSpotCountQuery[], positionId?: number | null, stackBucketIds?: number[] | null) => HeroSpotCount[]
    >(),
  'vov:getHeroSpotRange': request<(...filter: HeroSpotFilter) => HeroRangeRow[]>(),
  'vov:getHeroSpotBoardBreakdown': request<(...filter: HeroSpotFilter) => HeroBoardRow[]>(),
  'vov:getHeroSpotAnalytics':
    request<
      (
        spotTypeIds: number[],
        primaryActionIds: number[],
        kind: HeroSpotKind,
        positionId?: number | null,
        positionsIn?: number[] | null,
        positionsOut?: number[] | null,
        topology?: number | null,
        stackBucketIds?: number[] | null,
      ) => HeroSpotAnalytics | null
    >(),
  'vov:getHeroSpotHands':
    request<
      (
        spotTypeIds: number[],
        actionIds: number[],
        positionId?: number | null,
        positionsIn?: number[] | null,
        positionsOut?: number[] | null,
        handLabel?: string | null,
        limit?: number | null,
        offset?: number | null,
        topology?: number | null,
        stackBucketIds?: number[] | null,
      ) => HeroSpotHands
    >(),
};

/** His statistics under all his names. Result and win rate are those of his cash games. Only who plays none sees his tournaments there. */
export type HeroPlayerStats = PlayerStatsRow & {
  screen_names: string[];
  /** So many hands make the win rate. */
  rated_hands: number;
  rated_game: 'cash' | 'mtt';
};

/** `frequency`: the percentage of decisions that neither fold nor check. */
export type SpotStats = { opps: number; frequency: number; avgResult: number };

/**
 * Which of the hero's decisions are meant: all that is given must hold. An empty list of positions or stacks asks nothing, and
 * neither does null. `topology` is 0 against one opponent, 1 against several. The stack is that of the whole hand.
 */
export type HeroSpotFilter = [
  spotTypeIds: number[],
  positionId?: number | null,
  positionsIn?: number[] | null,
  positionsOut?: number[] | null,
  topology?: number | null,
  stackBucketIds?: number[] | null,
];

export type HeroSpotCountQuery = {
  spotTypeIds: number[];
  primaryActions: number[];
  spotPositionFilter?: number[] | null;
  spotExcludePositions?: number[] | null;
  topologyFilter?: number | null;
};

/** `avgResultBb` is that of the primary actions alone. */
export type HeroSpotCount = { opps: number; actions: number; frequency: number; avgResultBb: number };

/** One spot, beside how the hero plays as a whole. Results are those of all decisions in the spot. */
export type HeroSpotSummary = {
  opps: number;
  actions: number;
  frequency: number;
  avgResultBb: number;
  totalResultBb: number;
  vpipPct: number;
  pfrPct: number;
  threeBetPct: number;
  foldToCbetPct: number;
  cbetFlopPct: number;
  wtsdPct: number;
  wsdPct: number;
  aggressionFactor: number;
  bbPer100: number;
};

/** What he did with one starting hand, such as "AKs". */
export type HeroRangeRow = {
  handLabel: string;
  total: number;
  fold: number;
  check: number;
  call: number;
  bet: number;
  raise: number;
  jam: number;
};

export type HeroBoardRow = {
  tier: BoardTier;
  texture: BoardTexture;
  paired: 0 | 1;
  archetypeLabel: string;
  opps: number;
  foldCount: number;
  checkCount: number;
  callCount: number;
  aggressCount: number;
  avgResultBb: number;
};

export type HeroSpotKind = 'preflop' | 'aggressor' | 'defender_action';

/** Results are those of the primary actions. A share without decisions is null. */
/** `players`: how many were dealt in on average. */
export type HeroSpotAnalytics = HeroSpotCount & { totalResultBb: number; players: number } & (
    | {
        kind: 'preflop';
        threeBetAgainstPct: number | null;
        fourBetAgainstPct: number | null;
        wonWhenSawFlopPct: number | null;
        avgRaiseSizeBb: null;
        foldElicitedPct: null;
      }
    | {
        kind: 'aggressor';
        sizeDistribution: { bucketId: number; label: string; count: number; pct: number }[];
        foldElicitedPct: number | null;
        raiseAgainstPct: number | null;
        followThroughPct: number | null;
      }
    | {
        kind: 'defender_action';
        /** `foldPct`: the share of the primary actions, whichever they are. */
        byFacingSize: { bucketId: number; label: string; opps: number; foldPct: number }[];
        byPosition: { posId: number; opps: number; foldPct: number }[];
      }
  );

/** One page of hands, the newest first. `spotFactTotal` counts decisions whose hand is gone too. */
export type HeroSpotHands = { rows: HeroSpotHand[]; spotFactTotal: number; rowsTotal: number };

export type HeroSpotHand = {
  handId: number;
  /** The room's own number. */
  handIdString: string | null;
  sessionId: number;
  sessionTitle: string | null;
  localId: string;
  heroPos: string | null;
  heroCards: string | null;
  /** As in "Ah Kd 7c". */
  board: string | null;
  takenAction: string;
  resultBb: number;
  timestamp: string | null;
};
