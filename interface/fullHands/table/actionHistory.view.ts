/*
 * Turns the shown part of a drill hand's script into the rows of a hero and villain history.
 * Entries are first filtered and put into words one by one, then split into preflop and later
 * streets, and the oldest later streets are dropped when there are too many rows. The script
 * itself is not changed, and each row keeps the index its entry has in `shown`.
 */
import { amountText } from '../../../drills/actionTexts';
import { chipsPerBb, heroIndexOf } from '../../../drills/liveBetting';
import type { ActionScriptEntry } from '../../../handHistory/handRecord';
import { seatName } from '../../../handHistory/positions';
import { capitalized } from '../../../words/forms';
import type { DrillHand } from '../../drillPlay/drillTable';

export type HistoryItem = {
  index: number;
  position: string;
  isHero: boolean;
  type: string;
  /** "Raise" */
  action: string;
  /** "7.5BB" */
  amount: string | null;
  street: string;
};

/**
 * Counts rows after preflop only, and a newest street that is longer than this is still shown
 * whole.
 */
const MOST_AFTER_FLOP = 8;
const WITH_AMOUNT = ['bet', 'raise', 'call', 'collect'];

/** What hero and villain did, as far as it is shown. Of later streets as many as there is room for, the newest in any case. */
export function drillActionHistory(hand: DrillHand, shown: readonly ActionScriptEntry[]): HistoryItem[] {
  const { playerChips = [], info } = hand;
  const hero = heroIndexOf(hand);
  const positionOf = (place: number) => seatName((playerChips[place]?.pos ?? 'P').toUpperCase());
  const heroPosition = hero >= 0 ? positionOf(hero) : 'HERO';
  const villainPosition = seatName((info?.villainPos ?? '').toUpperCase());

  const items = shown.flatMap((entry, index): HistoryItem[] => {
    if (entry.isNewStreet || ['deal', 'post', 'bet-returned'].includes(entry.action.type)) return [];
    const { action, playerIndex, street } = entry;
    const isHero = playerIndex === hero;
    // Preflop, the other seats are left out by position. On later streets nothing is compared, and
    // whoever is not hero gets the villain's position.
    if (!isHero && street === 'preflop' && positionOf(playerIndex) !== villainPosition) return [];
    const type = action.type.toLowerCase();
    const { amount = 0, chipsInFront = 0 } = action;
    // A win is read from `amount`, everything else from the chips in front, the total of the
    // street. `||` lets a zero fall through to the other figure. With 10 chips to the big blind, a
    // raise of 50 that makes 75 in front reads 7.5BB.
    const bb = (type === 'collect' ? amount || chipsInFront : chipsInFront || amount) / chipsPerBb(hand);
    return [
      {
        index,
        position: isHero ? heroPosition : villainPosition,
        isHero,
        type,
        action: type === 'collect' ? 'Wins' : capitalized(type),
        amount: WITH_AMOUNT.includes(type) && bb > 0 ? `${amountText(bb)}BB` : null,
        street,
      },
    ];
  });
  const later = items.filter(({ street }) => street !== 'preflop');
  // Only the first row of a street can be the start, so no street is cut in half. With 3 flop, 4
  // turn and 3 river rows, the flop would start 10 rows, more than 8, and the turn starts 7, so
  // the slice begins at 3.
  const firstShown = later.findIndex(
    (item, place) =>
      item.street !== later[place - 1]?.street &&
      (later.length - place <= MOST_AFTER_FLOP || item.street === later.at(-1)!.street),
  );
  // With no later rows the search gives -1, which is raised to 0 here.
  return [...items.filter(({ street }) => street === 'preflop'), ...later.slice(Math.max(0, firstShown))];
}
