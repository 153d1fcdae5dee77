import type { ReactNode } from 'react';
import { classes } from '../../look/classes';

type SidebarCardProps = {
  icon: ReactNode;
  /** A logo that was drawn for a white ground. */
  isIconLight?: boolean;
  caption: string;
  title: string;
  onClick: () => void;
  children: ReactNode;
};

/** Something that the player can go on with. */
export const SidebarCard = ({ icon, isIconLight, caption, title, onClick, children }: SidebarCardProps) => (
  <button
    type="button"
    onClick={onClick}
    className="mb-2 flex items-center gap-2.5 rounded-card border border-line bg-card px-2.5 py-3 text-left transition hover:bg-card-hover"
  >
    <span
      className={classes(
        'grid size-8 shrink-0 place-items-center overflow-hidden rounded-lg',
        isIconLight ? 'bg-white' : 'bg-card-hover',
      )}
    >
      {icon}
    </span>
    <span className="min-w-0">
      <span className="type-caption block text-text-2">{caption}</span>
      <span className="type-small block truncate font-medium" title={title}>
        {title}
      </span>
      <span className="block text-[12px] text-text-2 leading-4">{children}</span>
    </span>
  </button>
);
