/*
 * Draws the deck as a 13-column grid in which each card that can still come is a button and the
 * others are blank cells. The families passed in decide both: a card found in one of them gets its
 * colour, a card found in none counts as lying on the board. One card, the reached one, holds the
 * tab stop. An arrow key only moves the focus, and the focus event then makes the newly focused
 * card the reached one. A click hands the card to the caller and changes nothing here.
 */
import { Check } from 'lucide-react';
import { type KeyboardEvent, useRef, useState } from 'react';
import type { Card } from '../../../poker/cards';
import { GRID_RANKS } from '../../../poker/startingHands';
import { takeKey } from '../../kit/keys';
import { classes } from '../../look';
import { SuitIcon } from '../../table';
import type { CardFamily } from './cardFamilies';

type CardMatrixProps = {
  label: string;
  families: readonly CardFamily[];
  /** Cards of other families are faint. */
  pointedFamily: string | null;
  isSolved: (card: Card) => boolean;
  isDisabled: boolean;
  onChoose: (card: Card) => void;
};

const ROWS = ['s', 'h', 'd', 'c'].map(suit => GRID_RANKS.map(rank => rank + suit));
/**
 * A card's index is its place in the grid: row times 13 plus column. The arrow steps and the row
 * check both count on this order and on 13 ranks to a row.
 */
const CARDS = ROWS.flat();
const STEPS: Record<string, number> = { ArrowRight: 1, ArrowLeft: -1, ArrowDown: 13, ArrowUp: -13 };

/** The deck in four rows. Tab reaches it once, arrows lead from card to card. */
export function CardMatrix({ label, families, pointedFamily, isSolved, isDisabled, onChoose }: CardMatrixProps) {
  const familyOf = new Map(families.flatMap(family => family.cards.map(card => [card, family] as const)));
  // Starts at the first card that isn't on the board, since a blank cell can't hold the tab stop.
  // It is worked out once, on mounting.
  const [reached, setReached] = useState(() => CARDS.find(card => familyOf.has(card)));
  const buttons = useRef(new Map<Card, HTMLButtonElement | null>());

  const moveByArrow = (event: KeyboardEvent, card: Card) => {
    const step = STEPS[event.key];
    if (!step) return;
    takeKey(event);
    // Left and right must stay in their row: from place 12 a step right gives 13, which is row 1
    // and not row 0, so the focus stays put. Up and down end where the array does, as 5 - 13 = -8
    // has no card.
    const rowOf = (place: number) => Math.floor(place / 13);
    let place = CARDS.indexOf(card) + step;
    const isWithin = () =>
      CARDS[place] !== undefined && (Math.abs(step) > 1 || rowOf(place) === rowOf(CARDS.indexOf(card)));
    while (isWithin() && !familyOf.has(CARDS[place]!)) place += step; // over the cards of the board
    if (isWithin()) buttons.current.get(CARDS[place]!)?.focus();
  };

  return (
    // biome-ignore lint/a11y/useSemanticElements: a table can't be a row of buttons
    <div role="group" aria-label={label} className="grid grid-cols-13 gap-1">
      {CARDS.map(card => {
        const family = familyOf.get(card);
        if (!family) return <span key={card} title={`${card} is on the board`} className="rounded-md bg-white/2" />;
        const hint = isSolved(card) ? 'Open solved strategy' : family.label;
        return (
          <button
            key={card}
            ref={button => {
              // React passes null when a button goes away, so the lookup in moveByArrow has to
              // allow for it. The braces keep the Map that set returns from becoming the return
              // value of the ref.
              buttons.current.set(card, button);
            }}
            type="button"
            disabled={isDisabled}
            data-first={card === reached || undefined}
            tabIndex={card === reached ? 0 : -1}
            title={`${card} · ${hint}`}
            aria-label={`${card} · ${hint}`}
            onFocus={() => setReached(card)}
            onKeyDown={event => moveByArrow(event, card)}
            onClick={() => onChoose(card)}
            className={classes(
              'relative flex h-12 flex-col items-center justify-center gap-1 rounded-md bg-white/6 font-semibold text-[13px] leading-none transition hover:bg-white/14',
              'hd'.includes(card[1]!) ? 'text-[#e0705f]' : 'text-text',
              pointedFamily && pointedFamily !== family.id && 'opacity-25',
            )}
            style={{ boxShadow: `inset 0 -2px 0 ${family.color}66` }}
          >
            {card[0]}
            <SuitIcon suit={card[1]!} size={11} className="" />
            {isSolved(card) && (
              <span className="absolute top-0.5 right-0.5 rounded-full bg-good p-px text-on-accent">
                <Check size={8} strokeWidth={3} aria-hidden />
              </span>
            )}
          </button>
        );
      })}
    </div>
  );
}
