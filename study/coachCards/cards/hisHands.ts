import { handGridNames, liveCombosOfClass, swapComboCards } from '../../../poker/startingHands';
import type { WeightedCombo } from '../../../poker/weightedCombos';
import { capitalized } from '../../../words/forms';
import { cardsOf, handArchetypeOf, isValueArchetype } from '../../archetype';
import { heldWords } from '../../holdingWords';
import { isRareLine } from '../../rareLine';
import { comparedWith } from '../../strengths';
import { examplesIn, kindsWords, percent } from '../hands/kinds';
import { isAmong, type NamedHands } from '../hands/namedHands';
import type { Asked } from '../question/asked';
import { equityAgainst, hisHandsAt, hisHandsWords, partOf } from '../spot/ranges';
import type { Spot } from '../spot/spot';
import { type Card, linesOf } from './card';
import { hisHandsBeforeFlop } from './hisHandsBeforeFlop';

/** What he can hold, kind by kind: what beats the player, what doesn't, and whether he bluffs enough for a call. */
export const hisHandsCard: Card = {
  afterFlop(spot, asked) {
    const range = hisHandsAt(spot);
    const equity = equityAgainst(spot, range) ?? 0;
    return linesOf(
      ...asked.hands.map(named => againstNamed(spot, range, named)),
      `${capitalized(hisHandsWords(spot))}:`,
      ...aheadAndBehind(spot, range),
      bluffWords(spot, range) || `You win ${percent(equity)} against them.`,
    );
  },

  beforeFlop: hisHandsBeforeFlop,
};

/** "68% beat you now: …" and "32% don't: …" */
export function aheadAndBehind({ node: { board }, combo }: Spot, range: readonly WeightedCombo[]): string[] {
  const compare = comparedWith(combo, board);
  const better = range.filter(held => compare(held.combo) > 0);
  const worse = range.filter(held => compare(held.combo) < 0);
  const [ahead, behind] = [better, worse].map(some => kindsWords(some, board, 5, range));
  return [
    ahead ? `**${percent(partOf(better, range))} beat you now**: ${ahead}.` : '**Hardly anything beats you now.**',
    behind ? `**${percent(partOf(worse, range))} don't**: ${behind}.` : '',
  ];
}

/** "How strong is my K9?" His own hand is only named beside those that it meets. */
export const othersNamed = ({ combo, node }: Spot, { hands }: Asked): NamedHands[] =>
  hands.filter(named => !/^[2-9TJQKA]{2}/.test(named.ranks ?? '') || !isAmong(combo, named, node.board));

/** "A king: 26% of his hands (KQs, KJs), and you win 12% against them." */
export function againstNamed(spot: Spot, range: readonly WeightedCombo[], named: NamedHands): string {
  const words = capitalized(named.words);
  const held = range.filter(one => isAmong(one.combo, named, spot.node.board));
  const share = partOf(held, range);
  const equity = equityAgainst(spot, held);
  if (share < 0.005 || equity === undefined) {
    const supposed = equityAgainst(spot, allHands(spot, named));
    return `**${words}: practically never.**${supposed === undefined ? '' : ` You would win ${percent(supposed)} against it.`}`;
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
  const equity = hisCards && !spot.hisDeed ? equityAgainst(spot, [{ combo: hisCards, weight: 1 }]) : undefined;
  return equity === undefined
    ? ''
    : `He showed ${swapComboCards(hisCards!)}, ${heldWords(hisCards!, spot.node.board)} there: against it you had **${percent(equity)}**.`;
}

/** Who bets top pair doesn't bluff, nor who bets a lower pair that still beats the player. */
export function isHonest({ node: { board }, combo }: Spot, his: string): boolean {
  const archetype = handArchetypeOf(his, board);
  return isValueArchetype(archetype) || (archetype.madeTier === 'Pair' && comparedWith(combo, board)(his) > 0);
}

/** What his bluffs mean for a call. Empty before the river, where they can still improve. */
function bluffWords(spot: Spot, range: readonly WeightedCombo[]): string {
  const { odds, node, hisDeed } = spot;
  if (!odds.isFacingBet || hisDeed || node.board.length < 5 || isRareLine(node)) return '';
  const honest = range.filter(({ combo }) => isHonest(spot, combo));
  const [ofAll, ofHonest] = [range, honest].map(some => percent(equityAgainst(spot, some) ?? 0));
  return `**${percent(1 - partOf(honest, range))} are bluffs.** You win ${ofAll} against all of them and ${ofHonest} if he never bluffs, and a call needs ${percent(odds.requiredEquity)}.`;
}
