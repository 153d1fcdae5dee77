/*
 * Draws the small card for one graded hand of the decision quality chart, with its cards, score,
 * grade, result and mistakes. It keeps no state: the chart chooses the point and passes its own
 * review handler on as onReview. Missing cards are replaced by a short text, and a missing result
 * or mistake text is left out.
 */
import { shownSign } from '../../../figures/rounding';
import type { DecisionPoint } from '../../../insights/sessions/night/decisionQuality';
import { formatSignedNumber } from '../../kit/figures';
import { ARCHIVE_PALETTE } from '../../pieces/InsightCard';
import { DECISION_GRADES, mistakesText } from './decisionQuality.view';
import { HeroCards } from './HeroCards';

/**
 * Without onReview the card has no button.
 */
type DecisionPointCardProps = { point: DecisionPoint; onReview?: (handId: number) => void };

/** What one bar of the decision quality stands for. */
export function DecisionPointCard({ point, onReview }: DecisionPointCardProps) {
  // A resultBb of null hides the figure, whereas 0 is shown, in the color of a win. The sign for
  // the color and the text both get the precision 1. The two have to change together, or a figure
  // shown as zero could get the color of a loss.
  const { handId, score, grade, resultBb, heroCards } = point;
  const { color, word } = DECISION_GRADES[grade];
  const mistakes = mistakesText(point);
  return (
    <div className="w-[212px] rounded-xl border border-line-strong bg-raised-2 p-3 shadow-raised">
      <div className="flex items-center justify-between">
        {heroCards.length > 0 ? (
          <HeroCards cards={heroCards} size="sm" />
        ) : (
          <span className="type-small text-text-2">cards n/a</span>
        )}
        <span className="font-semibold text-[22px] leading-7" style={{ color }}>
          {score}
        </span>
      </div>
      <div className="mt-2 flex items-baseline justify-between">
        <span className="type-caption" style={{ color }}>
          {word}
        </span>
        {resultBb !== null && (
          <span
            className="type-small font-medium"
            style={{ color: shownSign(resultBb, 1) >= 0 ? ARCHIVE_PALETTE.win : ARCHIVE_PALETTE.rose }}
          >
            {formatSignedNumber(resultBb, 1)} BB
          </span>
        )}
      </div>
      {mistakes && <p className="text-[12px] text-caution leading-[18px]">{mistakes}</p>}
      {onReview && (
        <button
          type="button"
          tabIndex={-1} // Enter on the chart does the same
          onClick={() => onReview(handId)}
          className="type-small mt-2 h-8 w-full rounded-control border border-line font-medium text-text-2 transition hover:text-accent"
        >
          Review this hand
        </button>
      )}
    </div>
  );
}
