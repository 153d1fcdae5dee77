import { groupBy } from '../../../figures/groupBy';
import { sumOf } from '../../../figures/sums';
import type { DecisionAction, DecisionCategory } from '../../../study/decisionSnapshot';
import { mostFrequent } from '../decision/actionWords';
import { handFeatureLabel, madeHandLabel } from '../decision/handFeatureLabel';

export type CompositionRow = {
  displayName: string;
  percentOfRange: number;
  comboCount: number;
  strategyActions?: DecisionAction[];
};
export type CompositionGroup = CompositionRow & { children: CompositionRow[] };

const isComboDraw = ({ archetype }: DecisionCategory) => archetype?.drawFlags?.includes('COMBO_DRAW') ?? false;

/** A range by made hands, the largest first, each with its draws below it. */
export function compositionGroups(categories: DecisionCategory[]): CompositionGroup[] {
  const named = categories.filter(({ archetype }) => archetype);
  const members = groupBy(named, ({ archetype }) => madeHandLabel(archetype!));
  const groups = [...members].map(([displayName, held]) => ({
    displayName,
    percentOfRange: sumOf(held, ({ percentOfRange = 0 }) => percentOfRange),
    comboCount: sumOf(held, ({ comboCount = 0 }) => comboCount),
    strategyActions: held.find(({ strategyActions }) => strategyActions)?.strategyActions,
    children: rowsOf(held).sort(byShare),
  }));
  return groups.sort(byShare);
}

/** A row for each category. Combo draws of every kind share one. */
function rowsOf(categories: DecisionCategory[]): CompositionRow[] {
  const rows: CompositionRow[] = [];
  for (const category of categories) {
    const { percentOfRange = 0, comboCount = 0, strategyActions, archetype } = category;
    const shared = isComboDraw(category) && rows.find(({ displayName }) => displayName.includes('Combo Draw'));
    if (shared) {
      shared.percentOfRange += percentOfRange;
      shared.comboCount += comboCount;
      if (strategyActions?.length) shared.strategyActions = strategyActions;
    } else {
      rows.push({ displayName: handFeatureLabel(archetype), percentOfRange, comboCount, strategyActions });
    }
  }
  return rows;
}

/** What the card of a row tells: of the range's own category where one has that name, or else of the row. */
export function categoryCardView(
  row: CompositionRow,
  names: string[],
  categories: DecisionCategory[],
  street?: string,
) {
  const category = categories.find(({ archetype }) => archetype && names.includes(handFeatureLabel(archetype)));
  const { comboCount = 0, percentOfRange = 0, strategyActions = [] } = category ?? row;
  const hands = category?.hands ?? category?.combos ?? [];
  return {
    name: category ? (category.archetype?.displayName ?? 'Category') : row.displayName,
    comboCount,
    percentOfRange,
    actions: mostFrequent(strategyActions, 4),
    hands: hands.slice(0, 5),
    moreHands: Math.max(0, hands.length - 5),
    draws: street === 'RIVER' ? [] : (category?.archetype?.drawFlags ?? []).map(flag => flag.replaceAll('_', ' ')),
  };
}

const byShare = (a: CompositionRow, b: CompositionRow) => b.percentOfRange - a.percentOfRange;
