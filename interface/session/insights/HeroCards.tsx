import { PlayingCard } from '../../table/cards/PlayingCard';
import type { CardSize } from '../../table/cards/playingCard.view';

/** The hand that something is told about. */
export const HeroCards = ({ cards, size = 'md' }: { cards: string[]; size?: CardSize }) => (
  <span className="flex gap-1">
    {cards.map(card => (
      <PlayingCard key={card} card={card} size={size} variant="review" />
    ))}
  </span>
);
