import type { SessionRow } from '../../bridge/rows';
import type { SessionReview } from '../../bridge/service';
import { countOf } from '../../words/forms';

type Analyzed = Pick<SessionRow, 'hand_count' | 'analysis_complete'> & { uploaded_hand_count?: number | null };

/** Hands were played after the session was sent to the service. */
export const hasGrown = ({ hand_count, uploaded_hand_count }: Analyzed) =>
  Boolean(uploaded_hand_count) && hand_count > uploaded_hand_count!;

/** Of a session or sitting that has grown since, the new hands still wait. */
export const isAnalyzed = (row: Analyzed) => row.analysis_complete === 1 && !hasGrown(row);

/** Whether there is something to send to the service. */
export const canBeAnalyzed = (row: Analyzed & Pick<SessionRow, 'analysis_summary'>) =>
  row.hand_count > 0 && (hasGrown(row) || (row.analysis_complete !== 1 && readReview(row) === null));

type Review = Pick<SessionReview, 'summary' | 'strengths' | 'improvements'> & {
  score: number | null;
  basis: ScoreBasis | null;
};

/** A few hands say little about the night. */
type ScoreBasis = { text: string; isMinority: boolean };

/** On how many hands a score rests. Older reviews don't say. */
export function scoreBasis({ gradedHands, studiedHands }: Partial<SessionReview>): ScoreBasis | null {
  if (!gradedHands || !studiedHands) return null;
  return {
    text: `${gradedHands} of ${countOf(studiedHands, 'hand')} graded`,
    isMinority: gradedHands * 2 < studiedHands,
  };
}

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
    const stored: Partial<SessionReview> = JSON.parse(text || '{}');
    const { sessionScore, summary, strengths, improvements } = stored;
    const score = sessionScore == null ? Number.NaN : Number(sessionScore);
    const review = {
      score: Number.isFinite(score) ? score : null,
      basis: scoreBasis(stored),
      summary: summary || '',
      strengths: strengths ?? [],
      improvements: improvements ?? [],
    };
    const isEmpty = review.score === null && !review.summary && !review.strengths.length && !review.improvements.length;
    return isEmpty ? null : review;
  } catch {
    return null; // damaged
  }
}
