import type { LucideProps } from 'lucide-react';
import type { ComponentType, ReactNode } from 'react';
import { classes } from '../../look/classes';
import { SidebarEntry } from './SidebarEntry';

type SidebarCardProps = {
  /** Stands for the card where there is only room for a row. */
  entry: { icon: ComponentType<LucideProps>; label: string };
  isNarrow: boolean;
  icon: ReactNode;
  /** A logo that was drawn for a white ground. */
  isIconLight?: boolean;
  caption: string;
  title: string;
  onClick: () => void;
  children: ReactNode;
};

/** The cards take what room the destinations leave: with little of it they are rows, with less they are gone. */
export const SidebarCards = ({ children }: { children: ReactNode }) => (
  <div className="min-h-0 flex-1 [container-type:size]">
    <div className="flex h-full flex-col justify-end gap-1 [@container(max-height:63px)]:hidden low:gap-0">
      {children}
    </div>
  </div>
);

/** Something that the player can go on with. */
export function SidebarCard(props: SidebarCardProps) {
  const { entry, isNarrow, icon, isIconLight, caption, title, onClick, children } = props;
  const row = <SidebarEntry {...entry} isNarrow={isNarrow} title={isNarrow ? undefined : title} onClick={onClick} />;
  if (isNarrow) return row;
  return (
    <>
      <div className="[@container(min-height:176px)]:hidden">{row}</div>
      <button
        type="button"
        onClick={onClick}
        className="mb-2 flex items-center gap-2.5 rounded-card border border-line bg-card px-2.5 py-3 text-left transition hover:bg-card-hover [@container(max-height:175px)]:hidden"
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
    </>
  );
}
