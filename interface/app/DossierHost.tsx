import { useEffect } from 'react';
import { loadable } from '../kit/loadable';
import { playerDossier } from '../opponents/playerDossier';

const PlayerDossierDrawer = loadable(() => import('../dossiers'))('PlayerDossierDrawer');

/** Opens the file of an opponent for whoever asks, such as a seat at the table. Its code comes with the first one. */
export function DossierHost() {
  const { isOpen, options } = playerDossier.useState();
  useEffect(playerDossier.host, []);
  if (!options) return null;
  return <PlayerDossierDrawer {...options} isOpen={isOpen} onClose={() => playerDossier.answer()} />;
}
