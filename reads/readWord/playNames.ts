import type { ActionKind } from '../../poker/actionCodes';
import type { StepFacts } from '../../readWorker/steps/evidenceStep';
import type { CopyKey } from '../copy/decks';
import { MOSTLY_SPLITS, type ReadDecision } from '../readDecision';
import type { HandStrength } from './handStrength';

export type ReadWordId = CopyKey extends infer Key ? (Key extends `word.${infer Id}.name` ? Id : never) : never;
export type Purity = 'pure' | 'lean' | 'mix';

/** The play as its name sees it. Of the reasons only those count that the chain shows. */
export type Play = ReadDecision & {
  shown: Partial<StepFacts>;
  hand: HandStrength;
  /** What is done most, at its most played size. */
  kind: ActionKind;
  isAggressive: boolean;
  purity: Purity;
  /** Another action is played often, too. */
  hasCloseSecond: boolean;
  /** Null where there is only one size. */
  isSmallestBet: boolean | null;
  foldFreq: number;
  raiseFreq: number;
};

/** What the play is called. Null for one between the rules, such as a raise that neither bluffs nor is paid. */
export function wordOf(it: Play): ReadWordId | null {
  if (it.splits >= MOSTLY_SPLITS && !isFold(it)) return 'split_pot';
  const rules = it.isFacing ? FACED : it.isAggressive ? OPEN_BETS : OPEN_CHECKS;
  return rules.find(([, isFor, isTrue]) => isFor(it) && (!isTrue || isTrue(it)))?.[0] ?? null;
}

const isRiver = ({ street }: Play) => street === 'river';
/** A check ends the hand. */
const isShowdown = (it: Play) => isRiver(it) && it.isLastToAct;
const isMade = ({ hand }: Play) => hand.cls === 'value' || hand.cls === 'marginal';
const isValue = ({ hand }: Play) => hand.cls === 'value';
const isMarginal = ({ hand }: Play) => hand.cls === 'marginal';
const isAir = ({ hand }: Play) => hand.cls === 'air';
const isOnlyDraw = ({ hand }: Play) => hand.draw && !hand.strong;
const isCall = ({ kind }: Play) => kind === 'call';
export const isFold = ({ kind }: Play) => kind === 'fold';
const pctOf = ({ shown: { STANDING: standing } }: Play, unknown: number) => standing?.pct ?? unknown;
const hasNearPrice = ({ shown: { PRICE: price } }: Play) => price !== undefined && Math.abs(price.surplus) <= 0.03;

/**
 * A name, the plays that it is for, and what its words claim of the hand. Where the solve denies that, the word is left to the next
 * name.
 */
type Rule = [word: ReadWordId, isFor: (it: Play) => boolean, isTrue?: (it: Play) => boolean];

const isPaid = ({ truths }: Play) => truths.isPaid;
const isAhead = ({ truths }: Play) => truths.isAhead;
const isEven = ({ truths }: Play) => truths.isEven;
const keepsPotSmall = ({ truths }: Play) =>
  truths.isAhead && truths.bet !== null && !truths.isPaid && (truths.check?.bets.share ?? 0) < 0.55;

/** Nobody has bet. The first that is for the play, and true of the hand, names it. */
const OPEN_BETS: Rule[] = [
  ['blocker_bluff', it => isAir(it) && removedOf(it) >= 0.15, it => it.truths.ahead <= 0.15],
  ['pure_bluff', it => isAir(it) && it.purity !== 'mix', it => it.truths.isNeverPaid],
  ['optional_stab', it => isAir(it) && it.purity === 'mix', it => it.truths.ahead <= 0.5 && it.truths.equity <= 0.5],
  ['the_semibluff', isOnlyDraw, it => !it.truths.isPaid && !it.truths.isAhead],
  ['value_bet', isValue, isPaid],
  ['range_bet', it => it.isSmallestBet === true && hasRangeEdge(it)],
  ['thin_value', it => isMarginal(it) && it.isSmallestBet !== false, isPaid],
  ['merge_pressure', isMarginal, it => !isRiver(it)],
  ['indifference', it => it.hasCloseSecond && it.purity === 'mix', isEven],

  // For hands that would have no name.
  ['value_bet', isPaid],
  ['protection_bet', it => !isRiver(it), isAhead],
  ['the_semibluff', it => !isRiver(it) && (it.truths.bet?.continues.equity ?? 0) >= 0.15],
  ['pure_bluff', it => it.truths.isNeverPaid && it.truths.equity < 0.5 && !it.truths.foldsOnlyWorse],
  ['indifference', it => it.hasCloseSecond, isEven],
];

const OPEN_CHECKS: Rule[] = [
  ['induce', it => isMade(it) && airStabs(it) >= 0.12, it => it.truths.bluffs >= 0.08],
  ['pot_control_value', it => isValue(it) || (isMarginal(it) && pctOf(it, 0) >= 0.55), keepsPotSmall],
  ['check_to_realize', isOnlyDraw, it => !isMade(it) || !it.truths.isAhead],
  [
    'the_yield',
    it => isMarginal(it) && (foldsLater(it) >= 0.5 || pctOf(it, 1) <= 0.35),
    it => it.isLastToAct || it.truths.foldsToBet,
  ],
  ['check_and_see', it => isMarginal(it) && !isRiver(it) && pctOf(it, 0) < 0.55, it => !it.truths.isFarAhead],
  ['check_down', it => isAir(it) && it.purity !== 'mix', it => !it.hasCloseSecond && isGivingUp(it)],
  ['thin_value_or_check', it => it.hasCloseSecond && isMade(it), it => it.truths.isEven && it.truths.isPaid],
  ['indifference', it => it.hasCloseSecond && it.purity === 'mix', isEven],
  ['pot_control_value', it => isMarginal(it) && isRiver(it), keepsPotSmall],

  // For hands that would have no name.
  ['slow_play', it => it.truths.isFarAhead && !isShowdown(it)],
  ['induce', it => isMade(it) && it.truths.equity >= 0.45 && it.truths.bluffs >= 0.12],
  ['keep_in', it => (it.truths.bet?.folds.ahead ?? 0) >= 0.85 && !isShowdown(it), isAhead],
  ['indifference', it => it.hasCloseSecond, isEven],
  ['the_yield', isShowdown],
  ['check_and_see', it => !isRiver(it) && it.truths.equity <= 0.65],
  ['check_and_decide', () => true],
];
/** Folds to a bet or, where none can come now, is behind. At the showdown it beats next to nothing. */
function isGivingUp(it: Play): boolean {
  if (!it.isLastToAct) return it.truths.foldsToBet;
  return isRiver(it) ? it.truths.equity <= 0.1 : !it.truths.isAhead;
}

const FACED: Rule[] = [
  ['clear_fold', it => isFold(it) && it.foldFreq >= 0.85, it => !it.truths.isCloseCall],
  ['fold_or_fight', it => isFold(it) && it.raiseFreq >= 0.1],
  [
    'threshold_defense',
    it => (it.foldFreq >= 0.2 && it.foldFreq <= 0.8) || (isCall(it) && hasNearPrice(it)),
    ({ truths }) => Math.abs(truths.callGains!) <= 2 * truths.evenGap,
  ],
  ['committed_value', it => it.kind === 'all-in' && isMade(it), isPaid],
  ['value_raise', it => it.kind === 'raise' && isMade(it), isPaid],
  ['raise_bluff', it => it.isAggressive, it => it.truths.equity <= 0.515 && !it.truths.foldsOnlyWorse],
  ['the_peel', it => isCall(it) && isOnlyDraw(it) && !isRiver(it), it => !it.truths.isAhead],
  ['value_call', it => isCall(it) && (isValue(it) || isEasyCall(it)), isAhead],
  ['bluff_catcher', it => isCall(it) && isMarginal(it) && isNearCall(it), catchesBluffs],
  ['value_call', it => isCall(it) && isMarginal(it), isAhead],
  ['price_defense', it => isCall(it) && isAir(it), it => it.truths.isCallPaid && it.truths.ahead <= 0.5],

  // For hands that would have no name.
  ['close_fold', isFold, it => it.truths.isCloseCall],
  ['value_raise', it => it.isAggressive, isPaid],
  ['split_pot', it => isCall(it) && it.splits >= 0.5],
  ['bluff_catcher', isCall, catchesBluffs],
];
const isEasyCall = ({ shown: { SHOWDOWN_PRICE: showdown }, foldFreq, raiseFreq }: Play) =>
  (showdown?.margin ?? 0) > 0.1 || (foldFreq <= 0.02 && raiseFreq >= 0.1);
const isNearCall = (it: Play) =>
  it.foldFreq >= 0.05 || Math.abs(it.shown.SHOWDOWN_PRICE?.margin ?? 1) <= 0.06 || hasNearPrice(it);
function catchesBluffs({ truths }: Play): boolean {
  return truths.isCallPaid && truths.ahead >= 0.15 && truths.behind >= 0.1;
}

/** How much of what would call or raise the player's cards take away. */
export function removedOf({ shown: { REMOVES: removes } }: Play): number {
  return removes && 'region' in removes ? removes.removed_share : 0;
}
export function airStabs({ shown: { RETAINS: retains } }: Play): number {
  return retains && 'stab_air_share' in retains ? retains.stab_air_share : 0;
}
function foldsLater({ shown: { FUTURE_PRESSURE: pressure } }: Play): number {
  return pressure && !pressure.counterfactual ? (pressure.hero_folds_to_next_barrel ?? 0) : 0;
}
/** More strong hands. */
const hasRangeEdge = ({ shown: { RANGE_SHAPE: shape } }: Play) =>
  shape?.advantage === 'hero' && shape.top10_diff > 0.04;
