import { animate } from 'motion/react';
import { useLayoutEffect, useRef } from 'react';
import { moneySign } from '../../replay/hand/replayHand';
import { useReplay } from '../../replay/replayStore';
import { type AmountForm, formatSeatAmount } from './seatAmount';

type AnimatedAmountProps = { amount: number; displayAsBB: boolean; form: AmountForm; durationMs?: number };

/** An amount that runs to its new value. It writes the figures itself, so that nothing around it is drawn again. */
export function AnimatedAmount(props: AnimatedAmountProps) {
  const isMoney = useReplay(({ hand }) => hand !== null && moneySign(hand) !== '');
  // Another unit is another amount: nothing runs from big blinds to dollars.
  return <RunningAmount key={String(props.displayAsBB)} hasCents={isMoney || props.displayAsBB} {...props} />;
}

function RunningAmount(props: AnimatedAmountProps & { hasCents: boolean }) {
  const { amount, displayAsBB, form, hasCents, durationMs = 350 } = props;
  const text = useRef<HTMLSpanElement>(null);
  const lastAmount = useRef(amount);

  useLayoutEffect(() => {
    const from = lastAmount.current;
    lastAmount.current = amount;
    if (from === amount || matchMedia('(prefers-reduced-motion: reduce)').matches) return;
    const write = (shown: number) => {
      text.current!.textContent = amountText(shown, displayAsBB, form, hasCents);
    };
    write(from);
    const run = animate(from, amount, { duration: durationMs / 1000, ease: [0.25, 0.1, 0.25, 1], onUpdate: write });
    return () => run.stop();
  }, [amount, displayAsBB, form, hasCents, durationMs]);

  return (
    <span ref={text} data-amount>
      {amountText(amount, displayAsBB, form, hasCents)}
    </span>
  );
}

/** Tournament chips have no cents. */
const amountText = (amount: number, displayAsBB: boolean, form: AmountForm, hasCents: boolean) =>
  hasCents
    ? formatSeatAmount(amount, displayAsBB, form)
    : formatSeatAmount(Math.round(amount), displayAsBB, form).replace('.00', '');
