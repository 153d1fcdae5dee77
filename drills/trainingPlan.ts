import { sumOf } from '../figures/sums';
import type { HandFunction } from './handFunction';

/**
 * What a player works on, made by the service out of mistakes that he repeats: a few blocks, each with one function of his hand
 * on one street. What is missing has a default with everybody who reads it.
 */
export type TrainingPlan = {
  /** Otherwise there is no plan yet. */
  eligible?: boolean;
  title?: string;
  axis?: string;
  blocks?: PlanBlock[];
  /** What he could work on later. */
  otherThemes?: { title?: string; axis?: string }[];
  /** What the plan is made of: patterns, and mistakes that are none yet. */
  evidence?: PlanEvidence | null;
  /** Why there is none: "not_enough_blocks" once something shows. */
  reason?: string;
  /** What shows already, and how many blocks of it there are. */
  bestThemeTitle?: string | null;
  blocksAvailable?: number;
  /** The plan before this one. */
  cycle?: { lastCompleted?: CompletedPlan | null };
};
export type PlanEvidence = { confirmed?: number; provisional?: number };
export type CompletedPlan = { title?: string; axis?: string; at?: string; blocks?: PlanBlock[] };

export type PlanBlock = {
  /** What `planBlockKey` says of its signature. */
  key: string;
  /** From 1. */
  order?: number;
  /** "solid bluff catchers" */
  handLabel?: string;
  handFunction?: HandFunction | (string & {});
  /** "flop", "turn" or "river". Anything else is any street. */
  street?: string;
  handsPlayed?: number;
  handsToComplete?: number;
  /** When the last hand that it needed was graded. */
  doneAt?: string;
  /**
   * Where it is done and the last hands still show the mistake: how often the right play was to be made, and how often it was.
   */
  stillWrong?: { right: number; asked: number };
  signature?: DrillSignature;
  /** What is right there, and what the player does instead: "call", "fold", "bet", "check" or "raise". */
  answers?: { correct?: string; mistake?: string };
  citation?: BlockCitation | null;
};

/** Where a block comes from. */
export type BlockCitation = {
  /** Patterns of the player. */
  confirmed?: CitedPattern[];
  /** Mistakes that belong to none of them. */
  provisionalCount?: number;
  strength?: string;
};
export type CitedPattern = {
  title?: string;
  /** How often it was seen. */
  examples?: number;
  /** "chronic" */
  health?: string;
  sources?: (MistakeSource | (string & {}))[];
};
/** The player's own hands, whole hands of drills, or single decisions of drills. */
export type MistakeSource = 'session' | 'drill' | 'spot-drill';

/** What a drill deals for a block, and how the block is found again from there. */
export type DrillSignature = { axis?: string; handFunction?: string; context?: { street?: string } };

export function planBlockTitle({ handLabel = '' }: PlanBlock): string {
  return handLabel.charAt(0).toUpperCase() + handLabel.slice(1);
}

export function planBlockStreet({ street = '' }: Pick<PlanBlock, 'street'>): string {
  const name = street.toLowerCase();
  return ['flop', 'turn', 'river'].includes(name) ? name : 'any street';
}

/** In hands. Without a target a block is never done. */
export function planBlockProgress({ handsPlayed, handsToComplete }: PlanBlock) {
  const [played, target] = [Number(handsPlayed) || 0, Number(handsToComplete) || 0];
  return {
    played,
    target,
    done: target > 0 && played >= target,
    fraction: target > 0 ? Math.min(1, played / target) : 0,
  };
}

/** How far a plan is. The active block is the first that isn't done. */
export function planProgress(blocks: readonly PlanBlock[] = []) {
  const doneKeys = new Set(blocks.filter(block => planBlockProgress(block).done).map(({ key }) => key));
  return {
    total: blocks.length,
    done: doneKeys.size,
    activeIndex: blocks.findIndex(({ key }) => !doneKeys.has(key)),
    doneKeys,
    complete: blocks.length > 0 && doneKeys.size === blocks.length,
  };
}

/** By what is right, and what the player does instead. */
const CORRECTION_PHRASES = new Map([
  ['call>fold', 'Continue where you have been folding'],
  ['fold>call', 'Fold where you have been continuing'],
  ['bet>check', 'Bet where you have been checking'],
  ['check>bet', 'Check where you have been betting'],
  ['raise>call', 'Raise where you have been calling'],
  ['call>raise', 'Call where you have been raising'],
  ['bet>all-in', 'Bet less where you have been moving all-in'],
]);

export const planCorrectionPhrase = ({ answers }: PlanBlock): string | null =>
  CORRECTION_PHRASES.get(`${answers?.correct}>${answers?.mistake}`) ?? null;

/** What the solver does where the mistake is made, and what the player did then. */
const RIGHT_PLAYS = new Map([
  ['call>fold', ['goes on', 'went on']],
  ['fold>call', ['folds', 'folded']],
  ['bet>check', ['bets', 'bet']],
  ['check>bet', ['checks', 'checked']],
  ['raise>call', ['raises', 'raised']],
  ['call>raise', ['calls', 'called']],
  ['bet>all-in', ['bets less than all-in', 'bet less']],
]);

/** "Where the solver folds, you folded 0 of 8 times." Null where blocks of a plan have done their work, or aren't done. */
export function planStillWrong(blocks: readonly PlanBlock[]): string | null {
  const wrong = blocks.filter(({ stillWrong }) => stillWrong);
  const { correct, mistake } = wrong[0]?.answers ?? {};
  const [solver, player] = RIGHT_PLAYS.get(`${correct}>${mistake}`) ?? [];
  if (!solver) return null;
  const sum = (part: 'right' | 'asked') => sumOf(wrong, ({ stillWrong }) => stillWrong![part]);
  return `Where the solver ${solver}, you ${player} ${sum('right')} of ${sum('asked')} times.`;
}

export function planBlockKey({ axis, handFunction, context }: DrillSignature): string | null {
  return axis && handFunction ? [axis, handFunction, context?.street || 'any'].join('|') : null;
}

/** A block, and the plan that it belongs to. */
export type PlanBlockMatch = {
  block: PlanBlock;
  index: number;
  total: number;
  next: PlanBlock | null;
  plan: TrainingPlan;
  /** Of a plan that is finished: the one that follows it. */
  nextPlan?: TrainingPlan | null;
};

/** The block that a drill trains. */
export function findPlanBlock(plan: TrainingPlan, signature: DrillSignature): PlanBlockMatch | null {
  const key = planBlockKey(signature);
  const { blocks = [] } = plan;
  const index = blocks.findIndex(block => block.key === key);
  if (index >= 0) return { block: blocks[index]!, index, total: blocks.length, next: blocks[index + 1] ?? null, plan };

  const finished = lastCompletedPlan(plan);
  const place = finished?.blocks.findIndex(block => block.key === key) ?? -1;
  if (!finished || place < 0) return null;
  const { axis, title, blocks: done, next } = finished;
  return {
    block: done[place]!,
    index: place,
    total: done.length,
    next: null,
    plan: { axis, title, blocks: done },
    nextPlan: next,
  };
}

/** The finished plan, as long as nobody has begun the next one. */
export function lastCompletedPlan(plan: TrainingPlan) {
  const { title, axis, at, blocks = [] } = plan.cycle?.lastCompleted ?? {};
  const playedOf = (block: PlanBlock) => planBlockProgress(block).played;
  if (blocks.length === 0 || (plan.eligible && plan.blocks?.some(block => playedOf(block) > 0))) return null;
  const reps = sumOf(blocks, playedOf);
  return { title, axis, at, blocks, reps, next: plan.eligible ? plan : null };
}

export type HandFunctionClass = 'value' | 'catcher' | 'draw' | 'air';

const CLASSES = new Map<string, HandFunctionClass>([
  ...['premium_value', 'strong_one_pair', 'overpair', 'weak_top_pair', 'thin_value'].map(id => [id, 'value'] as const),
  ...['high_equity_draw', 'leveraged_draw', 'fragile_draw', 'pair_with_draw'].map(id => [id, 'draw'] as const),
  ...['low_showdown_value', 'no_showdown_value', 'bluff_candidate', 'overcards'].map(id => [id, 'air'] as const),
]);

/** What such a hand wants, in the widest sense. All others catch bluffs. */
export const handFunctionClass = (handFunction = ''): HandFunctionClass =>
  CLASSES.get(handFunction.toLowerCase()) ?? 'catcher';

/** The block's state in a plan that is so far. */
export function planBlockState({ key }: PlanBlock, index: number, progress: ReturnType<typeof planProgress>) {
  if (progress.doneKeys.has(key)) return 'done';
  return index === progress.activeIndex ? 'active' : 'todo';
}
export type PlanBlockState = ReturnType<typeof planBlockState>;

/** What a session of whole hands is started with for a block. Null when it can't be drilled. */
export const planBlockSessionConfig = ({ signature }: PlanBlock) =>
  signature ? { seedSource: 'signature' as const, signature } : null;
