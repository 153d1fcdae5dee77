/*
 * Draws one sidebar row as a button: an icon, the label beside it while there is room, and an
 * optional mark. The same button serves both widths; in the narrow form it is wrapped in a tooltip
 * that gives the missing label.
 */
import type { LucideProps } from 'lucide-react';
import type { ComponentProps, ComponentType, ReactNode } from 'react';
import { classes } from '../../look/classes';
import { Tooltip } from '../../pieces/Tooltip';

type SidebarEntryProps = Omit<ComponentProps<'button'>, 'children'> & {
  icon: ComponentType<LucideProps>;
  label: string;
  /** Only the icon is shown. A tooltip gives the label. */
  isNarrow: boolean;
  isActive?: boolean;
  /** Stands behind the label, or on the narrow icon. */
  mark?: ReactNode;
};

/** One row of the sidebar. */
export function SidebarEntry({ icon: Icon, label, isNarrow, isActive, mark, className, ...rest }: SidebarEntryProps) {
  // The label goes into aria-label because the narrow button holds no text. The remaining props
  // are spread last, so a caller's prop of the same name wins over those set above it.
  const entry = (
    <button
      type="button"
      aria-label={label}
      aria-current={isActive ? 'page' : undefined}
      className={classes(
        'type-small relative flex h-9 w-full shrink-0 items-center gap-3 rounded-control px-2.5 font-medium transition',
        'low:h-8',
        isActive ? 'bg-card-hover text-text' : 'text-text-2 hover:bg-card-hover hover:text-text',
        className,
      )}
      {...rest}
    >
      <Icon size={18} strokeWidth={1.75} className={classes('shrink-0', isActive && 'text-accent')} aria-hidden />
      {!isNarrow && <span className="truncate">{label}</span>}
      {mark}
    </button>
  );
  return isNarrow ? (
    <Tooltip text={label} placement="right">
      {entry}
    </Tooltip>
  ) : (
    entry
  );
}
