import type { SessionRow } from '../../bridge/rows';
import type { SessionReview } from '../../bridge/service';
import { LEAST_DECISIONS } from '../../insights/findings/chance';
import { gradedText } from '../../insights/sessions/gradedDecisions';
import { countOf } from '../../words/forms';
import { hasPlayed } from './counted';

type Analyzed = Pick<SessionRow, 'hand_count' | 'analysis_complete'> & { uploaded_hand_count?: number | null };

/** Hands were played after the session was sent to the service. */
export const hasGrown = ({ hand_count, uploaded_hand_count }: Analyzed) =>
  Boolean(uploaded_hand_count) && hand_count > uploaded_hand_count!;

/** Of a session or sitting that has grown since, the new hands still wait. */
export const isAnalyzed = (row: Analyzed) => row.analysis_complete === 1 && !hasGrown(row);

/** Whether there is something to send to the service: what the player only watched has no decision of his. */
export const canBeAnalyzed = (row: Analyzed & Pick<SessionRow, 'analysis_summary' | 'watched_count'>) =>
  hasPlayed(row) && (hasGrown(row) || (row.analysis_complete !== 1 && readReview(row) === null));

type Review = Pick<SessionReview, 'summary' | 'strengths' | 'improvements'> & {
  score: number | null;
  basis: ScoreBasis | null;
  /** "2 decisions graded, 0.5bb given up". Stands in place of any judgement where there are too few. */
  tooFew: string | null;
};

/** A few hands say little about the night. */
type ScoreBasis = { text: string; isMinority: boolean };

const reviews = new WeakMap<object, Review | null>(); // sorting by score reads those of all sessions

/** What the service said of the whole session. Null when it said nothing, or nobody can read it. */
export function readReview(row: Pick<SessionRow, 'analysis_summary'>): Review | null {
  const known = reviews.get(row);
  if (known !== undefined) return known;
  const review = parseReview(row.analysis_summary);
  reviews.set(row, review);
  return review;
}

function parseReview(text: string | null): Review | null {
  try {
    const review = judgedReview(JSON.parse(text || '{}'));
    const { score, tooFew, summary, strengths, improvements } = review;
    const isEmpty = score === null && !tooFew && !summary && !strengths.length && !improvements.length;
    return isEmpty ? null : review;
  } catch {
    return null; // damaged
  }
}

/** The one place that says what a review may judge. Every screen that shows a score asks it. */
export function judgedReview(review: Partial<SessionReview>): Review {
  const { sessionScore, summary, strengths, improvements } = review;
  const score = sessionScore == null ? Number.NaN : Number(sessionScore);
  const tooFew = Number.isFinite(score) ? tooFewGraded(review) : null;
  return {
    score: Number.isFinite(score) && !tooFew ? score : null,
    basis: tooFew ? null : scoreBasis(review),
    tooFew,
    summary: summary || '',
    strengths: (!tooFew && strengths) || [],
    improvements: (!tooFew && improvements) || [],
  };
}

/** Some reviews count only hands, and in each of them something was graded. The oldest don't count at all. */
function tooFewGraded({ gradedDecisions, gradedHands, lossBb = 0 }: Partial<SessionReview>): string | null {
  const decisions = gradedDecisions ?? gradedHands ?? LEAST_DECISIONS;
  if (decisions >= LEAST_DECISIONS) return null;
  return gradedDecisions === undefined ? `${countOf(decisions, 'hand')} graded` : gradedText(decisions, lossBb);
}

/** On how many hands a score rests. */
function scoreBasis({ gradedHands, studiedHands }: Partial<SessionReview>): ScoreBasis | null {
  if (!gradedHands || !studiedHands) return null;
  return {
    text: `${gradedHands} of ${countOf(studiedHands, 'hand')} graded`,
    isMinority: gradedHands * 2 < studiedHands,
  };
}
