import { lineStepsOf } from './lineSteps';
import { faded } from './palette';

type LineBarsProps = { line: string; color: string; height?: number; hasTokens?: boolean };

/** A line as bars, as high as each step is aggressive. The last one is what the line is about. */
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
        const barColor = isLast ? color : faded('var(--read-text)', 32 + 40 * intensity);
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: a line may have the same step twice, and never changes
          <span key={place} className="flex w-[9px] flex-col items-center">
            {isReversal && (
              <span
                className="mb-0.5 border-transparent border-x-[4px] border-b-[5px]"
                style={{ borderBottomColor: color }}
              />
            )}
            <span
              className="w-full rounded-[2px]"
              style={{
                height: 6 + intensity * height,
                background: barColor,
                boxShadow: isLast ? `0 0 10px ${faded(color, 45)}` : undefined,
              }}
            />
            {hasTokens && (
              <span
                className="mt-1 font-mono text-[11px] leading-3"
                style={isLast ? { color, fontWeight: 700 } : { color: 'var(--read-soft)' }}
              >
                {token}
              </span>
            )}
          </span>
        );
      })}
    </span>
  );
}
