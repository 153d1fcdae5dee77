import type {
  BoardSlice,
  LineRow,
  PotFamilySlice,
  ShowdownCategory,
  ShowdownLine,
  SizeSlice,
  StackSlice,
} from '../patternsContext';
import type { RuleLogic } from './ruleLogic';
import type { SpotProfile, SpotProfileIndex } from './spotProfiles';

/** A habit that shows only when several spots are seen together. When its condition holds, its texts tell about it. */
export type PatternRule = Omit<PatternTexts, 'metric' | 'tip' | 'llmTendency' | 'detail'> & {
  condition: (context: PatternEvalContext) => boolean;
  /** Only above zero it is worth telling. */
  score: (context: PatternEvalContext) => number;
  asks: RuleLogic['asks'];
  foldPct?: RuleLogic['foldPct'];
  metric: (context: PatternEvalContext) => string;
  tip: () => string;
  /** For coaches: what he does, and what follows from it. */
  llmTendency: (context: PatternEvalContext) => string;
  detail?: (context: PatternEvalContext) => string;
  headline?: (context: PatternEvalContext) => string;
  /** The pots that it is about, by their label. All when left out. */
  pots?: RegExp;
};

/** What a table says of a rule. The words in braces are figures that the rule knows. */
export type PatternTexts = {
  id: string;
  category: PatternCategory;
  displayName: string;
  subject: 'villain' | 'hero';
  priority?: number;
  spots: PatternSpotRequirement[];
  /** How many of the spots he must have met often enough. All when left out. */
  minRequiredSpots?: number;
  /** Other findings that become redundant. */
  suppressFamilies?: string[];
  suppressKeys?: string[];
  /** The text says that he does this more, or less, than others do. */
  comparesWithOthers?: boolean;
  /** Of an opponent: the places where it helps to know this, see `Hint`. */
  at?: string[];
  metric: string;
  tip: string;
  /** The rule chooses when there are several. */
  llmTendency: string | string[];
  detail?: string;
  badgeCategory?: string;
  cardVariant?: string;
  amplifierKeys?: string[];
};

export type PatternCategory =
  | 'initiative_chain'
  | 'defensive_chain'
  | 'preflop_disconnect'
  | 'checkraise_context'
  | 'position_split'
  | 'showdown_reinforced'
  | 'initiative_seizure'
  | 'topology_context';

export type PatternSpotRequirement = {
  spotTypeId: number;
  minOpps: number;
  /** The rule's own name for it. */
  alias: string;
  /** Only decisions with, or without, initiative or position. */
  initiativeFilter?: boolean;
  positionFilter?: boolean;
};

/** What is known of the player. */
export type PatternEvalContext = {
  /** By alias. One that he hasn't met often enough is missing, which only rules with `minRequiredSpots` have to expect. */
  profiles: Record<string, SpotProfile>;
  allProfiles: SpotProfileIndex;
  getShowdownProfile: () => ShowdownCategory[];
  findShowdownLines: (test: (line: ShowdownLine) => boolean) => ShowdownLine[];
  findLines: (test: (line: LineRow) => boolean) => LineRow[];
  getPotFamilySlices: (spotTypeId: number) => PotFamilySlice[];
  getBoardSlices: (spotTypeId: number) => BoardSlice[];
  getSizeSlices: (spotTypeId: number) => SizeSlice[];
  getStackSlices: (spotTypeId: number) => StackSlice[];
};
