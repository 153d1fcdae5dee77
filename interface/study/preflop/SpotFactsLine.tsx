/*
 * Writes a spot as a row of facts with dots between them, followed by the board as small cards.
 * The words come from spotFacts; without a card, InlineStudyCard draws nothing.
 */
import { Fragment } from 'react';
import type { ChartSpot } from '../../solves/handSolver';
import { PlayingCard } from '../../table';
import { spotFacts } from './chartRange';

/** A card in a line of text. */
export const InlineStudyCard = ({ card }: { card?: string | null }) =>
  card ? (
    <span className="inline-block align-middle">
      <PlayingCard card={card} size="xs" variant="review" />
    </span>
  ) : null;

/** The spot in one line. Keeps its height until it is known. */
export function SpotFactsLine({ spot }: { spot?: ChartSpot | null }) {
  // The paragraph is drawn even without a spot, so that its minimum height holds the place. The
  // dot before the board needs no check, because spotFacts gives at least the game.
  return (
    <p className="type-small mt-1 flex min-h-8 flex-wrap items-center gap-x-2 text-text-2">
      {spot &&
        spotFacts(spot).map((fact, place) => (
          <Fragment key={fact}>
            {place > 0 && <span className="text-text-3">·</span>}
            {fact}
          </Fragment>
        ))}
      {spot && spot.board.length > 0 && (
        <>
          <span className="text-text-3">·</span>
          <span className="inline-flex gap-0.5">
            {spot.board.map(card => (
              <InlineStudyCard key={card} card={card} />
            ))}
          </span>
        </>
      )}
    </p>
  );
}
