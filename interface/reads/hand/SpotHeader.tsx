// Only the gallery shows this.
import type { ReactNode } from 'react';
import type { ReadOutlook } from '../../../reads/outlook/buildReadOutlook';
import { PlayingCard } from '../../table';

/**
 * `embedded` leaves just the line of text: the bet goes away together with the cards, because all
 * three columns sit in the same block.
 */
type SpotHeaderProps = {
  /**
   * Each card is its own React key, so neither the hand nor the board may hold the same card
   * twice. An empty `bet` leaves out its column.
   */
  header: ReadOutlook['header'];
  /** The cards lie beside the card already. */
  embedded: boolean;
};

/** Where the hand stands. */
export const SpotHeader = ({ header: { line, hero, board, bet }, embedded }: SpotHeaderProps) => (
  <header className="space-y-3">
    <p className="type-caption text-text-2">{line}</p>
    {!embedded && (
      <div className="flex flex-wrap items-end gap-5">
        <Cards caption="you">
          {hero.map(card => (
            <PlayingCard key={card} card={card} size="md" variant="review" />
          ))}
        </Cards>
        <Cards caption="board">
          {board.map(card => (
            <PlayingCard key={card} card={card} size="md" variant="review" />
          ))}
        </Cards>
        {bet && (
          <Cards caption="his bet">
            <span className="type-small rounded-full bg-white/5 px-3 py-1 font-bold">{bet}</span>
          </Cards>
        )}
      </div>
    )}
  </header>
);

/**
 * Puts a caption under whatever it is given, which for the bet is a pill of text and not a card.
 */
const Cards = ({ caption, children }: { caption: string; children: ReactNode }) => (
  <figure>
    <div className="flex gap-1">{children}</div>
    <figcaption className="type-caption mt-1 text-text-2">{caption}</figcaption>
  </figure>
);
