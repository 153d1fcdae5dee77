import type { CSSProperties } from 'react';
import { classes } from '../look/classes';
import { lineStepsOf } from './lineSteps';
import { faded } from './palette';

type LineBarsProps = { line: string; color: string; height?: number; hasTokens?: boolean };

/** A line as bars, as high as each step is aggressive. The last one is what the line is about, and a raise has a tip. */
export function LineBars({ line, color, height = 30, hasTokens = false }: LineBarsProps) {
  const steps = lineStepsOf(line);
  return (
    <span
      role="img"
      aria-label={steps.map(({ verb }) => verb).join(', ')}
      className="inline-flex items-end"
      style={{ gap: hasTokens ? 9 : 4 }}
    >
      {steps.map(({ token, intensity, isReversal }, place) => {
        const isLast = place === steps.length - 1;
        const bar = {
          '--bar': isLast ? color : faded('var(--read-text)', 32 + 40 * intensity),
          '--height': `${6 + intensity * height}px`,
          color: isLast ? color : 'var(--read-soft)',
        } as CSSProperties;
        return (
          // A long list has hundreds of them, so each is one element.
          <span
            // biome-ignore lint/suspicious/noArrayIndexKey: a line may have the same step twice, and never changes
            key={place}
            className={classes(
              'flex w-[9px] flex-col items-center gap-1 font-mono text-[11px] leading-3',
              'before:h-(--height) before:w-full before:shrink-0 before:bg-(--bar)',
              isReversal ? 'before:[clip-path:polygon(50%_0,100%_6px,100%_100%,0_100%,0_6px)]' : 'before:rounded-[2px]',
              isLast && 'font-bold',
            )}
            style={bar}
          >
            {hasTokens && token}
          </span>
        );
      })}
    </span>
  );
}
