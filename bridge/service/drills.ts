import type { ReadNarrative } from '../../drills/coachRead';
import type { DrillResult, DrillSpot, SizingResult } from '../../drills/drillSpot';
import type { PlayerRange } from '../../study/spotRecord';

export type * from '../../drills/drillSpot';

/** Single decisions to practise: dealt, graded and remembered. */
export type DrillsService = {
  /** 404 when no spot is left that fits. Refused as `SPOT_IN_WORK` while it still takes a moment: then ask again. */
  'GET /v1/drill/next': { query: NextSpotQuery; answer: DrillSpot };
  /** The same spot again, also years later. */
  'GET /v1/drill/:id/hydrate': { answer: DrillSpot };
  'POST /v1/drill/:id/submit': { body: DrillAnswerSubmission; answer: DrillAttempt };
  'GET /v1/drill/concepts': { answer: ConceptRecord[] };
  'GET /v1/drill/stack-depths': { answer: StackDepths };
  'GET /v1/drill/position-pairs': { answer: PositionPairs };
  'GET /v1/drill/history': { query: DrillDayQuery; answer: DrillDay };
  'GET /v1/drill/history/calendar': { query: DrillMonthQuery; answer: { days: DrillCalendarDay[] } };
  /** 404 where there is no chart. */
  'GET /v1/drill/preflop-range': { query: PreflopRangeQuery; answer: PlayerRange };
  'GET /v1/drill/coach-read': { answer: CoachReadReport };
  /** 403 before there is enough to read. */
  'POST /v1/drill/coach-read/generate': { answer: CoachReadReport };
};

/** Lists are joined with commas. */
export type NextSpotQuery = {
  concept?: string;
  /** Each as often as the others. */
  concepts?: string;
  format?: string;
  boardTexture?: string;
  /** Of the flop. */
  highCard?: string;
  heroPos?: string;
  villainPos?: string;
  /** "100bb", "short", "mid" or "deep". */
  stackDepth?: string;
  /** Where the decision is. */
  startStreet?: string;
  /** Ids of spots. */
  exclude?: string;
  /** What `boardKeyOf` says of the spots that were answered. */
  excludeBoards?: string;
};

export type DrillAnswerSubmission = {
  /** "Call", "Bet 45" */
  selectedAction: string;
  selectedSizeBB: number | null;
  sizingDeviation: number | null;
  sizingResult: SizingResult | null;
  /** Of the trainer that was open. */
  sessionId: string;
};

export type DrillTone = 'success' | 'warning' | 'danger';

/** An answered spot. Its verdict stays what the player read then, unless the answer turns out to cost something else. */
export type DrillAttempt = DrillAnswerSubmission &
  Pick<DrillSpot, 'concept' | 'street' | 'heroCards' | 'board' | 'heroPosition' | 'villainPosition'> & {
    _id: string;
    spotId: string;
    /** In milliseconds. */
    createdAt: number;
    /** "bet" */
    selectedActionType: string;
    selectedSizeCategory: SizeCategory | null;
    /** Missing in answers of former versions. */
    isAllIn?: boolean;
    /** "bet 35" */
    optimalAction: string;
    optimalSizeBB: number | null;
    result: DrillResult;
    resultTone: DrillTone;
    resultBanner: string;
    resultSubtext: string;
    /** What the answer gave up, also in percent of the pot. Missing where nobody has priced it. */
    lossBb?: number;
    lossPct?: number;
  };
/** What any screen needs to show an answer as it was judged. */
export type GivenVerdict = Pick<
  DrillAttempt,
  | 'selectedAction'
  | 'selectedSizeBB'
  | 'sizingResult'
  | 'resultTone'
  | 'resultBanner'
  | 'resultSubtext'
  | 'optimalAction'
>;
export type SizeCategory = 'small' | 'medium' | 'large' | 'overbet';

/** A concept, how many spots there are, and how the player did. `accuracy` is counted as that of a day. */
export type ConceptRecord = {
  id: string;
  count: number;
  totalPlayed: number;
  totalCorrect: number;
  accuracy?: number;
};

type ByMode<Value> = { spotTrainer?: Value; fullHand?: Value };
/** In big blinds. */
export type StackDepths = ByMode<{ cash?: number[]; mtt?: number[] }>;
export type PositionPairs = ByMode<Record<string, PositionPair[]>>;
export type PositionPair = [hero: string, villain: string | null, depthBb: number, format: string];

/** Days are "2026-12-24" in the time zone `tz`, without one in that of the service's computer. */
export type DrillDayQuery = { date?: string; limit?: number; offset?: number; tz?: string };
/** A month is "2026-12". */
export type DrillMonthQuery = { month?: string; tz?: string };

/** `accuracy` is a fraction in which an acceptable answer counts half. Null without answers. */
export type DrillDay = {
  date: string;
  totalSpots: number;
  correct: number;
  acceptable: number;
  incorrect: number;
  accuracy: number | null;
  /** Newest first, and not more than were asked for. */
  attempts: DrillAttempt[];
};
export type DrillCalendarDay = { date: string; spots: number; correct: number; accuracy: number | null };

export type PreflopRangeQuery = {
  /** "3BET_VS_OPEN" */
  scenario: string;
  gameType?: string;
  stackBB?: number;
  position: string;
  versus?: string;
  players?: number;
};

/** What the coach makes of the last thirty days. */
export type CoachReadReport = {
  current: CoachRead | null;
  /** Newest first, the current one among them. */
  archive: { version: number; generatedAt: string; headline: string; spotsTotal: number }[];
  unlockState: {
    eligible: boolean;
    spotsCurrent: number;
    spotsNeeded: number;
    conceptsCurrent: number;
    conceptsNeeded: number;
    message: string;
  };
};
export type CoachRead = {
  version: number;
  generatedAt: string;
  spotsTotal: number;
  narrative: ReadNarrative;
  /** `accuracy` is a fraction, `deltaFromLast` its change since the read before. */
  conceptStats: { concept: string; accuracy: number; n: number; deltaFromLast?: number }[];
};
