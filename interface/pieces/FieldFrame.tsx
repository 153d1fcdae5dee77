import { type ReactNode, useId } from 'react';
import { classes } from '../look';

export type FieldLabels = {
  label: string;
  /** Leaves the label to screen readers, where the field explains itself. */
  isLabelHidden?: boolean;
  hint?: string;
  /** What is wrong with the value. It takes the hint's place. */
  error?: string | null;
};

type FieldFrameProps = FieldLabels & {
  className?: string;
  children: (control: { id: string; 'aria-describedby'?: string; 'aria-invalid'?: true }) => ReactNode;
};

/** Label, hint and error around a control. */
export function FieldFrame({ label, isLabelHidden, hint, error, className, children }: FieldFrameProps) {
  const id = useId();
  const note = error || hint;
  return (
    <div className={className}>
      <label htmlFor={id} className={isLabelHidden ? 'sr-only' : 'type-small mb-1.5 block font-medium'}>
        {label}
      </label>
      {children({ id, 'aria-describedby': note ? `${id}-note` : undefined, 'aria-invalid': error ? true : undefined })}
      {note && (
        <p id={`${id}-note`} className={classes('type-small mt-1.5', error ? 'text-bad' : 'text-text-2')}>
          {note}
        </p>
      )}
    </div>
  );
}

/** The surface of everything that takes a value. */
export const CONTROL = classes(
  'type-small w-full rounded-control border border-line-strong bg-card px-3 text-text transition',
  'placeholder:text-text-3 hover:border-white/20 focus:border-accent focus:outline-none focus:ring-1 focus:ring-accent',
  'aria-invalid:border-bad disabled:opacity-40',
);
