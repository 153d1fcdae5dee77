/*
 * Draws the table of opponents and moves through it by keyboard. One row is the tab stop,
 * remembered by its player's key. Its index goes to useDrawnRows, which keeps that row drawn even
 * when it is scrolled far away. Focus on a row reports its key back, so mouse and keys share the
 * same stop.
 */
import { type KeyboardEvent, type RefObject, useState } from 'react';
import { flushSync } from 'react-dom';
import { takeKey } from '../../kit/keys';
import { enterMainList, MAIN_LIST, useMainList } from '../../kit/mainList';
import { rowByKey } from '../../kit/rows';
import type { ListedPlayer } from '../playersList';
import { useDrawnRows } from '../useDrawnRows';
import { useOpenPlayerDossier } from '../useOpenPlayerDossier';
import { PLAYER_COLUMNS, PlayerTableRow, ROW_HEIGHT } from './PlayerTableRow';

const FIGURES = ['VPIP', 'PFR', '3bet', 'AF', 'BB/100', 'Hands'];

type PlayerRowsProps = { players: ListedPlayer[]; scroller: RefObject<HTMLElement | null> };

/** The table itself. Its head stays in view below the filters. */
export function PlayerRows({ players, scroller }: PlayerRowsProps) {
  const openPlayerDossier = useOpenPlayerDossier();
  // A key and not an index, so that the stop follows its player when the list is sorted or
  // filtered anew.
  const [stopKey, setStopKey] = useState('');
  // A key that isn't in the list, as the empty one at first, gives -1, which becomes 0: the first
  // row is the stop.
  const stopIndex = Math.max(
    0,
    players.findIndex(({ key }) => key === stopKey),
  );
  const { list, height, drawn } = useDrawnRows<HTMLTableSectionElement>({
    count: players.length,
    rowHeight: ROW_HEIGHT,
    scroller,
    stopIndex,
  });
  useMainList(drawn.length > 0);

  function moveByKeys(event: KeyboardEvent) {
    // Null is a key that moves nothing; such an event is left as it is.
    const index = rowByKey(event.key, stopIndex, players.length);
    if (index === null) return;
    takeKey(event);
    // Without flushSync React would put off the change until the handler is over, and
    // enterMainList would still find the old row as the tab stop, with the new one perhaps not
    // drawn.
    flushSync(() => setStopKey(players[index]!.key));
    enterMainList();
  }

  return (
    <table
      aria-label="Players"
      aria-rowcount={players.length + 1}
      className="block"
      onKeyDown={moveByKeys}
      {...MAIN_LIST}
    >
      <thead className="sticky top-[60px] z-10 block rounded-lg bg-raised low:top-12">
        <tr className={`type-caption h-9 text-text-2 ${PLAYER_COLUMNS}`}>
          <th className="text-left">Player</th>
          {FIGURES.map(figure => (
            <th key={figure} className="text-right">
              {figure}
            </th>
          ))}
        </tr>
      </thead>
      <tbody ref={list} className="relative block animate-[arrive-from-below_0.3s]" style={{ height }}>
        {drawn.map(({ index, top }) => {
          const player = players[index]!;
          return (
            <PlayerTableRow
              key={player.key}
              player={player}
              top={top}
              isTabStop={index === stopIndex}
              onOpen={openPlayerDossier}
              onReached={setStopKey}
            />
          );
        })}
      </tbody>
    </table>
  );
}
