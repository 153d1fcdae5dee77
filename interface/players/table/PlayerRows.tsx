import { type KeyboardEvent, useState } from 'react';
import { flushSync } from 'react-dom';
import { enterMainList, MAIN_LIST, useMainList } from '../../kit/mainList';
import { rowByKey } from '../../kit/rows';
import type { ListedPlayer } from '../playersList';
import { useOpenPlayerDossier } from '../useOpenPlayerDossier';
import { PLAYER_COLUMNS, PlayerTableRow } from './PlayerTableRow';

const FIGURES = ['VPIP', 'PFR', '3bet', 'AF', 'BB/100', 'Hands'];

/** The table itself. Its head stays in view below the filters. */
export function PlayerRows({ players }: { players: ListedPlayer[] }) {
  const openPlayerDossier = useOpenPlayerDossier();
  const [stopKey, setStopKey] = useState('');
  useMainList();
  const stopIndex = Math.max(
    0,
    players.findIndex(({ key }) => key === stopKey),
  );

  function moveByKeys(event: KeyboardEvent) {
    const index = rowByKey(event.key, stopIndex, players.length);
    if (index === null) return;
    event.preventDefault();
    flushSync(() => setStopKey(players[index]!.key));
    enterMainList();
  }

  return (
    <table aria-label="Players" className="block" onKeyDown={moveByKeys} {...MAIN_LIST}>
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
      <tbody className="block">
        {players.map((player, index) => (
          <PlayerTableRow
            key={player.key}
            player={player}
            index={index}
            isTabStop={index === stopIndex}
            onOpen={openPlayerDossier}
            onReached={setStopKey}
          />
        ))}
      </tbody>
    </table>
  );
}
