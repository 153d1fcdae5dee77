/*
 * Draws a native button in one of five looks, with an optional icon before its content. Whatever
 * isn't named here, such as onClick, disabled or aria-pressed, goes straight to the element.
 */
import type { LucideIcon } from 'lucide-react';
import type { ComponentProps } from 'react';
import { classes } from '../look';

const LOOKS = {
  /** One a screen: the main action. */
  main: 'bg-accent text-on-accent hover:brightness-110',
  plain: 'border border-line-strong text-text hover:bg-card-hover',
  quiet: 'text-text-2 hover:bg-card-hover hover:text-text',
  danger: 'border border-bad/40 text-bad hover:bg-bad/10',
  /** The answer that deletes, where the user is asked for it. */
  delete: 'bg-bad text-on-accent hover:brightness-110',
};

type ButtonProps = ComponentProps<'button'> & { look?: keyof typeof LOOKS; icon?: LucideIcon };

export function Button({ look = 'plain', icon: Icon, className, children, ...rest }: ButtonProps) {
  // The spread follows type="button", so a caller can pass "submit"; without that, a button within
  // a form doesn't send it. className is taken out beforehand, so it joins the classes and doesn't
  // replace them.
  return (
    <button
      type="button"
      className={classes(
        'type-small inline-flex h-9 items-center justify-center gap-2 rounded-control px-4 font-medium',
        'transition disabled:pointer-events-none disabled:opacity-40',
        LOOKS[look],
        className,
      )}
      {...rest}
    >
      {Icon && <Icon size={16} strokeWidth={1.75} aria-hidden />}
      {children}
    </button>
  );
}
