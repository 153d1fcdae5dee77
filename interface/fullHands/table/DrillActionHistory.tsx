/*
 * Lists the actions of the hand in play under street headings. The view function turns the hand
 * and the entries shown so far into items, and each item becomes one row. No state is kept here,
 * so the list follows whatever entries the caller passes.
 */
import { Fragment } from 'react';
import type { ActionScriptEntry } from '../../../handHistory/handRecord';
import type { DrillHand } from '../../drillPlay/drillTable';
import { classes } from '../../look';
import { drillActionHistory, type HistoryItem } from './actionHistory.view';

type DrillActionHistoryProps = { hand: DrillHand; shown: readonly ActionScriptEntry[] };

/** How the hand has gone so far. */
export function DrillActionHistory({ hand, shown }: DrillActionHistoryProps) {
  // A heading appears where the street differs from that of the item before, so items must come in
  // street order. Rows are keyed by their index, so earlier ones stay mounted and only new ones
  // play the arrival animation.
  const items = drillActionHistory(hand, shown);
  return (
    <section aria-label="Action History" className="type-small">
      <h3 className="type-caption text-text-2">Action History</h3>
      {items.length === 0 && <p className="mt-2 text-text-2">No postflop action yet.</p>}
      <ol className="mt-2">
        {items.map((item, place) => (
          <Fragment key={item.index}>
            {item.street !== items[place - 1]?.street && (
              <li className="type-caption mt-2 mb-1 flex items-center gap-3 text-text-2">
                {item.street}
                <span className="h-px flex-1 bg-line" />
              </li>
            )}
            <Row {...item} />
          </Fragment>
        ))}
      </ol>
    </section>
  );
}

/**
 * Colour tells the kind of row: winnings are green, checks are muted, and the hero's rows have a
 * card background.
 */
const Row = ({ position, isHero, type, action, amount }: HistoryItem) => (
  <li
    className={classes(
      'flex h-7 animate-[arrive_0.18s_backwards] items-center gap-2 rounded-lg px-2',
      type === 'collect' ? 'text-good' : type === 'check' ? 'text-text-2' : 'text-text',
      isHero && 'bg-card',
    )}
  >
    <span className={classes('w-10 font-medium text-[12px]', type !== 'collect' && !isHero && 'text-text-2')}>
      {position}
    </span>
    <span className={classes(type === 'call' && 'opacity-75')}>{action}</span>
    <span className="ml-auto font-medium">{amount}</span>
  </li>
);
