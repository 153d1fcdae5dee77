/*
 * Edits the hole cards and the board as one flat list, in which the index says which card is
 * meant. `place` holds the index of the card whose picker is open, so there is one picker at most.
 * A choice goes up as a new list through `onChange`, and the cards shown are those that come back
 * as props.
 */
import { useRef, useState } from 'react';
import type { Card } from '../../../poker/cards';
import { classes } from '../../look';
import { PlayingCard } from '../../table';
import { CardPicker } from './CardPicker';
import { CheckSection } from './CheckSection';

/**
 * Runs parallel to `cards`: 0 and 1 are the hand, 2 to 4 the flop, 5 the turn and 6 the river. The
 * names also serve as React keys, so they have to differ.
 */
const NAMES = [
  ...['Your first card', 'Your second card'],
  ...['First card of the flop', 'Second card of the flop', 'Third card of the flop', 'The turn', 'The river'],
];
const OWN = 2;

type CardsEditorProps = {
  /** The player's two, and then those of the board. */
  cards: readonly (Card | undefined)[];
  position: string;
  /**
   * Gets the whole list, with unknown cards still in it as undefined, so that every index keeps
   * its meaning.
   */
  onChange: (cards: (Card | undefined)[]) => void;
};

/** The player's cards and the board. A press on one of them opens a picker below them all. */
export function CardsEditor({ cards, position, onChange }: CardsEditorProps) {
  // Place 0 is a real card, so checks must compare with null. The number is also the picker's key:
  // going straight from one card to another mounts a new picker, which focuses afresh.
  const [place, setPlace] = useState<number | null>(null);
  const buttons = useRef<(HTMLButtonElement | null)[]>([]);
  // Hands the focus back to the card's button, as the picker that held it disappears. `place` is
  // still the old index here, because setting state doesn't change the value this render has
  // captured.
  const close = () => {
    setPlace(null);
    buttons.current[place!]?.focus();
  };
  const buttonOf = (own: number) => (
    <button
      key={NAMES[own]}
      ref={button => {
        buttons.current[own] = button;
      }}
      type="button"
      aria-label={`${NAMES[own]}: ${cards[own] ?? 'unknown'}. Change it`}
      aria-expanded={place === own}
      onClick={() => setPlace(place === own ? null : own)}
      className={classes(
        'rounded-lg ring-offset-2 ring-offset-ground transition hover:brightness-110',
        place === own && 'ring-2 ring-accent',
      )}
    >
      <PlayingCard card={cards[own]} size={own < OWN ? 'lg' : 'md'} />
    </button>
  );
  // Indexes are sliced instead of cards, so the board keeps its true places: five cards give 0 to
  // 4, and the board part is 2, 3, 4.
  const places = [...cards.keys()];

  return (
    <div>
      <div className="flex flex-wrap gap-x-8 gap-y-4">
        <CheckSection title="Your hand">
          <div className="flex gap-2">{places.slice(0, OWN).map(buttonOf)}</div>
          <p className="mt-1 font-medium">{position}</p>
        </CheckSection>
        {cards.length > OWN && (
          <CheckSection title="Board">
            <div className="flex gap-1.5">{places.slice(OWN).map(buttonOf)}</div>
          </CheckSection>
        )}
      </div>
      {place !== null && (
        <div className="mt-3">
          <CardPicker
            key={place}
            selectedCards={cards.filter((card): card is Card => card !== undefined && card !== cards[place])}
            current={cards[place]}
            onSelect={card => {
              onChange(cards.with(place, card));
              close();
            }}
            onClose={close}
          />
        </div>
      )}
    </div>
  );
}
