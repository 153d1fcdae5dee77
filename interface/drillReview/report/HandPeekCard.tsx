/*
 * Shows one hand of the session in brief: its number, score, cards, headline and EV change. Score
 * and EV change are formatted from the journey entry, and what the entry lacks is left out or
 * shown as a dash. The button hands the same entry back to the parent.
 */
import { ArrowRight } from 'lucide-react';
import { handScoreBar } from '../../drillPlay/grading/handScore';
import { PlayingCard } from '../../table';
import { finiteOr, type JourneyEntry } from '../journey';
import { formatEvDelta } from './gradingTexts';

type HandPeekCardProps = {
  /**
   * Also the value given to `onReview`, so the parent needs no lookup.
   */
  entry: JourneyEntry;
  /** Among all graded hands. */
  index: number;
  /**
   * Without it, or for an entry that has no `handId`, the button is not drawn.
   */
  onReview?: (entry: JourneyEntry) => void;
};

/** What a bar of the session stands for, on a white card. */
export function HandPeekCard({ entry, index, onReview }: HandPeekCardProps) {
  // The default covers an entry without cards, so the length check further down can't fail on
  // undefined.
  const { handId, handScore, heroCards = [], headline } = entry;
  const { label, color } = handScoreBar(handScore);
  // Null marks a missing or non-finite score and is drawn as a dash. A score of 0 is a real one
  // and shows as 0; 71.6 shows as 72.
  const score = finiteOr(handScore, null);
  // Null when the result is unknown; the dot before it then goes too, leaving the label alone.
  const ev = formatEvDelta(entry);
  return (
    <div className="w-[248px] rounded-xl bg-white p-3 text-[#15140f] shadow-raised">
      <p className="flex items-center justify-between font-semibold text-[12px] leading-4">
        <span className="text-[11px] text-black/60 tracking-[0.08em]">HAND {index + 1}</span>
        <span className="flex items-center gap-1.5">
          {/* A light colour is lost on white without an edge. */}
          <span className="size-2 rounded-full ring-1 ring-black/25" style={{ background: color }} />
          {score === null ? '—' : Math.round(score)}
        </span>
      </p>
      {heroCards.length > 0 && (
        <div className="mt-2 flex gap-1">
          {heroCards.map(card => (
            <PlayingCard key={card} card={card} size="sm" variant="review" />
          ))}
        </div>
      )}
      {headline && <p className="mt-2 line-clamp-3 font-medium text-[13px] leading-[18px]">{headline}</p>}
      <p className="mt-1 flex items-center gap-1.5 text-[12px] text-black/65 leading-[18px]">
        {label}
        {ev && (
          <>
            <span className="size-[3px] rounded-full bg-current" aria-hidden />
            {ev}
          </>
        )}
      </p>
      {onReview && handId && (
        <button
          type="button"
          tabIndex={-1} // the bar itself does the same
          onClick={() => onReview(entry)}
          className="type-small mt-3 flex h-8 w-full items-center justify-center gap-1.5 rounded-lg bg-[#15140f] font-medium text-white transition hover:bg-black/75"
        >
          Review this hand
          <ArrowRight size={14} strokeWidth={1.75} aria-hidden />
        </button>
      )}
    </div>
  );
}
