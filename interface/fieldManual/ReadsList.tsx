/*
 * Shows items as numbered rows under a header, with one row at a time in the tab order. It begins
 * with 16 rows and unfolds in two steps, so that a long list does not hold up the click. Focus is
 * the single source for the keyboard position: arrows move the focus, and the focused row reports
 * its index back. Which row is open is up to the parent.
 */
import { type KeyboardEvent, type ReactNode, startTransition, useState } from 'react';
import { takeKey } from '../kit/keys';
import { MAIN_LIST, useMainList } from '../kit/mainList';
import { rowByKey } from '../kit/rows';
import { classes } from '../look/classes';
import { TipArea } from '../pieces/TipArea';
import { ShowMoreToggle } from '../poolReads/ShowMoreToggle';

/**
 * The columns must include one for the row number, which the list itself puts first in each row.
 */
export type ListColumn = { label: string; isRight?: boolean; className?: string };

type ReadsListProps<Item> = {
  items: Item[];
  /**
   * Must differ from item to item: it is the React key and is also compared with `openKey`.
   */
  keyOf: (item: Item) => string;
  columns: ListColumn[];
  /** The columns of the grid in which header and rows stand. */
  grid: string;
  /** What a row shows behind its number. */
  children: (item: Item) => ReactNode;
  /**
   * Null where no row is open. It only tints the row.
   */
  openKey: string | null;
  onOpen: (item: Item) => void;
};

const SHOWN_AT_FIRST = 16;
/** More than a window holds. The others follow without keeping anybody waiting. */
const SHOWN_AT_ONCE = 48;

/** Lines to look through, of which each opens in full. Arrows lead from row to row. */
export function ReadsList<Item>({ items, keyOf, columns, grid, children, openKey, onOpen }: ReadsListProps<Item>) {
  const [shownCount, setShownCount] = useState(SHOWN_AT_FIRST);
  const [entered, setEntered] = useState(0);
  useMainList();
  const shown = items.slice(0, shownCount);
  // Holds for 48 rows and for all of them, so the toggle already says "expanded" after the first
  // step.
  const isExpanded = shownCount > SHOWN_AT_FIRST;
  // After folding, the entered row may be gone: with 40 entered and 16 shown, this gives 15, the
  // last row. Without the limit no row could be reached by Tab.
  const reachable = Math.min(entered, shown.length - 1);

  function toggle() {
    setShownCount(isExpanded ? SHOWN_AT_FIRST : SHOWN_AT_ONCE);
    // The first 48 rows appear at once. The rest is rendered as a transition, which React can
    // interrupt for input; slicing up to infinity takes the whole list.
    if (!isExpanded) startTransition(() => setShownCount(Number.POSITIVE_INFINITY));
  }
  function move(event: KeyboardEvent<HTMLElement>) {
    const next = rowByKey(event.key, reachable, shown.length);
    // Keys that do not lead to a row keep their usual effect, as the event is only taken after
    // this.
    if (next === null) return;
    takeKey(event);
    // Counts on exactly one button per row within the list, so rows must not contain buttons of
    // their own. Focusing triggers onFocus, which moves `entered` along.
    event.currentTarget.querySelectorAll('button')[next]?.focus();
  }
  return (
    <TipArea className="@container">
      <div
        className={classes('grid items-center gap-x-2 border-line-strong border-b px-2 pb-2 low:pb-1', grid)}
        aria-hidden
      >
        {columns.map(({ label, isRight, className }, place) => (
          <span
            // biome-ignore lint/suspicious/noArrayIndexKey: the last one has no label
            key={place}
            className={classes('type-caption text-text-2', isRight && 'text-right', className)}
          >
            {label}
          </span>
        ))}
      </div>
      <ol {...MAIN_LIST} onKeyDown={move} className="divide-y divide-line">
        {shown.map((item, index) => {
          const key = keyOf(item);
          return (
            <li
              key={key}
              className="[contain-intrinsic-size:auto_63px] [content-visibility:auto] low:[contain-intrinsic-size:auto_47px]"
            >
              <button
                type="button"
                tabIndex={index === reachable ? 0 : -1}
                onFocus={() => setEntered(index)}
                onClick={() => onOpen(item)}
                className={classes(
                  'grid h-[62px] low:scroll-mt-24 low:h-[46px] w-full items-center gap-x-2 px-2 text-left text-[13px] outline-offset-[-2px] transition hover:bg-white/4',
                  grid,
                  key === openKey && 'bg-white/6',
                )}
              >
                <span className="font-mono text-[12px] text-text-2">{String(index + 1).padStart(2, '0')}</span>
                {children(item)}
              </button>
            </li>
          );
        })}
      </ol>
      {items.length > SHOWN_AT_FIRST && (
        <ShowMoreToggle count={items.length} isExpanded={isExpanded} onToggle={toggle} />
      )}
    </TipArea>
  );
}
