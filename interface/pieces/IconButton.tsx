import type { LucideIcon } from 'lucide-react';
import type { ComponentProps } from 'react';
import { classes } from '../look';
import { Tooltip } from './Tooltip';

type IconButtonProps = ComponentProps<'button'> & { icon: LucideIcon; label: string };

/** A button that shows only a sign. Its label is read by screen readers and shown on hover. */
export function IconButton({ icon: Icon, label, className, ...rest }: IconButtonProps) {
  return (
    <Tooltip text={label}>
      <button
        type="button"
        aria-label={label}
        className={classes(
          'inline-grid size-8 shrink-0 place-items-center rounded-control text-text-2 transition',
          'hover:bg-card-hover hover:text-text disabled:opacity-40',
          className,
        )}
        {...rest}
      >
        <Icon size={16} strokeWidth={1.75} aria-hidden />
      </button>
    </Tooltip>
  );
}
