import type { HandStrength } from '../classification/handStrength';
import type { SpotStreet } from '../classification/spotIds';
import type { Card } from '../handHistory/parsedHand';

/**
 * Everything from which the patterns of a player are judged, counted from his decisions: by spot, flop, size, stack, pot, line and
 * shown hand. Results are what the whole hand brought; percentages run from 0 to 100.
 */
export type PatternsContext = {
  spots: SpotRow[];
  boardSlices: BoardSlice[];
  sizeSlices: SizeSlice[];
  stackSlices: StackSlice[];
  potFamilySlices: PotFamilySlice[];
  lineData: LineBreakdown;
  showdownProfile: ShowdownCategory[];
  showdownByLine: ShowdownByLine;
};

/** Of somebody who has decided nothing yet. */
export const EMPTY_CONTEXT: PatternsContext = {
  spots: [],
  boardSlices: [],
  sizeSlices: [],
  stackSlices: [],
  potFamilySlices: [],
  lineData: { lines: [], lineBoardCross: [] },
  showdownProfile: [],
  showdownByLine: { aggregated: [], examples: [] },
};

/** The same of an opponent, who also has a profile by street and by position. */
export type VillainPatternsContext = PatternsContext & {
  streetAggression: StreetRow[];
  positionProfile: PositionRow[];
};

/** "summary" has only spots, streets and positions. */
export type PatternsMode = 'full' | 'summary';

export type BoardTier = 'A' | 'K' | 'QJT' | 'low';
export type BoardTexture = 'rainbow' | 'twotone' | 'monotone';

/** `raisePct` counts all-ins too, `betRaisePct` everything aggressive. */
export type ActionShares = Record<'foldPct' | 'checkPct' | 'callPct' | 'betPct' | 'raisePct' | 'betRaisePct', number>;

export type SpotRow = {
  spotTypeId: number;
  displayName: string;
  street: SpotStreet;
  /** Decisions in this spot. */
  opps: number;
  avgResultBbX100: number;
  actions: SpotAction[];
  /** Missing when no slice has enough decisions. */
  positionSlices?: PositionSlice[];
};

export type SpotAction = { actionLabel: string; actionId: number; count: number; pct: number };

/** `isIP`: from the flop on he acts after his opponent. */
export type PositionSlice = ActionShares & { hasInitiative: boolean; isIP: boolean; opps: number };

type Slice = ActionShares & { spotTypeId: number; opps: number; avgResultBbX100: number };

export type BoardSlice = Slice & {
  displayName: string;
  street: SpotStreet;
  tier: BoardTier;
  /** As in "Broadway two-tone unpaired". */
  archetypeLabel: string;
  texture: BoardTexture;
  paired: 0 | 1;
};
/** By the size of the bet he faced. */
export type SizeSlice = Slice & { sizeLabel: string };
export type StackSlice = Slice & { stackLabel: string };
export type PotFamilySlice = Slice & { potFamilyLabel: string };

export type LineBreakdown = { lines: LineRow[]; lineBoardCross: LineBoardRow[] };

/**
 * What he did at the end of a line. `linePrefix` are his decisions on earlier streets, spot type and action of each, as in
 * "1:5>20:4". A result counts as at most 50 big blinds, won or lost.
 */
export type LineRow = {
  linePrefix: string;
  termSpotTypeId: number;
  termSpotLabel: string;
  termStreet: SpotStreet;
  opps: number;
  foldCount: number;
  checkCount: number;
  callCount: number;
  betRaiseCount: number;
  avgResultBbWinsorized: number;
  /** Decisions in the prefix. */
  lineDepth: number;
};

export type LineBoardRow = Pick<
  LineRow,
  'linePrefix' | 'termSpotTypeId' | 'opps' | 'foldCount' | 'checkCount' | 'betRaiseCount' | 'avgResultBbWinsorized'
> & { boardTier: BoardTier };

/** Starting hands of one kind that were shown. A hand counts once, but its result once for each decision. */
export type ShowdownCategory = { category: HandCategory; showdowns: number; wins: number; avgResultBb: number };

export type HandCategory =
  | 'pocket_pair'
  | 'suited_broadway'
  | 'offsuit_broadway'
  | 'suited_ace'
  | 'offsuit_ace'
  | 'suited_connector'
  | 'suited_gapper'
  | 'suited_other'
  | 'offsuit_other';

export type ShowdownByLine = { aggregated: ShowdownLine[]; examples: ShowdownExample[] };

export type ShowdownLine = {
  linePrefix: string;
  /** Such as "AKs". */
  handLabel: string;
  rank1: number;
  rank2: number;
  suited: 0 | 1;
  handCategory: HandCategory;
  /** Decisions after this line in hands that were shown. One hand may have several. */
  showdowns: number;
  hands: number;
  wins: number;
  avgResultBb: number;
};

export type ShowdownExample = {
  /** The hand's id in our database. */
  handId: number;
  linePrefix: string;
  handLabel: string;
  /** Missing when they were not found. */
  villainCards?: Card[] | null;
  boardCards: Card[];
  madeHand: HandStrength | null;
  resultBb: number;
};

export type StreetRow = {
  street: string;
  streetId: number;
  totalActions: number;
  betsAndRaises: number;
  calls: number;
  folds: number;
  checks: number;
  /** Bets and raises for each call. Null without a call. */
  aggressionFactor: number | null;
};

export type PositionRow = {
  posLabel: string;
  posId: number;
  /** His decisions there on all streets. */
  totalSpots: number;
  /** Those in which he had a decision there. */
  hands: number;
  /** Of his decisions on all streets. */
  vpipPct: number;
  /** Of those before the flop. */
  pfrPct: number;
  threeBetPct: number;
  avgResultBb: number;
};
