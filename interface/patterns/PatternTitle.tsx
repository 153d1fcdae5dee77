/*
 * Sets out the title of a pattern with its icon, its practice tag and a line on where it happens.
 * The icon comes from the pattern's behavior, the line from describePatternContext, and children
 * are placed below both in the same column.
 */
import type { ReactNode } from 'react';
import type { PatternEntry } from './leakPattern';
import { MistakeKindIcon } from './MistakeKindIcon';
import { mistakeKindOf } from './mistakeKinds';
import { PatternPill, PracticeTag } from './PatternPieces';
import { describePatternContext } from './patternContext';

type PatternTitleProps = PatternEntry & { hasIcon?: boolean; children?: ReactNode };

/** What a pattern is about and where it happens: the first cell of its row. */
export function PatternTitle({ pattern, isPractice, hasIcon = true, children }: PatternTitleProps) {
  // Each part may be empty on its own. The line is drawn only if at least one has text, as an
  // empty one would still take up the spacing below the title.
  const { streetBadge, potTypeBadge, potTypeTone, line } = describePatternContext(pattern);
  return (
    <span className="flex min-w-0 items-center gap-4">
      {hasIcon && <MistakeKindIcon kind={mistakeKindOf(pattern.behavior).key} size={44} className="shrink-0" />}
      <span className="min-w-0 space-y-1">
        <span className="flex items-center gap-2">
          <span className="line-clamp-2 font-medium" title={pattern.title ?? undefined}>
            {pattern.title}
          </span>
          {isPractice && <PracticeTag />}
        </span>
        {(streetBadge || potTypeBadge || line) && (
          <span className="type-small flex flex-wrap items-center gap-1.5 text-text-2">
            {streetBadge && <PatternPill tone="street" text={streetBadge} />}
            {potTypeBadge && <PatternPill tone={potTypeTone} text={potTypeBadge} />}
            {line}
          </span>
        )}
        {children}
      </span>
    </span>
  );
}
