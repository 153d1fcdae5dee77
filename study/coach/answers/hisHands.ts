import { type Card, remainingDeck } from '../../../poker/cards';
import { handGridNames, liveCombosOfClass, swapComboCards } from '../../../poker/startingHands';
import type { WeightedCombo } from '../../../poker/weightedCombos';
import { capitalized, countOf } from '../../../words/forms';
import { cardsOf } from '../../archetype';
import { heldWords } from '../../holdingWords';
import { comparedWith } from '../../strengths';
import { examplesIn, kindsWords, percent } from '../hands/kinds';
import { isAmong, type NamedHands } from '../hands/namedHands';
import type { Asked } from '../question/asked';
import { equityAgainst, hisHandsAt, hisHandsWords, partOf } from '../spot/ranges';
import type { Spot } from '../spot/spot';
import { betWith, bluffWords } from './bluffs';
import { hisHandsBeforeFlop } from './hisHandsBeforeFlop';
import { type Answer, linesOf } from './lines';

/** What he can hold, kind by kind: what beats the player, what doesn't, and whether he bluffs enough for a call. */
export const hisHandsAnswer: Answer = {
  afterFlop(spot, asked) {
    const range = hisHandsAt(spot);
    const equity = equityAgainst(spot, range) ?? 0;
    return linesOf(
      ...allNamed(spot, range, asked),
      spot.odds.isFacingBet && betWith('He', range, spot, asked.subject),
      bluffWords(spot),
      `${capitalized(hisHandsWords(spot))}, against which you win ${percent(equity)}:`,
      ...aheadAndBehind(spot, range),
    );
  },

  beforeFlop: hisHandsBeforeFlop,
};

/** "68% beat you now: …", "30% don't: …" and "2% have as much: …" */
export function aheadAndBehind({ node: { board }, combo }: Spot, range: readonly WeightedCombo[]): string[] {
  const compare = comparedWith(combo, board);
  const better = range.filter(held => compare(held.combo) > 0);
  const worse = range.filter(held => compare(held.combo) < 0);
  const even = range.filter(held => compare(held.combo) === 0);
  const [ahead, behind, beside] = [better, worse, even].map(some => kindsWords(some, board, 5, range));
  return [
    ahead ? `**${percent(partOf(better, range))} beat you now**: ${ahead}.` : '**Hardly anything beats you now.**',
    behind ? `**${percent(partOf(worse, range))} don't**: ${behind}.` : '',
    beside ? `**${percent(partOf(even, range))} have as much**: ${beside}.` : '',
  ];
}

/** "How strong is my K9?" His own hand is only named beside those that it meets. */
const othersNamed = ({ combo, node }: Spot, { hands }: Asked): NamedHands[] =>
  hands.filter(named => !/^[2-9TJQKA]{2}/.test(named.ranks ?? '') || !isAmong(combo, named, node.board));

/** "If he has 88 I have 6 outs, yes?" */
export function turningNamed(spot: Spot, asked: Asked): string[] {
  return othersNamed(spot, asked).flatMap(one => {
    const [his] = one.ranks && one.ranks.length > 1 ? allHands(spot, one) : [];
    const words = his && turningWords(spot, his.combo);
    return words ? `Against ${one.words}${words}` : [];
  });
}

/** What each hand that is named has to do with the player's, and all of them together: "Say he has AK, AQ and sixes." */
export function allNamed(spot: Spot, range: readonly WeightedCombo[], asked: Asked): string[] {
  const named = othersNamed(spot, asked);
  const such = range.filter(({ combo }) => named.some(one => isAmong(combo, one, spot.node.board)));
  const equity = named.length > 1 ? equityAgainst(spot, such) : undefined;
  const all = equity === undefined ? [] : [`Against all of these together you win **${percent(equity)}**.`];
  return [...named.map(one => againstNamed(spot, range, one)), ...all];
}

/** What he has shown isn't denied, however seldom the solver plays so. */
export const asShown = ({ play: { hisCards }, node }: Spot, named: NamedHands): string =>
  hisCards && isAmong(hisCards, named, node.board) ? ', though he showed it here' : '';

/** "A king: 26% of his hands (KQs, KJs), and you win 12% against them." */
function againstNamed(spot: Spot, range: readonly WeightedCombo[], named: NamedHands): string {
  const words = capitalized(named.words);
  const held = range.filter(one => isAmong(one.combo, named, spot.node.board));
  const share = partOf(held, range);
  const equity = equityAgainst(spot, held);
  if (share < 0.005 || equity === undefined) {
    const supposed = equityAgainst(spot, allHands(spot, named));
    return `**${words}: practically never**${asShown(spot, named)}.${supposed === undefined ? '' : ` You would win ${percent(supposed)} against it.`}`;
  }
  const examples = examplesIn(held);
  const such = examples === named.words ? '' : ` (${examples})`;
  return `**${words}: ${percent(share)}** of his hands${such}, and you win ${percent(equity)} against them.`;
}

/** All hands of a name that the cards leave, whether he plays them or not. */
const allHands = ({ combo, node: { board } }: Spot, named: NamedHands): WeightedCombo[] =>
  handGridNames
    .flatMap(handClass => liveCombosOfClass(handClass, [...board, ...cardsOf(combo)]))
    .filter(held => isAmong(held, named, board))
    .map(held => ({ combo: held, weight: 1 }));

/** The hand that he showed in the end tells whether luck was in it. */
export function againstShown(spot: Spot): string {
  const { hisCards } = spot.play;
  const { board } = spot.node;
  const equity = hisCards && !spot.hisDeed ? equityAgainst(spot, [{ combo: hisCards, weight: 1 }]) : undefined;
  if (equity === undefined) return '';
  const shown = `He showed ${swapComboCards(hisCards!)}, ${heldWords(hisCards!, board)} there`;
  if (board.length < 5) return `${shown}: against it you had **${percent(equity)}**.${turningWords(spot, hisCards!)}`;
  return `${shown}: **${equity === 0.5 ? 'the best five cards of both are worth the same, so you share the pot' : equity > 0.5 ? 'you beat it' : 'it beats you'}**.`;
}

/** " 10 cards put him ahead (23%)." Empty on the river. */
function turningWords({ combo, node: { board } }: Spot, his: string): string {
  if (board.length === 5) return '';
  const leadOf = (cards: readonly Card[]) => Math.sign(comparedWith(combo, cards)(his));
  const left = remainingDeck([...board, ...cardsOf(combo), ...cardsOf(his)]);
  const lead = leadOf(board);
  const turning = left.filter(card => leadOf([...board, card]) === -lead);
  if (lead === 0 || turning.length === 0) return '';
  return ` **${countOf(turning.length, 'card')}** put ${lead > 0 ? 'you' : 'him'} ahead (${percent(turning.length / left.length)}).`;
}
