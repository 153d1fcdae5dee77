/*
 * Draws one hand of the list as a single button with cards, title, chips, progress and grade. What
 * it shows comes ready-made in `row`; selection, tab stop and clicks are left to the list around
 * it.
 */
import { classes } from '../../look';
import { ToneBadge } from '../../pieces/ToneBadge';
import { PlayingCard } from '../../table';
import { AnalysisProgressSummary } from './AnalysisProgressSummary';
import type { HandRowView } from './analyzedHandRow.view';
import { HandGradeRing } from './HandGradeRing';

type AnalyzedHandRowProps = {
  row: HandRowView;
  isSelected: boolean;
  /**
   * Rows without it get a tabIndex of -1: Tab passes them by, but focus() still reaches them,
   * which the arrow keys of the list depend on.
   */
  isTabStop: boolean;
  onClick: () => void;
  /**
   * The list remembers by this which row was reached last. The row of the live hand goes without.
   */
  onFocus?: () => void;
};

/**
 * The `data-analyzed-hand` attribute is a contract with AnalyzedHandsList, which finds rows by it
 * for focus and scrolling and reads it to learn where a key was pressed.
 */
export const AnalyzedHandRow = ({ row, isSelected, isTabStop, onClick, onFocus }: AnalyzedHandRowProps) => (
  <button
    type="button"
    data-analyzed-hand={row.handId}
    aria-current={isSelected || undefined}
    tabIndex={isTabStop ? 0 : -1}
    onClick={onClick}
    onFocus={onFocus}
    className={classes(
      'type-small flex w-full items-start gap-3 rounded-xl p-3 text-left transition',
      isSelected ? 'bg-white/8' : 'hover:bg-card-hover',
    )}
  >
    <HoleCardsCell cards={row.cards} />
    <span className="min-w-0 flex-1 space-y-1.5">
      <span className="line-clamp-2 font-medium" title={row.title}>
        {row.title}
      </span>
      <span className="flex flex-wrap items-center gap-1.5">
        {row.chips.map(chip => (
          <ToneBadge key={chip} size="sm">
            {chip}
          </ToneBadge>
        ))}
        {row.stack && <span className="text-[12px] text-text-2">{row.stack}</span>}
      </span>
      <AnalysisProgressSummary {...row} />
    </span>
    <span className="flex w-10 shrink-0 flex-col items-center gap-1">
      <HandGradeRing {...row} />
      <span className="whitespace-nowrap text-[11px] text-text-2 leading-4">{row.when}</span>
    </span>
  </button>
);

/**
 * Needs both cards. If either is missing, two empty outlines keep the column's place, hidden from
 * screen readers.
 */
export function HoleCardsCell({ cards, size = 'md' }: Pick<HandRowView, 'cards'> & { size?: 'sm' | 'md' }) {
  const { card1, card2 } = cards;
  if (!card1 || !card2) {
    return (
      <span className="flex shrink-0 gap-0.5" aria-hidden>
        <span className="h-11 w-8 rounded-lg border border-line-strong" />
        <span className="h-11 w-8 rounded-lg border border-line-strong" />
      </span>
    );
  }
  return (
    <span className="flex shrink-0 gap-0.5">
      <PlayingCard card={card1} size={size} variant="review" />
      <PlayingCard card={card2} size={size} variant="review" />
    </span>
  );
}
