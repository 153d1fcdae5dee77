import { handArchetypeOf, isValueArchetype } from '../archetype';
import { reachOf } from '../nodePolicy';
import { comparedWith } from '../strengths';
import type { DecisionSpot } from './decisionSpot';
import { listKinds, NO_RANGES, partsWords, weigh } from './makeUp';
import { mixOf, mixWords, percent } from './mix';
import type { CoachQuestion } from './question/coachQuestion';
import { isHolding } from './question/holdings';
import { isRareSpot } from './rareSpot';

/** "What's my range here?", "How high up in it is my AQ?" No play is asked about, and no other hand. */
export const isOfWholeRange = (question: CoachQuestion, { combo, node }: Pick<DecisionSpot, 'combo' | 'node'>) =>
  question.subject === 'bettingRange' &&
  question.actions.length === 0 &&
  !question.size &&
  !question.isOfWeakest &&
  question.holdings.every(holding => isHolding(holding, combo, node.board));

/** Where the player's hand stands among all that he can have here, and what that is. */
export function wholeRangeWords(spot: DecisionSpot): string {
  const { node, combo } = spot;
  const range = reachOf(node, node.actor);
  if (range.length === 0) return NO_RANGES;
  const differenceOf = comparedWith(combo, node.board);
  const [better, worse] = [1, -1].map(
    side => weigh(range.filter(one => Math.sign(differenceOf(one.combo)) === side)) / weigh(range),
  ) as [number, number];
  const place = PLACES.find(({ to }) => (1 + better - worse) / 2 <= to)!.words;
  const now = node.board.length < 5 ? ' as it stands' : '';
  return [
    `**${combo} is ${place} of your range${now}.** ${percent(better)} of your hands here beat it, and ${percent(worse)} are worse. Of all that you can have, ${partsWords(range, node.board)}. The most frequent first:`,
    '',
    ...listKinds(range, node.board),
    ...(isRareSpot(spot) ? [] : ['', `With the whole range the solver plays ${mixWords(mixOf(node)!)}.`]),
  ].join('\n');
}

/** "What do I represent with a raise?" Where the solver never makes it, the strong hands that the player can have tell. */
export function strongestWords({ node }: DecisionSpot): string {
  const range = reachOf(node, node.actor);
  const strong = range.filter(({ combo }) => isValueArchetype(handArchetypeOf(combo, node.board)));
  const share = percent(weigh(strong) / weigh(range));
  return strong.length > 0
    ? [`Top pair or better makes up **${share}** of your range:`, '', ...listKinds(strong, node.board)].join('\n')
    : 'Your range has no top pair or better here.';
}

/** By how much of the range is better. */
const PLACES = [
  { to: 0.15, words: 'near the top' },
  { to: 0.4, words: 'in the upper half' },
  { to: 0.6, words: 'in the middle' },
  { to: 0.85, words: 'in the lower half' },
  { to: 1, words: 'near the bottom' },
];
