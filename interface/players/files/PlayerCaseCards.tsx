/*
 * Lays the cards out in a grid of which only the rows given by `useDrawnRows` exist in the page.
 * The measured width yields the columns and the row height, and from these each card gets an
 * absolute position. One card is the stop for Tab; focus and arrow keys move it.
 */
import { type KeyboardEvent, type RefObject, useState } from 'react';
import { flushSync } from 'react-dom';
import { takeKey } from '../../kit/keys';
import { enterMainList, MAIN_LIST, useMainList } from '../../kit/mainList';
import { useIsLow } from '../../look';
import { useSize } from '../../look/useSize';
import type { ListedPlayer } from '../playersList';
import { useDrawnRows } from '../useDrawnRows';
import { useOpenPlayerDossier } from '../useOpenPlayerDossier';
import { cardGrid } from './cardGrid';
import { PlayerCaseCard } from './PlayerCaseCard';

type PlayerCaseCardsProps = { players: ListedPlayer[]; scroller: RefObject<HTMLElement | null> };

/** One stop for Tab, with arrows inside. */
export function PlayerCaseCards({ players, scroller }: PlayerCaseCardsProps) {
  const openPlayerDossier = useOpenPlayerDossier();
  const [lastKey, setLastKey] = useState('');
  // The stop is remembered by key, so it follows its player through a new order. If that player is
  // gone, or none was reached yet, the search gives -1 and the first card becomes the stop.
  const stopIndex = Math.max(
    0,
    players.findIndex(({ key }) => key === lastKey),
  );
  const [widthPx, setWidthPx] = useState(0);
  const { columns, cardWidth, gap, rowHeight } = cardGrid(widthPx, useIsLow());
  const { list, height, drawn } = useDrawnRows<HTMLDivElement>({
    count: Math.ceil(players.length / columns),
    rowHeight,
    scroller,
    stopIndex: Math.floor(stopIndex / columns),
  });
  const size = useSize(list);
  // Set while rendering, so React renders again with the right columns before it draws the cards.
  // The comparison is what ends the repetition.
  if (size.widthPx !== widthPx) setWidthPx(size.widthPx);
  useMainList(drawn.length > 0);

  const steps: Record<string, number> = { ArrowRight: 1, ArrowLeft: -1, ArrowDown: columns, ArrowUp: -columns };
  function moveByKeys(event: KeyboardEvent) {
    // With 5 columns, arrow down goes from card 7 to 12 and arrow up to 2. Past either end there
    // is no player, and the key is left alone.
    const next = players[stopIndex + (steps[event.key] ?? 0)];
    if (!steps[event.key] || !next) return;
    takeKey(event);
    // The new stop has to be in the page before the list is entered, so the update can't wait for
    // React's next batch.
    flushSync(() => setLastKey(next.key));
    enterMainList();
  }

  return (
    // biome-ignore lint/a11y/useSemanticElements: the rows of cards lie where they are drawn
    <div
      ref={list}
      role="list"
      aria-label="Case files"
      className="relative low:mt-1.5 animate-[arrive-from-below_0.3s]"
      style={{ height }}
      onKeyDown={moveByKeys}
      {...MAIN_LIST}
    >
      {/* Not in rows: whoever moves to another one would lose the keyboard. */}
      {drawn.flatMap(({ index: row, top }) =>
        players.slice(row * columns, (row + 1) * columns).map((player, column) => (
          <div
            key={player.key}
            className="absolute"
            style={{ top, left: column * (cardWidth + gap), width: cardWidth }}
          >
            <PlayerCaseCard
              player={player}
              place={row * columns + column}
              isTabStop={row * columns + column === stopIndex}
              onOpen={openPlayerDossier}
              onReached={setLastKey}
            />
          </div>
        )),
      )}
    </div>
  );
}
