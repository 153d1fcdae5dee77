/*
 * Draws a row for each look and, in it, a card for each size.
 */
import { PlayingCard } from '../../../interface/table';
import type { CardSize } from '../../../interface/table/cards/playingCard.view';

const SIZES: CardSize[] = ['xs', 'sm', 'md', 'lg', 'xl', '2xl', 'immersive'];
/**
 * Paired with `SIZES` by index, so it must be at least as long: the third column is `md` with
 * `9c`.
 */
const CARDS = ['Ah', 'Td', '9c', 'Ks', 'Qh', 'Jd', '2s'];
const FACES = [
  {},
  { fourColorDeck: true },
  { variant: 'review' },
  { variant: 'review', fourColorDeck: true },
  { hidden: true },
] as const;

export const Scene = () =>
  FACES.map(face => (
    <div key={JSON.stringify(face)} className="flex flex-wrap items-end gap-2">
      {SIZES.map((size, place) => (
        <PlayingCard key={size} card={CARDS[place]} size={size} {...face} />
      ))}
    </div>
  ));
