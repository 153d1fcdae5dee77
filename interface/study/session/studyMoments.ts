/*
 * Turns the hands of a study into the moments of a session, each with a title, a severity and the
 * hero's result. The rows of the study are first put in a map by hand; then the row, the analysis
 * and the steps of each hand decide whether it is told and how. Nothing is kept between calls, so
 * the result depends only on what is passed in.
 */
import {
  describeHandStudyStatus,
  type getLiveStudyRow,
  type LiveStudyRow,
  type ReplayHand,
  type SessionMilestone,
  studyHandId,
} from '../../replay';
import { type StudyProgress, studyStage } from '../../studyRuns/studyProgress';
import { costliestMistake, costliestMistakeTitle, milestoneSeverity } from './costliestMistake';
import { handDetailsText, handHeroCombo, heroResultText } from './heroOfHand';

type SessionStudy = Parameters<typeof getLiveStudyRow>[0];

/** What a study has to tell of each hand so far, in the order of the hands. */
export function buildStudyMoments(
  hands: readonly ReplayHand[],
  study: SessionStudy,
  steps: Readonly<Record<string, StudyProgress>>,
): SessionMilestone[] {
  const rows = liveRowsOf(study);
  const moments: SessionMilestone[] = [];
  for (const [handIndex, hand] of hands.entries()) {
    const handId = studyHandId(hand);
    const row = (handId && rows.get(handId)) || null;
    // Such a hand has nothing to tell yet. It still takes up its index, so `handIndex` stays the
    // place in `hands`.
    if (!row && !hand.analysis) continue;
    const moment = momentOf(hand, row, handId === null ? undefined : steps[handId]);
    if (moment) moments.push({ handId, handIndex, ...moment });
  }
  return moments;
}

/** By hand, because a night has thousands of them. What was heard of a hand is ahead of what was asked for. */
function liveRowsOf({ started, status }: SessionStudy): Map<string, LiveStudyRow> {
  // Before a study is started its status is ignored, and only hands that have an analysis can give
  // a moment.
  if (!started) return new Map();
  const asked = (status?.hands ?? []).map(row => [String(row.handId), row] as const);
  // The later entry for a key wins in a Map, so the live rows have to come last.
  return new Map([...asked, ...Object.entries(status?.live ?? {})]);
}

function momentOf(hand: ReplayHand, row: LiveStudyRow | null, progress: StudyProgress | undefined) {
  const { solve, coached } = describeHandStudyStatus(hand, row);
  // An 'unsupported' hand goes on from here, because it still gets notes from the coach.
  if (!solve || solve === 'ineligible' || solve === 'failed') return null;
  const { studySummary, scoredDecisionCount, mistakes, headline } = hand.analysis ?? {};
  const isRefused = solve === 'unsupported';
  // Only a count of exactly 0 means that nothing could be graded. A missing count passes as
  // graded.
  const isGraded = studySummary && scoredDecisionCount !== 0;
  const worst = isGraded ? costliestMistake(mistakes) : null;

  // Each line below may replace the title before it, so their order is their rank: the running
  // step, the grade, the refusal, and above all the coach's headline.
  let title = studyStageTitle(progress) ?? (solve === 'ready' ? 'Scoring this spot' : 'Solving this spot');
  if (studySummary) title = isGraded ? costliestMistakeTitle(worst) : 'No decision could be graded';
  if (isRefused) title = "Writing the coach's notes";
  if (coached && headline) title = headline;
  return {
    title,
    details: handDetailsText(hand, handHeroCombo(hand)),
    value: heroResultText(hand),
    type: isGraded && !worst ? 'value' : 'event',
    severity: milestoneSeverity(worst?.severity),
    source: 'study',
    ...(isRefused && { noSolver: true }),
  };
}

/** What the service is doing with a hand. */
export function studyStageTitle(progress: StudyProgress | null | undefined): string | null {
  if (!progress) return null;
  if (!progress.spot) return 'Reading the hand';
  // Asked only once the spot is known. When no street is being solved, a `library` answer tells
  // scoring from the search that comes before it.
  const stage = studyStage(progress);
  if (stage?.key === 'solving') return `Solving the ${stage.street}`;
  return progress.library ? 'Scoring this spot' : 'Looking for a matching flop';
}
