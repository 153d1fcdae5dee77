import { sumOf } from '../../figures/sums';
import type { Card } from '../../poker/cards';
import { comboEquityVsRange } from '../../poker/rangeEquity';
import { swapComboCards } from '../../poker/startingHands';
import type { WeightedCombo } from '../../poker/weightedCombos';
import { orderedCombo } from '../../solver/hands';
import { comparedWith } from '../strengths';
import { type PotOdds, percentOf } from './potOdds';

/** A call that wins against bluffs and loses to strong hands, and so hangs on how many of each he bets. */
export type OpenCall = {
  /** What the player's hand has against strong hands alone, and against all that it beats now. */
  strong: number;
  beaten: number;
  /** So many of his bets have to be hands that the player beats. */
  share: number;
  /** What to do against somebody of whom nothing is known. Null where that is close. */
  lean: 'call' | 'fold' | null;
  /** Why. */
  reason: string;
};

/** With which hands he may have bet: all that he came with, the strong ones alone, and those with which the solver does so. */
export type Bettors = Record<'all' | 'strong' | 'solved', readonly WeightedCombo[]>;

/** So many bluffs people have among such bets, and among raises by the cards on the board: on the flop some raise with a draw. */
const BLUFFS = 0.35;
const RAISED_BLUFFS: Record<number, number> = { 3: 0.3, 4: 0.25, 5: 0.2 };
/** For each better hand that he came with he has to bet so many worse ones. Everybody does that with a few of many. */
const MOST_OF_WORSE = 0.15;
/** In equity. Nearer to its price, a call is worth as much as a fold. */
const EVEN = 0.02;

/** Null where the price decides, whatever he bets with. */
export function openCallOf(
  combo: string,
  board: readonly Card[],
  { requiredEquity, isFacingRaise }: Extract<PotOdds, { isFacingBet: true }>,
  bettors: Bettors,
): OpenCall | null {
  const equityAgainst = (range: readonly WeightedCombo[]) => comboEquityVsRange(combo, range, board)?.equity;
  const differenceOf = comparedWith(combo, board);
  const worse = bettors.all.filter(one => differenceOf(one.combo) < 0);
  const strong = equityAgainst(bettors.strong) ?? 1;
  const beaten = equityAgainst(worse) ?? 1;
  const share = bluffsWantedIn(strong, requiredEquity, beaten);
  if (!(share > 0 && share < 1)) return null;

  const lean = (play: OpenCall['lean'], reason: string): OpenCall => ({ strong, beaten, share, lean: play, reason });
  const solved = equityAgainst(bettors.solved);
  if (solved !== undefined) {
    const spare = solved - requiredEquity;
    const name = swapComboCards(orderedCombo(combo));
    const figure = `Against the hands with which the solver makes such a bet ${name} has ${percentOf(solved)}`;
    if (Math.abs(spare) < EVEN)
      return lean(null, `${figure}, so call against who bluffs a lot, and fold against who doesn't.`);
    return lean(spare > 0 ? 'call' : 'fold', `${figure}.`);
  }
  if (share >= (isFacingRaise ? RAISED_BLUFFS[board.length]! : BLUFFS))
    return lean('fold', `Few players ${isFacingRaise ? 'raise' : 'bet so much'} that often without a strong hand.`);
  const weightOf = (hands: readonly WeightedCombo[]) => sumOf(hands, ({ weight }) => weight);
  const better = weightOf(bettors.all.filter(one => differenceOf(one.combo) > 0));
  const wanted = ((share / (1 - share)) * better) / weightOf(worse);
  if (wanted < MOST_OF_WORSE)
    return lean('call', 'He came here with so many worse hands that a few of them are enough.');
  return lean(
    'fold',
    wanted < 1
      ? `For that he would have to ${isFacingRaise ? 'raise' : 'bet'} ${Math.round(wanted * 100)}% of his worse hands besides all the better ones, and few players bluff so much.`
      : `Even with all his worse hands he would not ${isFacingRaise ? 'raise' : 'bet'} so many.`,
  );
}

/** How many of his bets have to be bluffs that the player beats, for a call to pay. Before the river some of these still win. */
export const bluffsWantedIn = (equityAgainstStrong: number, requiredEquity: number, equityAgainstBluffs = 1) =>
  (requiredEquity - equityAgainstStrong) / (equityAgainstBluffs - equityAgainstStrong);

/** "It pays as soon as 27% of his bets are hands that you beat." */
export const wantedWords = ({ share }: OpenCall) =>
  `It pays as soon as **${Math.round(share * 100)}%** of his bets are hands that you beat.`;
