import { groupBy } from '../figures/groupBy';
// No screen shows this yet.
import { sumOf } from '../figures/sums';
import { capitalized } from '../words/forms';
import { type CardsInput, normalizeBoard } from './cards';
import rangeClassLabels from './data/rangeClassLabels.json';
import type { DrawClass } from './drawAnalysis';
import { analyzeHand, type HandAnalysis } from './handAnalysis';
import { parseRange, type RangeItemInput } from './range';

/** What a range holds on a board, the largest class first. */
export type RangeAnalysis = { board: string; totalCombos: number; categories: RangeCategory[] };

export type RangeCategory = {
  key: RangeClass;
  label: string;
  /** The class's share of the weight, in whole percent. */
  percent: number;
  combos: number;
  /** The heaviest combos. */
  examples: string[];
  /** The draws that come with many of its made hands. */
  note?: string;
};

type RangeClass = HandAnalysis['player']['key'] | DrawClass | 'two_overcards' | 'overcard' | 'air';

const LABELS = new Map<RangeClass, string>(
  Object.entries(rangeClassLabels) as [keyof typeof rangeClassLabels, string][],
);
const FLUSH_DRAWS: DrawClass[] = [
  'nut_flush_draw',
  'second_nut_flush_draw',
  'third_nut_flush_draw',
  'lower_flush_draw',
];
const STRAIGHT_DRAWS: DrawClass[] = ['open_ended', 'double_gutter', 'multi_straight_draw', 'gutshot'];
/** A hand without a pair belongs to the first of these that it has. */
const DRAW_PRIORITY = [...FLUSH_DRAWS, ...STRAIGHT_DRAWS];

type AnalyzedCombo = { combo: string; weight: number; analysis: HandAnalysis };

export function analyzeRange(
  range: string | readonly RangeItemInput[],
  board: CardsInput,
  { maxExamples }: { maxExamples?: number | null } = {},
): RangeAnalysis {
  const boardCards = normalizeBoard(board);
  const combos = parseRange(range)
    .filter(({ combo, weight }) => weight > 0 && !combo.some(card => boardCards.includes(card)))
    .map(({ combo, weight }) => ({
      combo: combo.join(''),
      weight,
      analysis: analyzeHand(combo, boardCards, { includeRelative: false }),
    }));

  const totalWeight = weightOf(combos);
  const categories = [...groupBy(combos, ({ analysis }) => rangeClassKey(analysis))].map(
    ([key, members]): RangeCategory => {
      const note = members[0]!.analysis.player.private && drawNote(members);
      return {
        key,
        label: LABELS.get(key) ?? humanizeKey(key),
        percent: Math.round((weightOf(members) / totalWeight) * 100),
        combos: members.length,
        examples: members
          .toSorted((a, b) => b.weight - a.weight)
          .slice(0, maxExamples ?? 3)
          .map(({ combo }) => combo),
        ...(note && { note }),
      };
    },
  );
  return {
    board: boardCards.join(' '),
    totalCombos: combos.length,
    categories: categories.sort((a, b) => b.percent - a.percent || b.combos - a.combos),
  };
}

/** What the player's own cards make; failing that his best draw, his overcards, his high card. */
function rangeClassKey({ player, draws, highCard, made }: HandAnalysis): RangeClass {
  if (player.private) return player.key;
  const draw = DRAW_PRIORITY.find(label => draws.labels.includes(label));
  if (draw) return draw;
  if (highCard.overcardCount === 2) return 'two_overcards';
  return highCard.overcardCount === 1 && made.category !== 'high_card' ? 'overcard' : player.key;
}

/** "some also have a flush draw", from a quarter of the class on. Null below that. */
function drawNote(members: AnalyzedCombo[]): string | null {
  const shareWith = (drawLabels: DrawClass[]) => {
    const labels = members.flatMap(({ analysis }) => analysis.draws.labels);
    return labels.filter(label => drawLabels.includes(label)).length / members.length;
  };
  const draws = [
    { words: 'a flush draw', share: shareWith(FLUSH_DRAWS) },
    { words: 'a straight draw', share: shareWith(STRAIGHT_DRAWS) },
  ].filter(({ share }) => share >= 0.25);
  if (draws.length === 0) return null;
  const howMany = draws.some(({ share }) => share >= 0.6) ? 'most' : 'some';
  return `${howMany} also have ${draws.map(({ words }) => words).join(' or ')}`;
}

const weightOf = (combos: { weight: number }[]) => sumOf(combos, ({ weight }) => weight);

const humanizeKey = (key: string) => capitalized(key.replaceAll('_', ' '));
