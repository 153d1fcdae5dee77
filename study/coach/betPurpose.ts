/*
 * Tells whether a bet with some holding is for value, a bluff or neither, and which hand is the
 * weakest that still bets for value. Both rest on answersOf, which turns the opponent's reply to
 * one combo's bet into shares from 0 to 1. purposeWords settles the holding and the size, then
 * purposeAt averages the shares over the combos and words the verdict. weakestForValue asks for
 * them hand by hand.
 */
import { sumOf } from '../../figures/sums';
import { actionKindOf, inThirdPerson, isSizedAggression } from '../../poker/actionCodes';
import { handClassOfCombo } from '../../poker/startingHands';
import { allOf } from '../../words/forms';
import { handArchetypeOf } from '../archetype';
import { codeWords, nounWords } from '../playWords';
import { comparedWith } from '../strengths';
import { answerTo } from './betReason';
import { outsOf, shortOutsWords } from './cards/outs';
import type { DecisionSpot } from './decisionSpot';
import { madeWords, mostPlayedClasses, weigh } from './makeUp';
import { mixOfCombo, mixOfHolding, mostPlayed, percent } from './mix';
import { codeFor } from './otherLines';
import type { CoachQuestion } from './question/coachQuestion';
import { type Holding, isHolding } from './question/holdings';

/** "Bottom pair?? Is that a bluff?" What goes on against the bet tells, and what folds. */
export function purposeWords(
  spot: DecisionSpot,
  holding: Holding,
  { size, actions }: Pick<CoachQuestion, 'size' | 'actions'>,
): string {
  const { node, opponent, combo, decision } = spot;
  const isOwn = holding === combo;
  const mix = isOwn ? mixOfCombo(node, combo) : mixOfHolding(node, holding);
  const bets = mix?.filter(({ code }) => isSizedAggression(code)) ?? [];
  if (!mix) return `The solver never gets here with ${holding}.`;
  if (bets.length === 0) return 'Nothing can be bet or raised here.';
  const best = mostPlayed(bets);
  const sized = actions.includes('all-in')
    ? bets.at(-1)!.code
    : size && codeFor(node, best.type, size, 'than' in size ? undefined : best.code);
  const played = isOwn && bets.find(({ code }) => code === decision.row.playedActionId);
  // The size asked about goes first, then the one the player chose, then the most played. A size
  // that isn't among the bets falls through to the next.
  const bet = bets.find(({ code }) => code === sized) ?? (played || best);
  // The player's own hand is one combo. Any other holding stands for all its combos that still
  // arrive here.
  const hands = isOwn ? [{ combo }] : heldAt(spot).filter(one => isHolding(holding, one.combo, node.board));
  const whose = { folds: `${opponent} folds`, his: 'his' };
  const purpose = purposeAt(spot, hands, bet.code, holding, whose, isOwn ? combo : null);
  if (!purpose)
    return `The solver practically never makes ${nounWords(codeWords(bet.code))}, so it can't tell who would call it.`;
  return `${purpose} The solver ${node.menu.includes('F') ? 'raises' : 'bets'} with ${holding} ${percent(sumOf(bets, ({ share }) => share))} of the time.`;
}

/** Null where nobody has learned to answer the bet. `whose`: who answers it. `own`: the player's hand, where he makes it. */
export function purposeAt(
  spot: Pick<DecisionSpot, 'node' | 'nodeAfter'>,
  hands: readonly { combo: string }[],
  code: string,
  holding: Holding,
  whose: { folds: string; his: string },
  own: string | null = null,
): string | null {
  const { node } = spot;
  const answers = hands.flatMap(one => answersOf(spot, one.combo, code) ?? []);
  if (answers.length === 0) return null;
  const name = nounWords(codeWords(code));
  // Each combo counts the same, whatever its weight: 0.7 and 0.2 paid by worse make 0.45, which is
  // not for value.
  const mean = (key: keyof (typeof answers)[number]) => sumOf(answers, answer => answer[key]) / answers.length;
  const [paid, folded, given] = [mean('paidByWorse'), mean('folded'), mean('givenUpByBetter')];
  const going = `of the hands that go on against ${name}, ${percent(paid)} are worse than ${holding}`;
  const folding = `${whose.folds} ${percent(folded)} of ${whose.his} hands, and ${percent(given)} of these are better`;
  // Value is tested before the folds: with 60% paid by worse it stays value, even if 70% of the
  // folds are better.
  if (paid > MOSTLY) return `**For value:** ${going}.`;
  // On the river no card is left to come, and without the player's own hand there is nothing to
  // count outs for.
  const outs = own && node.board.length < 5 ? shortOutsWords(own, node.board) : '';
  // Nobody bets for value without a pair, whatever folds.
  const isNothing = own !== null && handArchetypeOf(own, node.board).madeTier === 'HighCard';
  const bluff = isNothing && outs && outsOf(own, node.board).made.length > 0 ? 'A semi-bluff' : 'A bluff';
  // With 30% paid by worse, 60% better folds make it a bluff with any hand. With 20%, the player's
  // own hand without a pair is still a bluff, and a pair is neither.
  const verdict =
    given > MOSTLY
      ? `**${bluff}:** ${folding}. Of the hands that go on, ${percent(paid)} are worse.`
      : isNothing
        ? `**${bluff}:** ${whose.folds} ${percent(folded)} of ${whose.his} hands, and of those that go on only ${percent(paid)} are worse than yours.`
        : `**Neither:** ${going}, and of those that fold only ${percent(given)} are better.`;
  return [verdict, outs].filter(Boolean).join(' ');
}
const MOSTLY = 0.5;

/** "What's the worst hand that I should bet?" For value, that is: weaker ones bluff. Null where none is bet for value. */
export function weakestForValue(spot: DecisionSpot, codes: readonly string[]): string | null {
  const { node } = spot;
  const { menu, board, aggregate } = node;
  // The codes add up, so a hand that bets small 30% and big 30% of the time counts as betting.
  // Each code must stand in the menu, since indexOf gives -1 for any other.
  const shareOf = ({ frequencies }: { frequencies: readonly number[] }) =>
    sumOf(codes, code => frequencies[menu.indexOf(code)]!);
  const betting = heldAt(spot).filter(one => shareOf(one) > MOSTLY);
  // Only the size with the highest aggregate is tested for value, and it stands for the rest.
  const code = codes.toSorted((a, b) => aggregate[menu.indexOf(b)]! - aggregate[menu.indexOf(a)]!)[0]!;
  const [first] = betting;
  if (!first) return null;
  // The first hand is just a common yardstick: below 0 is weaker than it, above 0 stronger, which
  // is enough to sort by.
  const strengthOf = comparedWith(first.combo, board);
  const isForValue = ({ combo }: { combo: string }) => (answersOf(spot, combo, code)?.paidByWorse ?? 0) > MOSTLY;
  // The order runs from weak to strong, so the first hand that passes is the weakest.
  const weakest = betting.toSorted((a, b) => strengthOf(a.combo) - strengthOf(b.combo)).find(isForValue);
  if (!weakest) return null;
  const bluffs = betting
    .filter(({ combo }) => strengthOf(combo) < strengthOf(weakest.combo))
    .map(one => ({ combo: one.combo, weight: one.input_weight * shareOf(one) }));
  const told = `**${handClassOfCombo(weakest.combo)} (${madeWords(weakest.combo, board)})** is the weakest hand with which the solver mostly ${inThirdPerson(actionKindOf(code))} for value.`;
  return weigh(bluffs) > 0
    ? `${told} Weaker hands do so mostly as bluffs, above all ${allOf(mostPlayedClasses(bluffs))}.`
    : told;
}

const heldAt = ({ node }: DecisionSpot) =>
  Object.values(node.combos)
    .flat()
    .filter(({ input_weight }) => input_weight > 0);

/** Null where nobody has learned to answer the bet. */
function answersOf({ node, nodeAfter }: Pick<DecisionSpot, 'node' | 'nodeAfter'>, combo: string, code: string) {
  const answer = answerTo({ node, combo, nodeAfter }, code);
  // Where everybody folds, nobody is left to pay, and the combo counts as unanswered.
  if (!answer || answer.going === 0) return null;
  const { hands, folded, going } = answer;
  // A split pot speaks for neither.
  const decided = sumOf(hands, hand => (hand.difference === 0 ? 0 : hand.going));
  // If worse hands go on with a weight of 4, better ones with 2 and splits with 4, paidByWorse is
  // 4 / 6, or 67%. With the splits counted it would be 40% and no longer value.
  return {
    paidByWorse: decided > 0 ? sumOf(hands, hand => (hand.difference < 0 ? hand.going : 0)) / decided : 0,
    folded: folded / (folded + going),
    givenUpByBetter: folded > 0 ? sumOf(hands, hand => (hand.difference > 0 ? hand.folded : 0)) / folded : 0,
  };
}
