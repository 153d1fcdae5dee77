import type { DecisionPotOdds } from '../../../study/decisionSnapshot';
import { isGoodPrice } from '../../../study/price/potOdds';

/** The price of a call in its three read-outs. Null when nobody has bet; a part is null when its figure is missing. */
export function potOddsView(potOdds: DecisionPotOdds | null | undefined) {
  if (!potOdds?.isFacingBet) return null;
  // Older analyses tell the category alone.
  const { potOddsCategory, isGoodPotOdds = isGoodPrice(potOddsCategory) } = potOdds;
  const { winnablePotBB, potBB, potOddsRatio } = potOdds;
  const { impliedOddsPercentage: neededPct, mdf_if_heads_up: defence } = potOdds;
  return {
    isGood: isGoodPotOdds,
    category: potOddsCategory?.toLowerCase().replaceAll('_', ' ') ?? '',
    figures: [
      figure('Pot', winnablePotBB ?? potBB, 'bb'),
      figure('To call', potOdds.betAmountBB, 'bb'),
      { label: 'Ratio', value: potOddsRatio || '—', unit: '' },
      figure('Need eq.', neededPct, '%'),
    ],
    neededEquity: isNumber(neededPct) ? `${neededPct.toFixed(1)}%` : null,
    minimumDefence: isNumber(defence)
      ? { label: `${(defence * 100).toFixed(1)}%`, barPct: Math.min(100, defence * 100) }
      : null,
  };
}

const isNumber = (value: number | null | undefined): value is number => Number.isFinite(value);

const figure = (label: string, value: number | null | undefined, unit: string) =>
  isNumber(value) ? { label, value: value.toFixed(1), unit } : { label, value: '—', unit: '' };
