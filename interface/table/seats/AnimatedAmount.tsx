import { animate } from 'motion/react';
import { useLayoutEffect, useRef } from 'react';
import { type AmountForm, formatSeatAmount } from './seatAmount';

type AnimatedAmountProps = { amount: number; displayAsBB: boolean; form: AmountForm; durationMs?: number };

/** An amount that runs to its new value. It writes the figures itself, so that nothing around it is drawn again. */
export const AnimatedAmount = (props: AnimatedAmountProps) => (
  // Another unit is another amount: nothing runs from big blinds to dollars.
  <RunningAmount key={String(props.displayAsBB)} {...props} />
);

function RunningAmount({ amount, displayAsBB, form, durationMs = 350 }: AnimatedAmountProps) {
  const text = useRef<HTMLSpanElement>(null);
  const lastAmount = useRef(amount);

  useLayoutEffect(() => {
    const from = lastAmount.current;
    lastAmount.current = amount;
    if (from === amount || matchMedia('(prefers-reduced-motion: reduce)').matches) return;
    const write = (shown: number) => {
      text.current!.textContent = formatSeatAmount(shown, displayAsBB, form);
    };
    write(from);
    const run = animate(from, amount, { duration: durationMs / 1000, ease: [0.25, 0.1, 0.25, 1], onUpdate: write });
    return () => run.stop();
  }, [amount, displayAsBB, form, durationMs]);

  return <span ref={text}>{formatSeatAmount(amount, displayAsBB, form)}</span>;
}
