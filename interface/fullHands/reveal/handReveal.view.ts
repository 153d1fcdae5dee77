/*
 * Turns what is known of a finished hand into the words shown above its reveal: verdict, mistake
 * counts, result and headline. Hands with a study take their verdict from its outcome, the others
 * from their decisions or hand score. Before that, news and stored reading can be joined into one
 * study. All of it is computed from the arguments, without state.
 */
import { gradeSummaryOfTones, gradeWordOfScore, resultVerbOf, type WordTone } from '../../../drills/drillWords';
import { mistakeSummaryText } from '../../../study/mistakeSummary';
import { type DrillDecision, decisionGradeFor, type GradePill } from '../../drillPlay/grading/decisionGrade';
import { countStudyErrors, handGradingText } from '../../drillPlay/grading/decisionTexts';
import type { StudyReveal } from '../../drillPlay/grading/studyReveal';

/** What is known of a finished hand so far. */
export type HandReveal = {
  /** Graded street by street. Null in a session without it, and for a hand that was analysed in another way. */
  isStudy: boolean;
  study: StudyReveal | null;
  decisions: readonly DrillDecision[];
  headline: string | null;
  handScore: number | null;
  evDeltaBB: number | null;
  /** The analysis of the hand is awaited, or being read. */
  isAwaited: boolean;
};

export function handRevealView(reveal: HandReveal) {
  const { isStudy, study, headline, evDeltaBB, isAwaited } = reveal;
  const isGraded = isStudy && study?.outcome === 'study';
  const shownHeadline = (isStudy && study?.headline) || headline;
  // A study hand stops waiting for its headline when grading failed or the narration has left
  // pending; a missing narration counts as pending. Other hands wait as long as the analysis does.
  const isNarrated = isStudy
    ? study?.outcome === 'failed' || (study?.narration ?? 'pending') !== 'pending'
    : !isAwaited;
  return {
    verdict: isStudy ? studyVerdict(study) : verdictOf(reveal),
    counts: isGraded ? mistakeSummaryText(countStudyErrors(study)) : null,
    result: resultVerbOf(evDeltaBB) ?? { verb: isAwaited ? 'Analysing…' : '—' },
    isWon: (evDeltaBB ?? 0) > 0,
    headline: shownHeadline || null,
    isHeadlineAwaited: !shownHeadline && !isNarrated,
  };
}

type Verdict = { label: string; tone: WordTone; score?: number; isWaiting?: boolean };

function studyVerdict(study: StudyReveal | null): Verdict {
  if (study?.outcome === 'study') {
    // The score key is left out when there is no score, so the verdict never carries a null.
    return { ...gradeWordOfScore(study.handScore), ...(study.handScore !== null && { score: study.handScore }) };
  }
  if (study?.outcome === 'failed') return { label: 'Not graded', tone: 'dim' };
  return { label: handGradingText(study) ?? 'Grading', tone: 'dim', isWaiting: true };
}

function verdictOf({ decisions, handScore }: HandReveal): Verdict {
  // Decisions told only in real time do not decide the verdict; the score of the hand does.
  if (decisions.length === 0 || decisions.every(({ _fromRealtime }) => _fromRealtime))
    return gradeWordOfScore(handScore);
  if (decisions.every(({ _skeleton }) => _skeleton)) return { label: 'Pending', tone: 'dim' };
  return gradeSummaryOfTones(decisions.map(decisionGradeFor).filter((pill): pill is GradePill => pill !== null));
}

/** What was read from the service, where the news of this visit say less. */
export function effectiveReveal(told: StudyReveal | null, read: StudyReveal | null): StudyReveal | null {
  // News that already have an outcome win as a whole. Otherwise the stored study is the base, and
  // only a headline, summary or settled narration from the news goes over it, so a pending
  // narration cannot hide a stored one.
  if (told?.outcome || !read) return told;
  const { headline, tlDr, narration } = told ?? {};
  return {
    ...read,
    headline: headline ?? read.headline,
    tlDr: tlDr ?? read.tlDr,
    narration: narration && narration !== 'pending' ? narration : read.narration,
  };
}
