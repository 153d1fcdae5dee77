import { type ComponentProps, type KeyboardEvent, type ReactNode, useRef, useState } from 'react';
import { GRID_RANKS, handGridNames } from '../../poker/startingHands';
import { takeKey } from '../kit/keys';

/** How one starting hand looks in a grid. */
export type HandCell = {
  /** What a screen reader says. The name alone when missing. */
  label?: string;
  title?: string;
  className?: string;
  style?: ComponentProps<'button'>['style'];
  /** There is nothing to choose or to read here: the keyboard passes it. */
  isInert?: boolean;
  isChosen?: boolean;
  /** All that is drawn in the cell, its name included. */
  children?: ReactNode;
};

type HandGridProps = Omit<ComponentProps<'div'>, 'children'> & {
  /** What the whole grid shows. */
  label: string;
  cellOf: (handClass: string, row: number, column: number) => HandCell;
  onChoose?: (handClass: string) => void;
};

const SIZE = GRID_RANKS.length;
const STEPS: Record<string, [down: number, right: number]> = {
  ArrowUp: [-1, 0],
  ArrowDown: [1, 0],
  ArrowLeft: [0, -1],
  ArrowRight: [0, 1],
};

/**
 * The 169 starting hands as a square of 13 by 13, pairs on the diagonal. Whoever places it says how each cell looks. Tab
 * reaches the grid once, arrows lead through it.
 */
export function HandGrid({ label, cellOf, onChoose, className = '', ...grid }: HandGridProps) {
  const cells = handGridNames.map((hand, place) => ({ hand, ...cellOf(hand, Math.floor(place / SIZE), place % SIZE) }));
  const [lastPlace, setLastPlace] = useState<number | null>(null);
  const buttons = useRef<(HTMLButtonElement | null)[]>([]);
  const isOpen = (place: number | null) => place !== null && cells[place] !== undefined && !cells[place].isInert;
  const chosenPlace = cells.findIndex(({ isChosen, isInert }) => isChosen && !isInert);
  const firstPlace = chosenPlace === -1 ? cells.findIndex(({ isInert }) => !isInert) : chosenPlace;
  const tabPlace = isOpen(lastPlace) ? lastPlace : firstPlace;

  const moveByArrow = (event: KeyboardEvent, from: number) => {
    const step = STEPS[event.key];
    if (!step || event.altKey || event.ctrlKey || event.metaKey) return;
    takeKey(event);
    buttons.current[nextOpen(from, step, isOpen)]?.focus();
  };

  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset can't be a square of cells
    <div
      {...grid}
      role="group"
      aria-label={label}
      className={`grid aspect-square w-full grid-cols-13 grid-rows-13 gap-px ${className}`}
    >
      {cells.map(({ hand, label, isInert, isChosen, className = '', children, ...look }, place) => (
        <button
          key={hand}
          ref={button => {
            buttons.current[place] = button;
          }}
          type="button"
          data-hand={hand}
          tabIndex={place === tabPlace ? 0 : -1}
          aria-label={label ?? hand}
          aria-pressed={isChosen}
          aria-disabled={isInert}
          onFocus={() => setLastPlace(place)}
          onKeyDown={event => moveByArrow(event, place)}
          onClick={isInert ? undefined : () => onChoose?.(hand)}
          className={`relative min-w-0 overflow-hidden ${className}`}
          {...look}
        >
          {children ?? hand}
        </button>
      ))}
    </div>
  );
}

/** The starting hand whose cell an event of the grid came from. */
export const handAt = (target: EventTarget) =>
  (target as Element).closest<HTMLElement>('[data-hand]')?.dataset.hand ?? null;

/** The next cell that way that can be reached, or the same one. */
function nextOpen(from: number, [down, right]: [number, number], isOpen: (place: number) => boolean): number {
  let [row, column] = [Math.floor(from / SIZE) + down, (from % SIZE) + right];
  while (row >= 0 && row < SIZE && column >= 0 && column < SIZE) {
    const place = row * SIZE + column;
    if (isOpen(place)) return place;
    [row, column] = [row + down, column + right];
  }
  return from;
}
