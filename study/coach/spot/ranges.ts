import { sumOf } from '../../../figures/sums';
import { actionKindOf, inThirdPerson } from '../../../poker/actionCodes';
import { comboEquityVsRange } from '../../../poker/rangeEquity';
import { otherSide, type SolveCombo } from '../../../poker/solverNode';
import type { WeightedCombo } from '../../../poker/weightedCombos';
import type { StreetNode } from '../../../solver/street';
import { reachOf } from '../../nodePolicy';
import { rangeBefore, strongHandsOf } from '../../price/strongHands';
import { isRareLine } from '../../rareLine';
import { withoutCards } from '../../strongest';
import type { Spot } from './spot';

/**
 * All that the other one can still hold beside the player's cards, or only what he does something with. What the solver practically never
 * does says nothing of his hands: who bets so all the same has strong ones.
 */
export function hisHandsAt({ node, combo, side, hisDeed, odds }: Spot): WeightedCombo[] {
  const his = otherSide(side);
  const bettors = () => (odds.isFacingBet ? strongHandsOf(node, combo, odds) : rangeBefore(node, his));
  const held = isRareLine(node) ? bettors() : reachOf(node, his);
  return withoutCards(hisDeed ? playedWith(node, code => actionKindOf(code) === hisDeed) : held, combo);
}

/** Which hands these are: "the hands with which he calls" */
export function hisHandsWords({ odds, hisDeed, node, likely }: Spot): string {
  if (likely) return odds.isFacingBet ? 'the hands with which most players bet so' : 'all that he is likely to have';
  if (hisDeed) return `the hands with which he ${inThirdPerson(hisDeed)}`;
  if (isRareLine(node)) {
    const held = odds.isFacingBet ? 'strong hands' : 'all hands with which he came to this street';
    return `${held}, since the solver practically never plays so`;
  }
  return odds.isFacingBet ? 'the hands he bets with' : 'all that he can hold';
}

/** From 0 to 1. Undefined where he can hold nothing. */
export const equityAgainst = ({ combo, node }: Pick<Spot, 'combo' | 'node'>, range: readonly WeightedCombo[]) =>
  comboEquityVsRange(combo, range, node.board)?.equity;

/** The hands that somebody plays so at a node, by how often he does. `gone` are cards that he can't have. */
export function playedWith(node: StreetNode, isMeant: (code: string) => boolean, gone = ''): WeightedCombo[] {
  const played = heldAt(node).map(held => ({
    combo: held.combo,
    weight: held.input_weight * shareOfPlays(node, held, isMeant),
  }));
  return withoutCards(played, gone).filter(({ weight }) => weight > 0);
}

/** How often he folds there, with the hands that the player's own cards leave him. */
export const foldsAt = (node: StreetNode, gone: string): number =>
  partOf(
    playedWith(node, code => code === 'F', gone),
    playedWith(node, () => true, gone),
  );

/** How often a hand wins when its bet isn't folded to. Undefined where everybody folds. */
export const equityWhenCalled = (answer: StreetNode, combo: string) =>
  equityAgainst(
    { combo, node: answer },
    playedWith(answer, code => code !== 'F', combo),
  );

/** How often a bet has to work by folds alone. */
export function foldsNeeded(bet: StreetNode, answer: StreetNode): number {
  const stack = `stack_${bet.actor}` as const;
  const risked = bet[stack] - answer[stack];
  return risked / (risked + bet.pot);
}

/** How often a hand is played so. */
export const shareOfPlays = (
  { menu }: Pick<StreetNode, 'menu'>,
  { frequencies }: Pick<SolveCombo, 'frequencies'>,
  isMeant: (code: string) => boolean,
): number => sumOf([...menu.keys()], i => (isMeant(menu[i]!) ? frequencies[i]! : 0));

/** What whoever decides there can hold. */
export const heldAt = ({ combos }: StreetNode): SolveCombo[] =>
  Object.values(combos)
    .flat()
    .filter(({ input_weight }) => input_weight > 0);

const weightOf = (range: readonly WeightedCombo[]) => sumOf(range, ({ weight }) => weight);
export const partOf = (some: readonly WeightedCombo[], all: readonly WeightedCombo[]) =>
  weightOf(some) / (weightOf(all) || 1);
