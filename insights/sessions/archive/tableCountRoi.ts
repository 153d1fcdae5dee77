import { sumOf } from '../../../figures/sums';
import { countOf } from '../../../words/forms';
import { bbPer100, rateText } from '../figures';

/** At how many tables at once the player earns most. */
export type TableCountRoi = {
  /** From the fewest tables to the most. */
  bars: TableCountBar[];
  peakTableCount: number;
  hasComparison: true;
  headline: string;
  bodyCopy: string;
  confidenceLabel: string;
};
export type TableCountBar = {
  tableCount: number;
  bbPer100: number;
  hands: number;
  confidence: 'high';
  isPeak: boolean;
};

/** All sittings with so many tables together. */
export type TableCountResult = { tableCount: number; hands: number; netBb: number };

const LEAST_HANDS = 2500;

/** `results` rise by their number of tables. Null when there is nothing to compare. */
export function buildTableCountRoi(results: TableCountResult[]): TableCountRoi | null {
  const counted = results
    .filter(({ hands }) => hands >= LEAST_HANDS)
    .map(({ tableCount, hands, netBb }) => ({ tableCount, hands, bbPer100: bbPer100(netBb, hands) }));
  if (counted.length < 2) return null;

  // Of equal rates the fewest tables are the best, and the most tables the worst.
  const peak = counted.reduce((best, group) => (group.bbPer100 > best.bbPer100 ? group : best));
  const worst = counted
    .filter(group => group !== peak)
    .reduce((low, group) => (group.bbPer100 <= low.bbPer100 ? group : low));
  const peakTables = countOf(peak.tableCount, 'table');
  const totalHands = sumOf(counted, ({ hands }) => hands);
  return {
    bars: counted.map(group => ({ ...group, confidence: 'high', isPeak: group === peak })),
    peakTableCount: peak.tableCount,
    hasComparison: true,
    headline: `Your max ROI is ${peakTables}.`,
    bodyCopy:
      `${peakTables} ${peak.tableCount === 1 ? 'returns' : 'return'} ${rateText(peak.bbPer100)}. ` +
      `At ${countOf(worst.tableCount, 'table')} you drop to ${rateText(worst.bbPer100)}.` +
      // Fewer tables are no extra volume.
      (worst.tableCount > peak.tableCount ? ' Extra volume may not pay for the lost edge.' : ''),
    confidenceLabel: `High confidence · ${countOf(totalHands, 'hand')} across table counts`,
  };
}
