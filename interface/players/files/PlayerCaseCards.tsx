import { useState } from 'react';
import { MAIN_LIST, useMainList } from '../../kit/mainList';
import { moveByArrows } from '../../pieces/chooseByArrows';
import type { ListedPlayer } from '../playersList';
import { useOpenPlayerDossier } from '../useOpenPlayerDossier';
import { CARD_GRID } from './cardGrid';
import { PlayerCaseCard } from './PlayerCaseCard';

/** One stop for Tab, with arrows inside. */
export function PlayerCaseCards({ players }: { players: ListedPlayer[] }) {
  const openPlayerDossier = useOpenPlayerDossier();
  const [lastKey, setLastKey] = useState('');
  useMainList();
  const stopKey = players.some(({ key }) => key === lastKey) ? lastKey : players[0]!.key;
  return (
    <ul aria-label="Case files" className={CARD_GRID} onKeyDown={moveByArrows} {...MAIN_LIST}>
      {players.map((player, index) => (
        <PlayerCaseCard
          key={player.key}
          player={player}
          caseIndex={index}
          isTabStop={player.key === stopKey}
          onOpen={openPlayerDossier}
          onReached={setLastKey}
        />
      ))}
    </ul>
  );
}
