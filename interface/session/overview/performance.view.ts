/*
 * Turns what is known about the play in a session into the score, label, texts and lists that the
 * overview shows. It first decides whether the analysis is whole, partial or absent, and only then
 * lets the review through to `judgedReview`. The verdict and the summary are worked out by two
 * inner functions that share these intermediate values. The result is plain data, computed without
 * state or side effects.
 */
import type { SessionReview, StudyCounts } from '../../../bridge/service';
import { countOf } from '../../../words/forms';
import { judgedReview } from '../../sessions/sessionReview';
import type { SessionHand } from '../sessionHand';
import { NOTHING_PLAYED } from '../study/useAnalyzeSession';
import { sessionScoreLabel } from './sessionScoreLabel';

/** In big blinds. Smaller pots are seldom analysed. */
const SMALL_POT_BB = 5;

type Known = {
  handCount: number;
  /** The player was dealt no hand, so there is nothing to judge. */
  isOnlyWatched: boolean;
  hands: readonly SessionHand[];
  isAnalyzed: boolean;
  review: Partial<SessionReview> | null;
  /** Of the study, once there has been one. */
  counts: StudyCounts | null;
};

/** How well the session was played, as far as that is known. */
export function performanceView({ handCount, isOnlyWatched, hands, isAnalyzed, review, counts }: Known) {
  const analyzed = hands.filter(hand => hand.analysis_status === 'complete').length;
  const played = hands.filter(hand => hand.is_vpip === 1);
  // The pot must be above 5, and an unknown pot counts as 0. If no played hand passes, all played
  // hands are eligible: pots of 8, 6 and 3 give 2, while pots of 3 and 2 also give 2, through the
  // fallback.
  const eligible = played.filter(hand => (hand.total_pot_bb ?? 0) > SMALL_POT_BB).length || played.length;
  // 1 analysed of 2 eligible is partial. `analyzed` counts complete hands of any size, so it can
  // exceed `eligible`, and then this is false.
  const isPartial = !isAnalyzed && analyzed > 0 && analyzed < eligible;
  const isKnown = isAnalyzed || isPartial;
  // A review of a session that counts as neither analysed nor partial is replaced by an empty one,
  // so its score and summary do not show.
  const { score, basis: graded, tooFew, summary, strengths, improvements } = judgedReview((isKnown && review) || {});
  const basis = isPartial ? `Based on ${analyzed} of ${countOf(eligible, 'hand')}` : null;
  return {
    isLocked: !isKnown && !isOnlyWatched,
    score,
    ...verdictOf(),
    basis,
    partial: isPartial && {
      analyzed,
      eligible,
      note: `Stats reflect all ${countOf(handCount, 'hand')}. AI insights cover the ${analyzed} analyzed.`,
    },
    summary: summaryOf(),
    strengths: isAnalyzed ? strengths.map(splitTopic) : [],
    improvements: isAnalyzed ? improvements.map(splitTopic) : [],
  };

  function verdictOf() {
    // Too few decisions come first and take the label away, even from a high score.
    if (tooFew || isOnlyWatched) return { label: null, description: tooFew ?? 'Only watched', tone: 'faint' as const };
    const { label, description, tone } = sessionScoreLabel(score, { isAnalyzed: isKnown });
    // When only a minority of the hands was graded, their count stands in place of the label, but
    // the score stays.
    if (graded?.isMinority) {
      return {
        label: graded.text,
        description: basis ?? 'Too few for a verdict on the session',
        tone: 'muted' as const,
      };
    }
    return { label, description: basis ?? [description, graded?.text].filter(Boolean).join(' · '), tone };
  }

  function summaryOf(): string {
    if (summary) return summary;
    // Counts that are missing say nothing yet, whereas a total of 0 in an analysed session means
    // that there was no hand to grade.
    if (isOnlyWatched || (isAnalyzed && counts && !counts.total)) return NOTHING_PLAYED;
    if (counts?.total) {
      const graded = `${counts.ready} of ${counts.total} eligible hands graded against the solver`;
      const outside = counts.unsupported > 0 ? `, ${counts.unsupported} outside the library` : '';
      return `${graded}${outside}. Open a hand for its read.`;
    }
    return isPartial
      ? 'Stats are complete across all hands. AI insights are based on the analyzed hands only.'
      : 'Complete the analysis to receive personalized insights about your session performance.';
  }
}

/** "River calls: you call too wide" has a topic and the rest of the sentence. */
function splitTopic(text: string) {
  // Only the first colon splits: "Rivers: you bet: often" gives "Rivers" and "you bet: often".
  // Without a colon the whole text is the topic and the rest is empty.
  const [topic = '', ...rest] = text.split(':');
  return { topic: topic.trim(), text: rest.join(':').trim() };
}
