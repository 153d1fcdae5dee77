/*
 * Draws the line that opens a street of the reveal: its name in ordinary case, a thin rule, the
 * board cards if there are some, and the pot in big blinds with one decimal.
 */
import { capitalized } from '../../../words/forms';
import { PlayingCard } from '../../table';
import type { RevealStreet } from './revealTimeline';

export const RevealStreetHeader = ({ street, board, potBB }: RevealStreet) => (
  <p className="flex h-10 items-center gap-3">
    <span className="type-caption text-text-2">{capitalized(street.toLowerCase())}</span>
    <span className="h-px flex-1 bg-line" />
    {board.length > 0 && (
      <span className="flex gap-0.5">
        {board.map(card => (
          <PlayingCard key={card} card={card} size="xs" variant="review" />
        ))}
      </span>
    )}
    <span className="type-small min-w-12 text-right text-text-2">{potBB.toFixed(1)}bb</span>
  </p>
);
