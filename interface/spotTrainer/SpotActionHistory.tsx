/*
 * Lists the actions that led to the decision, in step with the replay: the store's `shownRows`
 * says how many of `rows` have been reached. Preflop play is summed up in a sentence above the
 * list where one can be made. When the replay ends, a last row stands for the player's own move,
 * first as a question mark and then as his answer.
 */
import { useStore } from 'zustand';
import type { SpotLineRow } from '../../drills/spotRows';
import { displaySeat } from '../drillSpots';
import { classes } from '../look';
import { answerLabel, preflopSentence } from './actionHistory.view';
import { isReplaying, type Trainer } from './trainer';

/**
 * The most action rows in the list at once; the player's own row comes on top of these.
 */
const SHOWN_ROWS = 5;

/** How the hand came to the decision, row by row while it is played on the table. */
export function SpotActionHistory({ trainer }: { trainer: Trainer }) {
  const state = useStore(trainer.store);
  const { spot, rows, shownRows, answer } = state;
  if (!spot) return null;
  const isPlaying = isReplaying(state);
  const preflop = preflopSentence(spot);
  // The first slice drops what hasn't been played yet, the second keeps the latest rows. With 9
  // rows and `shownRows` at 7, rows 0 to 6 are played and rows 2 to 6 are listed. The street
  // headings compare with this cut list, so the top row gets its heading even if its street began
  // earlier, unless it is preflop.
  const shown = rows.slice(0, shownRows).slice(-SHOWN_ROWS);
  // Null until the player has answered, which is what switches the last row from its prompt to his
  // action.
  const own = answer && answerLabel(answer, spot.bbSizeChips);
  return (
    <section aria-label="Action History" className="type-small">
      {preflop && (
        <>
          <h3 className="type-caption text-text-2">Preflop Action</h3>
          <p className="mt-1 mb-5 text-text-2">{preflop}</p>
        </>
      )}
      <h3 className="type-caption flex items-center gap-2 text-text-2">
        Action History
        {isPlaying && <PulsingDots />}
      </h3>
      <ol className="mt-2 space-y-1">
        {shown.map((row, place) => (
          <li key={row.id} className="animate-[arrive_0.25s_backwards]">
            {row.street !== 'preflop' && row.street !== shown[place - 1]?.street && (
              <p className="type-caption mt-2 mb-1 border-line border-t pt-2 text-text-2">{row.street}</p>
            )}
            <Row {...row} />
          </li>
        ))}
        {!isPlaying && (
          <li
            className={classes(
              'flex h-9 items-center gap-2 rounded-lg border px-2.5 font-medium',
              own ? 'border-line bg-card' : 'border-accent/40 bg-accent/10',
            )}
          >
            <span>{displaySeat(spot.heroPosition ?? 'Hero')}</span>
            <span className={own ? '' : 'text-text-2'}>{own?.action ?? 'Your Action'}</span>
            <span className="ml-auto">{own ? own.amount : <span className="animate-pulse text-accent">?</span>}</span>
          </li>
        )}
      </ol>
    </section>
  );
}

/**
 * Blinds and folds are plain lines of text, while the other actions get a card with the amount at
 * its right end. Checks and calls are dimmed there, so that bets and raises stand out.
 */
function Row({ position, action, amount, isBlind, isFold, isHero }: SpotLineRow) {
  const seat = <span className={isHero ? 'font-semibold text-accent' : ''}>{displaySeat(position)}</span>;
  if (isBlind || isFold) {
    return (
      <p className="px-2.5 text-text-2">
        {seat} {isBlind ? `posts ${amount}` : 'folds'}
      </p>
    );
  }
  return (
    <p className="flex h-8 items-center gap-2 rounded-lg bg-card px-2.5">
      {seat}
      <span className={action === 'Check' || action === 'Call' ? 'text-text-2' : 'font-medium'}>{action}</span>
      <span className="ml-auto">{amount}</span>
    </p>
  );
}

/**
 * The delays of 0, 150 and 300 ms make the pulse run from left to right.
 */
export const PulsingDots = () => (
  <span className="flex gap-1" aria-hidden>
    {[0, 1, 2].map(place => (
      <span
        key={place}
        className="size-1 animate-pulse rounded-full bg-text-2"
        style={{ animationDelay: `${place * 150}ms` }}
      />
    ))}
  </span>
);
