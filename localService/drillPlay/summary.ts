import type { AccuracyBuckets, DrillPlaySummary, PlayedDrillHand, StudyDecision } from '../../bridge/service';
import { roundTo } from '../../figures/rounding';
import { actionKindOf, isSizedAggression } from '../../poker/actionCodes';
import { bestPlayOf } from '../../study/bestPlay';
import { countOf } from '../../words/forms';
import { type Finding, lossOf, type Spot, spotsOf } from '../hands/findings';
import type { StoredHand } from '../hands/handStorage';
import { reviewedHand } from '../hands/reviewedHand';
import { costliestFaultIn, focusAreasIn, strengthsIn } from './likeDecisions';

/** What a session was worth, once all of its hands are studied. Every figure and every sentence follows from them. */
export function summaryOf(hands: readonly StoredHand[], failedCount: number): DrillPlaySummary {
  if (hands.length === 0 && failedCount > 0) {
    return { status: 'failed', error: 'None of your hands could be graded. They are kept all the same.' };
  }
  const reviewed = hands.map(reviewedHand);
  const scores = reviewed.flatMap(({ score }) => score ?? []);
  const spots = spotsOf(reviewed);
  const focusAreas = focusAreasIn(spots);
  const netEvBB = roundTo(
    reviewed.reduce((sum, { heroWonBb }) => sum + heroWonBb, 0),
    2,
  );
  return {
    status: 'ready',
    review: {
      headline: headlineOf(hands.length, spots),
      sessionScore:
        scores.length > 0 ? Math.round(scores.reduce((sum, score) => sum + score, 0) / scores.length) : null,
      netEvBB,
      strengths: strengthsIn(spots).map(withCitations),
      improvements: focusAreas.map(area => ({ ...withCitations(area), impact: roundTo(lossOf(area.spots), 1) })),
    },
    ...figuresOf(hands),
  };
}

/** What is known of the hands so far, also while the session goes on. */
export const figuresOf = (hands: readonly StoredHand[]): Pick<DrillPlaySummary, 'accuracyBuckets' | 'handsIndex'> => ({
  accuracyBuckets: countBuckets(hands.flatMap(bucketsIn)),
  handsIndex: hands.map(playedHand),
});

/** What cost the most or, where nothing did, how it went. */
function headlineOf(handCount: number, spots: readonly Spot[]): string {
  if (handCount === 0) return 'No hand was played to its end';
  return costliestFaultIn(spots) ?? `${countOf(handCount, 'hand')} without a mistake`;
}

const withCitations = ({ text, spots }: Finding) => ({
  text,
  citations: [...new Set(spots.map(({ hand }) => hand.handId))],
});

function playedHand({ id, record, analysis }: StoredHand): PlayedDrillHand {
  const { handScore = null, mistakes = [], inaccuracies = [] } = analysis ?? {};
  const isCostly = mistakes.some(({ severity }) => severity >= HALF_THE_POT);
  return {
    handId: id,
    profit: record.info.heroWinningBB,
    handScore,
    mistakeCount: mistakes.length,
    maxSeverity: isCostly ? 3 : mistakes.length > 0 ? 2 : inaccuracies.length > 0 ? 1 : 0,
  };
}
const HALF_THE_POT = 50;

type Bucket = Exclude<keyof AccuracyBuckets, 'decisionCount'>;

const bucketsIn = ({ analysis }: StoredHand) =>
  (analysis?.studyDecisions ?? []).flatMap((decision, i) => {
    const { heroAction } = analysis!.snapshots[i]!.decisionPoint;
    return bucketOf(decision, heroAction?.action.amountBB ?? null) ?? [];
  });

function countBuckets(buckets: readonly Bucket[]): AccuracyBuckets {
  const count = (bucket: Bucket) => buckets.filter(one => one === bucket).length;
  return {
    decisionCount: buckets.length,
    'matched-top': count('matched-top'),
    'matched-mix': count('matched-mix'),
    'off-tree-near': count('off-tree-near'),
    'off-tree-far': count('off-tree-far'),
  };
}

/** From here on the solver's own play counts as a choice. */
const MIX_FROM = 0.1;
const SIZE_OFF_FROM = 0.3;

/**
 * How near a decision is to what the solver does with the hand, where an all-in is like nothing but an all-in. Its grade says whether
 * that is near enough: a rare play that gives nothing up is in the mix. Null for one that is not graded.
 */
export function bucketOf(
  { graded, playedActionId, actions, label }: StudyDecision,
  playedBb: number | null,
): Bucket | null {
  if (!graded) return null;
  // The price of a call knows one right answer.
  if (!actions) return label === 'correct' ? 'matched-top' : 'off-tree-far';
  const { best: top } = bestPlayOf(actions);
  const isSame = ({ actionId }: { actionId: string }) => actionKindOf(actionId) === actionKindOf(playedActionId);
  if (label !== 'correct') {
    return isSame(top!) || actions.some(action => action.frequency >= MIX_FROM && isSame(action))
      ? 'off-tree-near'
      : 'off-tree-far';
  }
  // A size that the solve lacks is graded by the nearest ones, and may still be far off.
  const isSized = playedBb !== null && top!.amountBb !== null && isSizedAggression(top!.actionId);
  const isOtherSize = isSized && Math.abs(playedBb / top!.amountBb! - 1) > SIZE_OFF_FROM;
  return isSame(top!) && !isOtherSize ? 'matched-top' : 'matched-mix';
}
