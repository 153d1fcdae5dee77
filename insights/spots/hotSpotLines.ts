import type { ExploitConfidence } from './overfolds';

/** A line of several streets whose last bet gets more folds than it needs. */
export type HotSpotLine = {
  steps: { spotTypeId: number; spotLabel: string; actionId: number; actionLabel: string }[];
  /** All decisions of the line, the one that opens it included, as in "1:5>20:4>50:4". */
  lineKey: string;
  terminalFoldRate: number;
  terminalFoldRateWilsonLow: number;
  breakEvenPct: number;
  foldExcess: number;
  totalOccurrences: number;
  /** Decisions of those who faced the last bet. */
  terminalTrials: number;
  exploitScore: number;
  confidenceLevel: ExploitConfidence;
  headline: string;
  detail: string;
};
