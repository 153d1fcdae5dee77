import { ArrowUp } from 'lucide-react';
import type { ComponentProps } from 'react';
import { classes } from '../look';
import { CONTROL } from './FieldFrame';

type AskFieldProps = Omit<ComponentProps<'input'>, 'type'> & {
  /** For screen readers. */
  label: string;
  value: string;
  sendLabel: string;
  /** Nothing can be sent yet, though it can be written. */
  isBusy?: boolean;
  /** Enter does the same as the button. Blank texts are not sent. */
  onSend: () => void;
};

/** One line to write to somebody, with the button that sends it. */
export const AskField = ({ label, value, sendLabel, isBusy = false, onSend, className, ...input }: AskFieldProps) => (
  <form
    className={classes('relative', className)}
    onSubmit={event => {
      event.preventDefault();
      if (value.trim() && !isBusy) onSend();
    }}
  >
    <input
      aria-label={label}
      autoComplete="off"
      value={value}
      className={classes(CONTROL, 'h-10 text-ellipsis pr-11')}
      {...input}
    />
    <button
      type="submit"
      title={sendLabel}
      aria-label={sendLabel}
      disabled={!value.trim() || isBusy}
      className="absolute top-1 right-1 grid size-8 place-items-center rounded-lg bg-accent text-on-accent transition hover:brightness-110 disabled:bg-transparent disabled:text-text-3"
    >
      <ArrowUp size={16} strokeWidth={1.75} aria-hidden />
    </button>
  </form>
);
