import type { HandRow } from '../../bridge/rows';
import { createLive } from '../kit/live';
import { type HandAnalysisRecord, type ReplayHand, readAnalysisRow, readHandRow } from '../replay';

export type HandDetail = { row: HandRow; hand: ReplayHand; analysis: HandAnalysisRecord | null };

/** A stored hand with its analysis, also when that comes later. All null for a hand that is not there. */
export const handDetailOf = (id: number) =>
  createLive<HandDetail | Record<keyof HandDetail, null>>({
    failure: 'Failed to load hand data',
    read: () => readDetail(id),
    after: ['analysis:complete'],
    settledMs: 0,
  });

async function readDetail(id: number) {
  const row = await window.ostelvan.db.getHand(id);
  if (!row) return { row, hand: null, analysis: null };
  const { analysis } = await window.ostelvan.analysis.getAnalysis(id);
  return { row, hand: readHandRow(row), analysis: analysis && readAnalysisRow(analysis) };
}
