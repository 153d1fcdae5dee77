/*
 * Sums up how far a study has come from three sources: the counts of the service, the steps heard
 * of each hand, and the analyses in the hands themselves. A hand can be known as graded from its
 * steps and from its analysis, so the ids are joined in a set. What is read from the hands is
 * remembered for each array, so a changed hand has to come in a new array; changing one in place
 * would leave the old grades standing.
 */
import type { StudyCounts } from '../../../bridge/service';
import type { LiveStudyRow, ReplayHand } from '../../replay';
import type { StudyProgress } from '../../studyRuns/studyProgress';
import { actionIdWord, costliestMistake, lossOf, streetWordOf } from './costliestMistake';
import { formatHeroCombo, handHeroCombo } from './heroOfHand';

export type StudyTally = {
  total: number;
  graded: number;
  writing: number;
  queued: number;
  fromLibrary: number;
  newSolves: number;
  notesOnly: number;
  failed: number;
  costliest: CostliestHand | null;
};
type CostliestHand = { handId: string | undefined; label: string; combo: string | null; evLossBb: number };
type Steps = Readonly<Record<string, StudyProgress>>;

/** How far the study of a session is, in hands. */
export function studyTally(
  { total, unsupported, failed }: StudyCounts,
  steps: Steps,
  hands: readonly ReplayHand[],
  rows: Readonly<Record<string, LiveStudyRow>>,
): StudyTally {
  const { gradedIds, costliest } = gradesOf(hands);
  const graded = new Set(gradedIds);
  for (const [handId, { scoredAt }] of Object.entries(steps)) if (scoredAt !== undefined) graded.add(handId);
  // A hand without a library result adds nothing here. Each result other than 'new' counts as
  // taken from the library.
  const matches = Object.values(steps).flatMap(({ library }) => library?.result ?? []);
  const newSolves = matches.filter(result => result === 'new').length;
  // The sources may be out of step with each other, so `queued` is held at 0 or more: 5 in total
  // with 4 graded, 1 unsupported and 1 failed gives 0, not −1.
  return {
    total,
    graded: graded.size,
    writing: Object.values(rows).filter(({ narration }) => narration === 'running').length,
    queued: Math.max(0, total - graded.size - unsupported - failed),
    fromLibrary: matches.length - newSolves,
    newSolves,
    notesOnly: unsupported,
    failed,
    costliest,
  };
}

type Grades = { gradedIds: (string | undefined)[]; costliest: CostliestHand | null };
/**
 * The keys are held weakly, so the grades can go when their array does.
 */
const known = new WeakMap<readonly ReplayHand[], Grades>();

/** Most events of a study leave the hands as they are. */
function gradesOf(hands: readonly ReplayHand[]): Grades {
  const grades = known.get(hands) ?? {
    gradedIds: hands.filter(isGradedAnalysis).map(({ _id }) => _id),
    costliest: costliestSoFar(hands),
  };
  known.set(hands, grades);
  return grades;
}

export function isGradedAnalysis({ analysis }: ReplayHand): boolean {
  // A refused or failed hand is not graded, whatever else its analysis holds.
  if (!analysis || analysis.studyUnsupported || analysis.studyFailed) return false;
  // Without a summary, a score of the named pipeline is enough. `!= null` lets a score of 0 count.
  return Boolean(analysis.studySummary) || (analysis.pipeline === 'study-v3' && analysis.handScore != null);
}

/** The hand whose worst decision cost more than any before it. */
export function costliestSoFar(hands: readonly ReplayHand[]): CostliestHand | null {
  let worst: { hand: ReplayHand; mistake: NonNullable<ReturnType<typeof costliestMistake>> } | null = null;
  for (const hand of hands) {
    const mistake = hand.analysis?.studySummary ? costliestMistake(hand.analysis.mistakes) : null;
    // Has to be strictly more, starting from 0: a loss of nothing never counts, and on a tie the
    // earlier hand stays. Losses of 1, 1.25 and 1.25 give the second hand.
    if (mistake && lossOf(mistake) > (worst ? lossOf(worst.mistake) : 0)) worst = { hand, mistake };
  }
  if (!worst) return null;
  const { hand, mistake } = worst;
  return {
    handId: hand._id,
    label: `${streetWordOf(mistake) ?? 'A'} ${actionIdWord(mistake.playedActionId) || 'decision'}`,
    combo: formatHeroCombo(handHeroCombo(hand)),
    evLossBb: lossOf(mistake),
  };
}
