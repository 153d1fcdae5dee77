/*
 * Heads the review with the pattern's title, the place of the example, what was played against
 * what was better, and the actions for it. It holds no state: the example, its index and the mark
 * are handed in, and the drill button works out for itself whether it can be shown. The comparison
 * and the severity draw nothing when their values are missing, so the line below the title closes
 * up around them.
 */
import { ArrowRight, X } from 'lucide-react';
import { capitalized } from '../../words/forms';
import {
  ACTION_TONE_CLASSES,
  actionNounOf,
  actionPastTenseOf,
  actionToneOf,
  type LeakPatternExample,
  MarkReviewedToggle,
  MistakeKindIcon,
  mistakeKindOf,
  type PatternEntry,
  PracticeTag,
  ScoreRing,
} from '../patterns';
import { IconButton } from '../pieces/IconButton';
import { DrillLikeThis } from './DrillLikeThis';
import type { ReviewedMark } from './reviewedHands';

type PatternReviewHeaderProps = PatternEntry & {
  example: LeakPatternExample;
  /**
   * Counted from 0 and shown plus one, so index 0 of 8 reads "Example 1 of 8".
   */
  index: number;
  /**
   * At 0 the count is left out, which avoids "Example 1 of 0" for a pattern without examples.
   */
  total: number;
  /** Absent where there is nothing to mark. */
  reviewed: ReviewedMark | null;
  onClose: () => void;
};

/** Which pattern is looked at, and what was wrong in the hand below. */
export const PatternReviewHeader = (props: PatternReviewHeaderProps) => {
  const { pattern, isPractice, example, index, total, reviewed, onClose } = props;
  return (
    <header className="flex shrink-0 items-center gap-4 border-line border-b py-3 pr-3 pl-5">
      <MistakeKindIcon kind={mistakeKindOf(pattern.behavior).key} size={40} className="shrink-0 max-md:hidden" />
      <div className="min-w-0 flex-1">
        <div className="flex items-center gap-3">
          <h2 className="truncate font-semibold text-[17px] leading-6" title={pattern.title ?? undefined}>
            {pattern.title}
          </h2>
          {isPractice && <PracticeTag />}
        </div>
        <div className="flex flex-wrap items-center gap-x-4">
          {total > 0 && (
            <span className="type-small text-text-2">
              Example {index + 1} of {total}
            </span>
          )}
          <PatternActionCompare example={example} />
          <PatternSeverityBadge severity={example.severity} />
        </div>
      </div>
      <DrillLikeThis pattern={pattern} example={example} />
      {reviewed && (
        <MarkReviewedToggle reviewed={reviewed.isReviewed} onToggle={reviewed.toggle} busy={reviewed.isBusy} />
      )}
      <IconButton icon={X} label="Close review" onClick={onClose} className="self-start" />
    </header>
  );
};

/** "You folded → Call" */
export function PatternActionCompare({ example: { actual, solverAction } }: { example: LeakPatternExample }) {
  // The words come from two forms of the action, past tense for the player and noun for the
  // solver, while the colors are taken from the raw actions. Each side may be missing on its own:
  // the arrow needs both, and one alone is shown without it.
  const [played, better] = [actionPastTenseOf(actual), actionNounOf(solverAction)];
  if (!played && !better) return null;
  return (
    <p className="flex items-center gap-2 font-medium">
      {played && <span className={ACTION_TONE_CLASSES[actionToneOf(actual)]}>You {played}</span>}
      {played && better && <ArrowRight size={16} strokeWidth={1.75} className="text-text-2" aria-label="better:" />}
      {better && <span className={ACTION_TONE_CLASSES[actionToneOf(solverAction)]}>{capitalized(better)}</span>}
    </p>
  );
}

/**
 * Severity is unknown because the badge checks the value itself, so callers can pass on what an
 * example carries without testing it first.
 */
type PatternSeverityBadgeProps = { severity: unknown; label?: string };

/**
 * The label can be shortened where space is tight, as the example cards do with "Sev".
 */
export function PatternSeverityBadge({ severity, label = 'Severity' }: PatternSeverityBadgeProps) {
  // Turns away text such as "40" as well as NaN and infinite numbers, so that no label stands
  // without its ring. A severity of 0 is a number and is drawn.
  if (typeof severity !== 'number' || !Number.isFinite(severity)) return null;
  return (
    <span className="flex items-center gap-2">
      <span className="type-caption text-text-2">{label}</span>
      <ScoreRing value={severity} size={28} className="text-accent" />
    </span>
  );
}
