/*
 * Draws the cards as a grid of buttons, four suits to a rank, and reports the one that is pressed.
 * The grid is a single tab stop: `reached` names the one button that Tab can land on, and the
 * arrow keys move the focus through the `buttons` map. Focus in turn updates `reached`, so the two
 * stay in step. Closing after a choice is left to the caller.
 */
import { X } from 'lucide-react';
import { type KeyboardEvent, useEffect, useRef, useState } from 'react';
import type { Card } from '../../../poker/cards';
import { GRID_RANKS } from '../../../poker/startingHands';
import { useKeyLayer } from '../../kit';
import { classes } from '../../look';
import { IconButton } from '../../pieces/IconButton';
import { SuitSign } from '../../table/cards/SuitSign';

/**
 * The order gives the columns of the grid. Four suits are also what `grid-cols-4` and the vertical
 * steps of 4 count on, so the three must change together.
 */
const SUITS = [
  { suit: 's', name: 'spades', color: 'text-text-2' },
  { suit: 'h', name: 'hearts', color: 'text-bad' },
  { suit: 'd', name: 'diamonds', color: 'text-bad' },
  { suit: 'c', name: 'clubs', color: 'text-text-2' },
];
/**
 * A flat list in reading order, so a card's index is its rank's index times 4 plus its suit's
 * index: hearts of the second rank are at 1 * 4 + 1 = 5. A card is written as rank and suit
 * letter, such as "As".
 */
const CARDS = GRID_RANKS.flatMap(rank => SUITS.map(suit => ({ ...suit, rank, card: rank + suit.suit })));
const STEPS: Record<string, number> = { ArrowUp: -4, ArrowDown: 4, ArrowLeft: -1, ArrowRight: 1 };

type CardPickerProps = {
  /** Those that lie elsewhere. */
  selectedCards: readonly Card[];
  /** Where the keys begin. */
  current?: Card;
  /**
   * Doesn't close the picker, so the caller has to do that too.
   */
  onSelect: (card: Card) => void;
  onClose: () => void;
};

/** All cards, a rank in each row. Tab reaches them once, arrows lead through those that can be had, and Escape takes none. */
export function CardPicker({ selectedCards, current, onSelect, onClose }: CardPickerProps) {
  // A taken card has a disabled button, which can't hold the focus. So `current` must not be among
  // `selectedCards`.
  const isFree = (card: Card) => !selectedCards.includes(card);
  // Starts at the current card, or else at the first free one. It stays undefined if no card is
  // free, and then nothing is focused on opening.
  const [reached, setReached] = useState(() => current ?? CARDS.find(({ card }) => isFree(card))?.card);
  const buttons = useRef(new Map<Card, HTMLButtonElement | null>());
  useKeyLayer(true, { Escape: onClose });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the picker takes the keys once, when it opens
  useEffect(() => buttons.current.get(reached!)?.focus(), []);

  // Goes on in the same direction until it meets a free card or leaves the list. Left and right
  // run on across rows: from place 4, left leads to 3, the last suit of the rank above.
  function moveByArrow(event: KeyboardEvent, from: number) {
    const step = STEPS[event.key];
    // No step is 0, so this only lets other keys through, with their usual effect intact.
    if (!step) return;
    event.preventDefault();
    let place = from + step;
    const cardAt = () => CARDS[place]?.card;
    while (cardAt() && !isFree(cardAt()!)) place += step;
    // Past either end there is no card and no button, so the focus stays where it was. Otherwise
    // the button's `onFocus` moves `reached` along.
    buttons.current.get(cardAt() ?? '')?.focus();
  }

  return (
    <div className="w-64 rounded-xl border border-line-strong bg-raised p-2">
      <header className="mb-1 flex items-center justify-between pl-2">
        <span className="type-caption text-text-2">Select a card</span>
        <IconButton icon={X} label="Close" onClick={onClose} />
      </header>
      <fieldset aria-label="Cards" className="grid grid-cols-4 gap-0.5">
        {CARDS.map(({ card, rank, suit, name, color }, place) => (
          <button
            key={card}
            ref={button => {
              // React calls this with null when the button goes away, which is why lookups in the
              // map use `?.`.
              buttons.current.set(card, button);
            }}
            type="button"
            aria-label={`${rank} of ${name}`}
            aria-pressed={card === current}
            disabled={!isFree(card)}
            tabIndex={card === reached ? 0 : -1}
            onFocus={() => setReached(card)}
            onKeyDown={event => moveByArrow(event, place)}
            onClick={() => onSelect(card)}
            className={classes(
              'type-small flex h-8 items-center justify-center gap-1 rounded-lg font-semibold transition',
              'hover:bg-white/8 disabled:pointer-events-none disabled:opacity-20',
              card === current && 'bg-white/8',
              color,
            )}
          >
            {rank}
            <SuitSign suit={suit} size={11} />
          </button>
        ))}
      </fieldset>
    </div>
  );
}
