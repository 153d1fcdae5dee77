/*
 * Edits the two hole cards, each a button that opens a picker below. `slot` names the card being
 * changed, or is null while no picker is open. The cards themselves belong to the caller: a choice
 * goes up as a new object through `onChange`.
 */
import { useRef, useState } from 'react';
import type { HoleCards } from '../../../handHistory/parsedHand';
import type { Card } from '../../../poker/cards';
import { classes } from '../../look';
import { PlayingCard } from '../../table';
import { CardPicker } from './CardPicker';

/**
 * The order decides which is called the first and which the second card, and `Slot` is derived
 * from it.
 */
const SLOTS = ['card1', 'card2'] as const;
type Slot = (typeof SLOTS)[number];

type HoleCardsEditorProps = {
  cards: Partial<HoleCards>;
  /**
   * Shown as taken in the picker, so that no card of the board can be chosen for the hand.
   */
  boardCards: readonly Card[];
  onChange: (cards: Partial<HoleCards>) => void;
};

export function HoleCardsEditor({ cards, boardCards, onChange }: HoleCardsEditorProps) {
  const [slot, setSlot] = useState<Slot | null>(null);
  const buttons = useRef<Partial<Record<Slot, HTMLButtonElement | null>>>({});
  // Taken as well while the picker is open: with "Ah" as `card1` and `slot` at `card2`, "Ah" can't
  // be chosen again. The card in the open slot itself stays free.
  const otherCard = cards[slot === 'card1' ? 'card2' : 'card1'];
  // The focus goes back to the button that opened the picker. `slot` still has its old value here,
  // although it has just been set to null.
  const close = () => {
    setSlot(null);
    buttons.current[slot!]?.focus();
  };

  return (
    <div>
      <div className="flex gap-2">
        {SLOTS.map((own, place) => (
          <button
            key={own}
            ref={button => {
              buttons.current[own] = button;
            }}
            type="button"
            aria-label={`Your ${place === 0 ? 'first' : 'second'} card: ${cards[own] ?? 'unknown'}. Change it`}
            aria-expanded={slot === own}
            onClick={() => setSlot(slot === own ? null : own)}
            className={classes(
              'rounded-lg ring-offset-2 ring-offset-ground transition hover:brightness-110',
              slot === own && 'ring-2 ring-accent',
            )}
          >
            <PlayingCard card={cards[own]} size="lg" />
          </button>
        ))}
      </div>
      {slot && (
        <div className="mt-3">
          <CardPicker
            key={slot}
            selectedCards={[...boardCards, ...(otherCard ? [otherCard] : [])]}
            current={cards[slot]}
            onSelect={card => {
              // Replaces one card and leaves the other as it was, even if it is missing.
              onChange({ ...cards, [slot]: card });
              close();
            }}
            onClose={close}
          />
        </div>
      )}
    </div>
  );
}
