/*
 * Puts a text input, with an optional icon, into a FieldFrame, which supplies the id and the aria
 * attributes that tie it to label and note.
 */
import type { LucideIcon } from 'lucide-react';
import type { ComponentProps } from 'react';
import { classes } from '../look';
import { CONTROL, FieldFrame, type FieldLabels } from './FieldFrame';

/**
 * `id` is left out because the frame makes it, and its label points there. `className` goes to the
 * frame, not to the input.
 */
type FieldProps = FieldLabels & Omit<ComponentProps<'input'>, 'id'> & { icon?: LucideIcon };

/** One line of text. */
export function Field({ label, isLabelHidden, hint, error, icon: Icon, className, ...input }: FieldProps) {
  return (
    <FieldFrame label={label} isLabelHidden={isLabelHidden} hint={hint} error={error} className={className}>
      {control => (
        <span className="relative block">
          {Icon && (
            <Icon
              size={16}
              strokeWidth={1.75}
              className="-translate-y-1/2 pointer-events-none absolute top-1/2 left-3 text-text-2"
              aria-hidden
            />
          )}
          <input className={classes(CONTROL, 'h-9', Icon && 'pl-9')} {...control} {...input} />
        </span>
      )}
    </FieldFrame>
  );
}
