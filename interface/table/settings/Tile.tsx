/*
 * Draws one choice of a group as a toggle button, with its picture passed in as children. It holds
 * no state: the parent says whether it is chosen and reacts to the click.
 */
import type { ReactNode } from 'react';
import { classes } from '../../look/classes';

type TileProps = {
  name: string;
  /** Stands on hover, where it isn't shown below the name. */
  description?: string;
  /**
   * Puts the description below the name; the tooltip then holds the name alone, so that nothing is
   * said twice.
   */
  isDescribed?: boolean;
  /**
   * Sets the accent border and also aria-pressed, so that screen readers learn of the choice too.
   */
  isChosen: boolean;
  onChoose: () => void;
  children: ReactNode;
};

/** One of several looks, shown as it is. */
export const Tile = ({ name, description, isDescribed, isChosen, onChoose, children }: TileProps) => (
  <button
    type="button"
    aria-pressed={isChosen}
    title={isDescribed || !description ? name : `${name}: ${description}`}
    onClick={onChoose}
    className={classes(
      'relative flex min-w-0 flex-col items-center gap-1.5 rounded-xl border px-1 pt-2.5 pb-2 transition',
      isChosen ? 'border-accent bg-white/6 text-text' : 'border-line text-text-2 hover:bg-card-hover hover:text-text',
    )}
  >
    {children}
    <span className="w-full truncate text-center text-[12px] leading-4">{name}</span>
    {isDescribed && <span className="px-2 text-center text-[12px] text-text-2 leading-4">{description}</span>}
  </button>
);
