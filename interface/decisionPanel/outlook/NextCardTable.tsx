/*
 * Lays the deck out as a grid, a row per rank and a column per suit, where each card that can come
 * is a button coloured by its change. The parent owns the chosen card; only the last focused one,
 * `reached`, is kept here. From these two comes the single button that Tab stops at. Arrow keys
 * walk the flat `CARDS` list from that button and move the focus, and the focus event then updates
 * `reached`.
 */
import { type KeyboardEvent, useState } from 'react';
import type { Card } from '../../../poker/cards';
import { GRID_RANKS } from '../../../poker/startingHands';
import { takeKey } from '../../kit/keys';
import { classes } from '../../look';
import { SuitIcon } from '../../table';
import { cardChangeText, cardLook, OUTLOOK_KEY } from './runout.view';

const SUITS = [
  { suit: 's', sign: '♠', color: 'text-text-2' },
  { suit: 'h', sign: '♥', color: 'text-[#e0705f]' },
  { suit: 'd', sign: '♦', color: 'text-[#e0705f]' },
  { suit: 'c', sign: '♣', color: 'text-text-2' },
];
/**
 * Same order as the grid: all suits of one rank, then the next rank. The steps below depend on it,
 * since a row is 4 places long. From index 5, the hearts of the second rank, ArrowDown leads to 9,
 * the hearts of the third.
 */
const CARDS = GRID_RANKS.flatMap(rank => SUITS.map(({ suit }) => rank + suit));
const STEPS: Record<string, number> = { ArrowRight: 1, ArrowLeft: -1, ArrowDown: 4, ArrowUp: -4 };

type NextCardTableProps = {
  /** By card, in percentage points. What is missing can't come. */
  changes: ReadonlyMap<Card, number>;
  /**
   * Only explains a gap: a missing card on the board is titled differently from one that can't
   * come for another reason.
   */
  board: readonly Card[];
  chosen: Card | null;
  onChoose: (card: Card | null) => void;
};

/** The deck, and what each card does to the hero's equity. Tab reaches it once, arrows lead from card to card. */
export function NextCardTable({ changes, board, chosen, onChoose }: NextCardTableProps) {
  const [reached, setReached] = useState<Card | null>(null);
  // The last focused card comes first, then the chosen one, then the first that can come. Checking
  // against `changes` drops a remembered card that is gone after the data changes; otherwise no
  // button might be reachable by Tab.
  const tabCard = [reached, chosen, ...CARDS].find(card => card !== null && changes.has(card));

  const moveByArrow = (event: KeyboardEvent<HTMLElement>) => {
    const step = STEPS[event.key];
    if (!step || !tabCard) return;
    takeKey(event); // they step through the hand otherwise
    let place = CARDS.indexOf(tabCard) + step;
    // Cards that can't come are jumped over in the same direction, so up and down stay in their
    // column. `in` tests the index, which ends the loop at either end of the list. Left and right
    // run on into the neighbouring row.
    while (place in CARDS && !changes.has(CARDS[place]!)) place += step;
    // Past either end there is no card, the selector finds nothing and the focus stays put.
    event.currentTarget.querySelector<HTMLElement>(`[data-card="${CARDS[place]}"]`)?.focus();
  };

  return (
    // biome-ignore lint/a11y/useSemanticElements: a table can't be a square of buttons
    <div role="group" aria-label="Next cards" onKeyDown={moveByArrow}>
      <div className="grid grid-cols-[16px_repeat(4,1fr)] gap-0.5 text-[12px]">
        <span />
        {SUITS.map(({ suit, color }) => (
          <span key={suit} className={`grid h-6 place-items-center ${color}`}>
            <SuitIcon suit={suit} size={12} className="" />
          </span>
        ))}
        {GRID_RANKS.map(rank => [
          <span key={rank} className="grid place-items-center font-semibold text-text-2">
            {rank}
          </span>,
          ...SUITS.map(({ suit, sign }) => {
            const card = rank + suit;
            const change = changes.get(card);
            // Compared with undefined because a change of 0 is a real result and still needs its
            // button.
            if (change === undefined) {
              const title = board.includes(card) ? 'On board' : "Can't come";
              return (
                <span key={card} title={title} className="grid h-8 place-items-center rounded-md text-text-3">
                  —
                </span>
              );
            }
            const words = `${rank}${sign}: ${cardChangeText(change)}%`;
            // One button has tab index 0 and the others -1, which keeps them open to `focus()` but
            // out of the Tab order. Clicking the chosen card again clears the choice with null.
            return (
              <button
                key={card}
                type="button"
                data-card={card}
                tabIndex={card === tabCard ? 0 : -1}
                title={words}
                aria-label={words}
                aria-pressed={card === chosen}
                onFocus={() => setReached(card)}
                onClick={() => onChoose(card === chosen ? null : card)}
                className={classes(
                  'h-8 rounded-md transition hover:scale-105',
                  cardLook(change),
                  card === chosen && 'z-1 scale-110 ring-2 ring-white',
                )}
              >
                {cardChangeText(change)}
              </button>
            );
          }),
        ])}
      </div>
      <ul className="mt-2 flex flex-wrap gap-1 text-[11px]">
        {OUTLOOK_KEY.map(({ label, look }) => (
          <li key={label} className={`rounded px-1.5 ${look}`}>
            {label}
          </li>
        ))}
      </ul>
    </div>
  );
}
