/*
 * Shows a small label whose tooltip explains the result beside it. The same text is in the
 * `aria-label`, so screen readers get it without the tooltip. Clicks stop here and do not set off
 * whatever the note stands in.
 */
import { Info } from 'lucide-react';
import { classes } from '../look/classes';
import { Tooltip } from '../pieces/Tooltip';

const CASH_OUT_NOTE_TEXT =
  'Counts what cash-out actually paid. PT4 and HM3 use the board runout, so totals can differ.';
/**
 * The keys are also the values that `tone` allows.
 */
const TONES = { dark: 'text-white/35', paper: 'text-ink/55' };

/** Says of a result that it counts cash-outs, and what that means. */
export const CashOutNote = ({ tone = 'dark', className }: { tone?: keyof typeof TONES; className?: string }) => (
  <Tooltip text={CASH_OUT_NOTE_TEXT} placement="bottom-start" openAfterMs={0}>
    <button
      type="button"
      aria-label={`Cash-out included. ${CASH_OUT_NOTE_TEXT}`}
      className={classes('inline-flex cursor-help items-center gap-1 text-[12px]', TONES[tone], className)}
      onClick={event => event.stopPropagation()}
    >
      Cash-out included
      <Info size={12} strokeWidth={1.75} aria-hidden />
    </button>
  </Tooltip>
);
