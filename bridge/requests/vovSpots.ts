import type { SpotStreet } from '../../classification/spotIds';
import type { InsightRef, InsightVerdict } from '../../insights/hero/verdict';
import type { BoardTexture, BoardTier, HandCategory } from '../../insights/patternsContext';
import type { HotSpotLine } from '../../insights/spots/hotSpotLines';
import type { OverfoldExploit } from '../../insights/spots/overfolds';
import { request } from './request';

/** Analytics of spots, whoever plays them. What is left out of a question asks nothing, and neither does null. */
export const vovSpotsRequests = {
  'vov:getSpotTypes': request<() => SpotType[]>(),
  'vov:getAvailableSpots': request<(actorIsHero?: 0 | 1 | null) => (SpotType & { count: number })[]>(),
  'vov:getBoardClasses': request<() => BoardClass[]>(),
  'vov:getDbStats': request<() => DbStats>(),

  'vov:getSpotFrequencies': request<(spot: SpotQuestion) => SpotFrequency[]>(),
  'vov:getPositionMatrix':
    request<
      (spot: { spotTypeId: number; takenActionId?: number | null; actorIsHero?: HeroFlag }) => PositionMatrixCell[]
    >(),
  'vov:getMatrixData': request<(matrix: MatrixQuestion) => MatrixCell[]>(),
  'vov:getDrillDownData': request<(spot: SpotQuestion) => DrillDown>(),
  'vov:getHandClassDistribution': request<(spot: HandClassQuestion) => HandClassRow[]>(),

  'vov:getPopulationSpotProfile': request<(spotTypeId: number) => PopulationSpotProfile | null>(),
  'vov:getPopulationBaselines': request<() => SpotBaseline[]>(),
  'vov:getWinningPlayerBaselines': request<() => SpotBaseline[]>(),
  'vov:getActionConditionalStats': request<(startDate: string) => ActionConditionalStats>(),

  'vov:getTendencyReport': request<(spot: TendencyQuestion) => TendencyReport | null>(),
  'vov:getSpotInsights': request<(spot: { spotTypeId: number; cohort?: string | null }) => SpotInsights>(),
  'vov:enrichInsights':
    request<(insights: { keys: InsightRef[]; startDate: string }) => Record<string, InsightVerdict>>(),
  'vov:getExampleHandsForInsight': request<(insight: ExampleQuestion) => ExampleHand[]>(),
  'vov:scanExploits': request<(scope?: ExploitScope | null) => OverfoldExploit[]>(),
  'vov:mineHotSpotLines': request<(cohort?: string | null, playerName?: string | null) => HotSpotLine[]>(),
};

/** Whose decisions: 1 and true mean the hero, 0 and false everybody else. */
type HeroFlag = 0 | 1 | boolean | null;

export type SpotType = {
  id: number;
  /** Such as "FLOP_CBET_OPP_HU". */
  label: string;
  display_name: string;
  street: SpotStreet;
  topology: 'HU' | 'MW' | 'ANY';
};

export type BoardClass = {
  id: number;
  high_card_tier: BoardTier;
  texture: BoardTexture;
  paired: 0 | 1;
  connectivity: 'disconnected' | 'semi' | 'connected';
  label: string;
};

export type DbStats = { totalSpotFacts: number; totalHands: number; hasLinePrefix: boolean };

export type SpotFilter = {
  actorIsHero?: HeroFlag;
  actorPosId?: number | null;
  vsPosId?: number | null;
  stackBucketId?: number | null;
  boardClassId?: number | null;
};
export type SpotQuestion = SpotFilter & { spotTypeId: number };

export type SpotFrequency = { action_label: string; count: number; pct: number; avg_result_bb: number };

/** `total` is that of the column, `pct` the cell's share of it. */
export type MatrixCell = {
  rowKey: string;
  colKey: string;
  rowKeyId: number | null;
  colKeyId: number | null;
  count: number;
  total: number;
  pct: number;
  avgResultBb: number;
};
/** Opponents' positions stand in the rows, 0 for none. */
export type PositionMatrixCell = MatrixCell & { rowKeyId: number; colKeyId: number };

/**
 * `cohort`: "hero", "winning_players", or everybody for any other text. Matrix and hand classes take "winning" for the second
 * too.
 */
export type MatrixQuestion = {
  spotTypeId: number;
  rowDimension: string;
  colDimension: string;
  cohort?: string | null;
  filters?: SpotFilter | null;
};

export type DrillDown = {
  actionBreakdown: SpotFrequency[];
  sizingDistribution: { sizeBucketLabel: string; count: number; pct: number }[];
  resultSummary: { avgResult: number; avgResultWhenBet: number; avgResultWhenCheck: number };
  sampleHands: {
    handId: number;
    heroCards: string | null;
    action: string;
    sizePct: number | null;
    resultBb: number;
    sessionId: number;
  }[];
};

export type HandClassQuestion = {
  spotTypeId: number;
  /** 0 means any. */
  actorPosId?: number | null;
  stackBucketId?: number | null;
  boardClassId?: number | null;
  cohort?: string | null;
};

/** `frequency`: how often the hand neither folded nor checked. The last two figures are the same in all rows. */
export type HandClassRow = {
  handLabel: string;
  handClassId: number;
  category: HandCategory;
  total: number;
  actionCount: number;
  frequency: number;
  avgResultBb: number;
  knownCardTotal: number;
  totalOpportunities: number;
};

export type SpotBaseline = {
  spotTypeId: number;
  opps: number;
  foldPct: number;
  activePct: number;
  avgResultBb: number;
};

type ProfileRow = Omit<SpotBaseline, 'spotTypeId'>;
export type PopulationSpotProfile = {
  spotTypeId: number;
  totalOpps: number;
  actions: { actionLabel: string; count: number; pct: number }[];
  avgActivePct: number;
  avgResultBb: number;
  byBoardArchetype: (ProfileRow & { label: string })[];
  byFacingSize: (ProfileRow & { sizeLabel: string })[];
  byPosition: (ProfileRow & { posLabel: string })[];
};

/** How the hero's actions after the flop went, by flop, by the size he faced, and by his position. */
export type ActionConditionalStats = {
  byActionBoard: {
    spotTypeId: number;
    spotDisplayName: string;
    street: SpotStreet;
    actionId: number;
    actionLabel: string;
    boardTier: BoardTier;
    opps: number;
    avgResultBb: number;
  }[];
  byActionSize: {
    spotTypeId: number;
    sizeLabel: string;
    sizeBucketId: number;
    minPct: number;
    maxPct: number;
    opps: number;
    foldCount: number;
    avgResultBb: number;
  }[];
  byActionPosition: {
    spotTypeId: number;
    actionId: number;
    actionLabel: string;
    posLabel: string;
    opps: number;
    avgResultBb: number;
  }[];
};

export type TendencyQuestion = {
  spotTypeId: number;
  cohort?: string | null;
  actorIsHero?: HeroFlag;
  stackBucketId?: number | null;
  boardClassId?: number | null;
};

/** How a group of players acts in a spot. `activePct` is the share that neither folds nor checks. */
export type TendencyReport = {
  spotTypeId: number;
  spotLabel: string;
  displayName: string;
  street: SpotStreet;
  totalOpps: number;
  isFacingSpot: boolean;
  isOpportunitySpot: boolean;
  isPostflop: boolean;
  responseProfile: {
    foldPct: number;
    callPct: number;
    raisePct: number;
    betPct: number;
    checkPct: number;
    avgPotBb: number;
    avgFacingSizePctMidpoint: number | null;
  };
  /** Null where no bet is faced. */
  foldByFacingSizing:
    | {
        sizeBucketId: number;
        sizeBucketLabel: string;
        /** 0 for an all-in. */
        sizeBucketMidpointPct: number;
        opps: number;
        foldPct: number;
        callPct: number;
        raisePct: number;
        avgResultBb: number;
      }[]
    | null;
  foldBySizingByPosition: { sizeBucketId: number; actorPosLabel: string; opps: number; foldPct: number }[] | null;
  sizingEfficiency: {
    sizeBucketId: number;
    sizeBucketLabel: string;
    opps: number;
    pctOfBets: number;
    avgResultBb: number;
    avgSizePctPot: number;
  }[];
  /** Null before the flop. */
  boardSensitivity:
    | {
        boardTier: BoardTier;
        texture: BoardTexture;
        paired: 0 | 1;
        /** As in "K twotone paired". */
        archetype: string;
        opps: number;
        activePct: number;
        foldPct: number;
        avgResultBb: number;
      }[]
    | null;
  /** `boardTier` is the archetype here. */
  boardByPosition: { boardTier: string; actorPosLabel: string; opps: number; activePct: number }[] | null;
  positionMatchups: {
    actorPos: string;
    vsPos: string | null;
    opps: number;
    activePct: number;
    foldPct: number;
    avgResultBb: number;
  }[];
  stackSensitivity: {
    stackBucketLabel: string;
    stackBucketId: number;
    opps: number;
    activePct: number;
    foldPct: number;
    avgResultBb: number;
  }[];
  /** How others answer the bet that this spot offers. */
  responseReport?: TendencyReport;
  /** How the bet that is faced here comes about. */
  initiatorReport?: TendencyReport;
};

type InsightRow = { label: string; id: number; opps: number; activePct: number; avgResult: number };
export type SpotInsights = {
  positionBreakdown: InsightRow[];
  stackBreakdown: InsightRow[];
  /** Null before the flop. */
  boardTierBreakdown: InsightRow[] | null;
  actionBreakdown: InsightRow[];
};

export type ExampleQuestion = {
  spotTypeId?: number | null;
  /** The hero unless told otherwise. */
  actorIsHero?: HeroFlag;
  boardTier?: string | null;
  takenActionId?: number | number[] | null;
  /** What came before the decision, as in "20:4>50:4". Like the next one it is only asked of the hero. */
  linePrefix?: string | null;
  startDate?: string | null;
  limit?: number | null;
};
export type ExampleHand = {
  handId: number;
  heroCards: string | null;
  heroPosition: string | null;
  resultBb: number;
  potBb: number | null;
  actionLabel: string;
  boardCards: null;
};

export type ExploitScope = {
  cohort?: string | null;
  actorName?: string | null;
  actorIsHero?: HeroFlag;
  stackBucketId?: number | null;
  potFamilyId?: number | null;
  /** Of the bet that is faced. */
  sizeBucketId?: number | null;
};
