import { expect, test } from 'vitest';
import type { DecisionArchetype, DecisionCategory } from '../../../study/decisionSnapshot';
import { handFeatureLabel } from '../decision/handFeatureLabel';
import { categoryCardView, compositionGroups } from './rangeComposition.view';
import { DRAWS, STRENGTHS, strengthDrawHeatmap } from './strengthDrawHeatmap.view';

const category = (
  percentOfRange: number,
  archetype: DecisionArchetype,
  more: DecisionCategory = {},
): DecisionCategory => ({
  percentOfRange,
  archetype,
  comboCount: 2,
  ...more,
});
const topPair: DecisionArchetype = { madeTier: 'Pair', pairSubtype: 'TopPair' };

test.each<[DecisionArchetype | null, string]>([
  [{ ...topPair, drawFlags: ['FLUSH_DRAW'] }, 'Top Pair + Flushdraw'],
  [{ madeTier: 'HighCard', drawFlags: ['FLUSH_DRAW', 'OESD', 'COMBO_DRAW'] }, 'High Card + Combo Draw'],
  [{ drawFlags: ['GUTSHOT', 'BACKDOOR_FD'] }, 'Backdoor FD + Gutshot'],
  [{ madeTier: 'Pair', pairSubtype: 'WeakPair' }, 'Pair'],
  [{ madeTier: 'StraightFlush' }, 'StraightFlush'],
  [null, 'Unknown'],
])('%j is "%s"', (features, label) => {
  expect(handFeatureLabel(features)).toBe(label);
});

test('a range is grouped by made hands, and its combo draws share a row', () => {
  const combo = (flags: string[]) => ({ ...topPair, drawFlags: [...flags, 'COMBO_DRAW'] });
  const categories = [
    category(20, topPair, { strategyActions: [{ action: 'Call' }] }),
    category(3, combo(['FLUSH_DRAW', 'OESD'])),
    category(30, { madeTier: 'TwoPair' }),
    category(2, combo(['FLUSH_DRAW', 'GUTSHOT']), { strategyActions: [{ action: 'Raise' }] }),
    { percentOfRange: 9 },
  ];
  const groups = compositionGroups(categories);
  expect(groups.map(({ displayName, percentOfRange }) => [displayName, percentOfRange])).toEqual([
    ['Two Pair', 30],
    ['Top Pair', 25],
  ]);
  expect(groups[1]!.children).toMatchObject([
    { displayName: 'Top Pair', percentOfRange: 20 },
    { displayName: 'Top Pair + Combo Draw', percentOfRange: 5, comboCount: 4, strategyActions: [{ action: 'Raise' }] },
  ]);

  const row = groups[1]!.children[1]!;
  expect(categoryCardView(row, [row.displayName], categories)).toMatchObject({
    name: 'Category',
    draws: ['FLUSH DRAW', 'OESD', 'COMBO DRAW'],
  });
  expect(categoryCardView(row, [row.displayName], categories, 'RIVER').draws).toEqual([]);
});

test('the square of made hands and draws', () => {
  const at = (archetype: DecisionArchetype, percent = 10) => {
    const { rows, maximum } = strengthDrawHeatmap([category(percent, archetype)]);
    const row = rows.findIndex(cells => cells.some(cell => cell.percent > 0));
    const column = rows[row]!.findIndex(cell => cell.percent > 0);
    return [STRENGTHS[row], DRAWS[column], rows[row]![column]!.level, maximum];
  };
  expect(at({ madeTier: 'Pair', pairSubtype: 'OverPair' })).toEqual(['Overpair', 'None', 6, 10]);
  expect(at({ madeTier: 'StraightFlush', drawFlags: ['DOUBLE_GUT'] })).toEqual(['Straight+', 'None', 6, 10]);
  expect(at({ pairSubtype: 'UnderPair', drawFlags: ['OESD', 'COMBO_DRAW'] })).toEqual(['Weak Pair', 'Combo', 6, 10]);
  expect(at({ drawFlags: ['BACKDOOR_FD'] }, 0.4)).toEqual(['High Card', 'BDFD', 3, 1]);
});
