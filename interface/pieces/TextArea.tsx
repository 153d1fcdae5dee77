/*
 * Puts a textarea into `FieldFrame`, which takes the label, hint, error and `className`, while the
 * other props go to the textarea itself.
 */
import type { ComponentProps } from 'react';
import { classes } from '../look';
import { CONTROL, FieldFrame, type FieldLabels } from './FieldFrame';

/** Several lines of text. */
export function TextArea({
  label,
  isLabelHidden,
  hint,
  error,
  className,
  ...textArea
}: FieldLabels & Omit<ComponentProps<'textarea'>, 'id'>) {
  // `textArea` is spread last, so a caller's `rows` replaces the 4.
  return (
    <FieldFrame label={label} isLabelHidden={isLabelHidden} hint={hint} error={error} className={className}>
      {control => (
        <textarea rows={4} className={classes(CONTROL, 'block resize-none py-2')} {...control} {...textArea} />
      )}
    </FieldFrame>
  );
}
