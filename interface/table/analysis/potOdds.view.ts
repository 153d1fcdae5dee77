import type { PotOdds } from './handAnalysis';

/** The price of a call in its three read-outs. Null when nobody has bet; a part is null when its figure is missing. */
export function potOddsView(potOdds: PotOdds | null | undefined) {
  if (!potOdds?.isFacingBet) return null;
  const { isGoodPotOdds = false, potOddsCategory, winnablePotBB, potBB, potOddsRatio } = potOdds;
  const { impliedOddsPercentage: neededPct, mdf_if_heads_up: defence } = potOdds;
  return {
    isGood: isGoodPotOdds,
    category: potOddsCategory?.toLowerCase().replaceAll('_', ' ') ?? '',
    figures: [
      { label: 'Pot', value: oneDecimal(winnablePotBB ?? potBB), unit: 'bb' },
      { label: 'To call', value: oneDecimal(potOdds.betAmountBB), unit: 'bb' },
      { label: 'Ratio', value: potOddsRatio || '—', unit: '' },
      { label: 'Need eq.', value: oneDecimal(neededPct), unit: '%' },
    ],
    neededEquity: isNumber(neededPct) ? `${neededPct.toFixed(1)}%` : null,
    minimumDefence: isNumber(defence)
      ? { label: `${(defence * 100).toFixed(1)}%`, barPct: Math.min(100, defence * 100) }
      : null,
  };
}

const isNumber = (value: number | null | undefined): value is number => Number.isFinite(value);
const oneDecimal = (value: number | null | undefined) => (isNumber(value) ? value.toFixed(1) : '—');
