import { resultVerbOf } from '../../../drills/drillWords';
import { mistakeSummaryText } from '../../../study/mistakeSummary';
import { type DrillDecision, decisionGradeFor, type GradePill } from '../../drillPlay/grading/decisionGrade';
import { countStudyErrors, handGradingText } from '../../drillPlay/grading/decisionTexts';
import type { StudyReveal } from '../../drillPlay/grading/studyReveal';
import { SCORE_BANDS, scoreBandOf } from '../../kit/handScore';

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

type Verdict = { label: string; look: string; score?: number; isWaiting?: boolean };
const PENDING: Verdict = { label: 'Pending', look: 'text-text-2' };

function studyVerdict(study: StudyReveal | null): Verdict {
  if (study?.outcome === 'study') return scoreVerdict(study.handScore);
  if (study?.outcome === 'failed') return { label: 'Not graded', look: PENDING.look };
  return { label: handGradingText(study) ?? 'Grading', look: PENDING.look, isWaiting: true };
}

function verdictOf({ decisions, handScore }: HandReveal): Verdict {
  if (decisions.length === 0 || decisions.every(({ _fromRealtime }) => _fromRealtime)) return scoreVerdict(handScore);
  if (decisions.every(({ _skeleton }) => _skeleton)) return PENDING;
  return worstOf(decisions.map(decisionGradeFor).filter((pill): pill is GradePill => pill !== null));
}

const scoreVerdict = (score: number | null): Verdict => (score === null ? PENDING : { ...scoreBandOf(score), score });

/** The worst grade of a hand speaks for it. */
function worstOf(pills: readonly GradePill[]): Verdict {
  if (pills.length === 0) return PENDING;
  if (pills.some(({ tone }) => tone === 'red')) return SCORE_BANDS.leak;
  return pills.some(({ tone }) => tone === 'yellow') ? SCORE_BANDS.marginal : SCORE_BANDS.great;
}

/** What was read from the service, where the news of this visit say less. */
export function effectiveReveal(told: StudyReveal | null, read: StudyReveal | null): StudyReveal | null {
  if (told?.outcome || !read) return told;
  const { headline, tlDr, narration } = told ?? {};
  return {
    ...read,
    headline: headline ?? read.headline,
    tlDr: tlDr ?? read.tlDr,
    narration: narration && narration !== 'pending' ? narration : read.narration,
  };
}
