import { sumOf } from '../../../figures/sums';
import { countOf } from '../../../words/forms';
import { bbPer100, rateText } from '../figures';
import { chanceBb, isHigher } from '../rateRange';

/** At how many tables at once the player earns most. */
export type TableCountRoi = {
  /** From the fewest tables to the most. */
  bars: TableCountBar[];
  /** Null while it is too early to tell. */
  peakTableCount: number | null;
  hasComparison: true;
  headline: string;
  bodyCopy: string;
  confidenceLabel: string;
};
export type TableCountBar = {
  tableCount: number;
  bbPer100: number;
  hands: number;
  isPeak: boolean;
};

/** All sittings with so many tables together. */
export type TableCountResult = { tableCount: number; hands: number; netBb: number };

const LEAST_HANDS = 2500;

/**
 * `results` rise by their number of tables, and `variance` is that of single hands. Null when there is nothing to compare.
 */
export function buildTableCountRoi(results: TableCountResult[], variance: number): TableCountRoi | null {
  const counted = results
    .filter(({ hands }) => hands >= LEAST_HANDS)
    .map(({ tableCount, hands, netBb }) => ({ tableCount, hands, bbPer100: bbPer100(netBb, hands) }));
  if (counted.length < 2) return null;

  // Of equal rates the fewest tables are the best, and the most tables the worst.
  const peak = counted.reduce((best, group) => (group.bbPer100 > best.bbPer100 ? group : best));
  const worst = counted
    .filter(group => group !== peak)
    .reduce((low, group) => (group.bbPer100 <= low.bbPer100 ? group : low));
  const totalHands = sumOf(counted, ({ hands }) => hands);
  const volume = `${countOf(totalHands, 'hand')} across table counts`;
  const peakTables = countOf(peak.tableCount, 'table');
  const returned = `${peakTables} ${peak.tableCount === 1 ? 'returns' : 'return'} ${rateText(peak.bbPer100)}`;
  // The best other number of tables that may really be as good as the peak.
  const [rival] = counted
    .filter(group => group !== peak && !isHigher(peak, group, variance))
    .sort((a, b) => b.bbPer100 - a.bbPer100);
  const common = {
    bars: counted.map(group => ({ ...group, isPeak: !rival && group === peak })),
    hasComparison: true,
  } as const;
  if (rival) {
    const roomOf = ({ hands }: { hands: number }) => `±${chanceBb(hands, variance).toFixed(1)}`;
    return {
      ...common,
      peakTableCount: null,
      headline: 'Too early to tell.',
      bodyCopy:
        `${returned} (${roomOf(peak)}), ${countOf(rival.tableCount, 'table')} ${rateText(rival.bbPer100)} (${roomOf(rival)}). ` +
        'Where such ranges overlap, more hands can still turn the order.',
      confidenceLabel: `Ranges overlap · ${volume}`,
    };
  }
  return {
    ...common,
    peakTableCount: peak.tableCount,
    headline: `Your max ROI is ${peakTables}.`,
    bodyCopy:
      `${returned}. At ${countOf(worst.tableCount, 'table')} you drop to ${rateText(worst.bbPer100)}. ` +
      'Extra volume may not pay for the lost edge.',
    confidenceLabel: `High confidence · ${volume}`,
  };
}
