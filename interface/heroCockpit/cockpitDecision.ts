import { decisionStreetKey } from '../../study/decisionFacts';
import type { DecisionSnapshot } from '../../study/decisionSnapshot';
import type { HandAnalysisRecord } from '../replay';
import { getSnapshotAt } from '../replay/hand/handAnalysis';

export type CockpitDecision = {
  decision: DecisionSnapshot;
  /** Its place among the decisions of the hand. */
  place: number;
  /** Where the script has it. Null when the analysis doesn't say. */
  actionIndex: number | null;
};

type Known = {
  /** What the host knows of each decision. */
  snapshots: DecisionSnapshot[];
  /** Where the host stands, which counts while the replay has no analysis. */
  activeIndex: number;
  analysisData: HandAnalysisRecord | null;
  /** The decision that the replay has come to. */
  currentPlace: number;
};

/** The decision to show: what the host knows of it, below what the replay does. */
export function cockpitDecision({ snapshots, activeIndex, analysisData, currentPlace }: Known): CockpitDecision {
  const { snapshots: replayed = [], decisionPointIndices = [] } = analysisData ?? {};
  const isFollowing = replayed.length > 0 && decisionPointIndices.length > 0;
  const place = isFollowing ? currentPlace : activeIndex;
  return {
    decision: { ...getSnapshotAt(snapshots, place), ...getSnapshotAt(replayed, place) },
    place,
    actionIndex: decisionPointIndices.find(({ snapshotIndex }) => snapshotIndex === place)?.actionIndex ?? null,
  };
}

/** "flop" */
export const streetOfDecision = (decision: DecisionSnapshot) => decisionStreetKey(decision).toLowerCase();
