import { Component, type ReactNode, useEffect } from 'react';
import { loadable } from '../kit/loadable';
import { playerDossier } from '../opponents/playerDossier';
import { tellFailure } from '../toasts/failures';

const PlayerDossierDrawer = loadable(() => import('../dossiers'))('PlayerDossierDrawer');

/** Opens the file of an opponent for whoever asks, such as a seat at the table. Its code comes with the first one. */
export function DossierHost() {
  const { isOpen, options, request } = playerDossier.useState();
  useEffect(playerDossier.host, []);
  if (!options) return null;
  return (
    <DossierBoundary key={request}>
      <PlayerDossierDrawer {...options} isOpen={isOpen} onClose={() => playerDossier.answer()} />
    </DossierBoundary>
  );
}

/** A file that breaks leaves the screen below it standing. Whoever asks again has it drawn again. */
class DossierBoundary extends Component<{ children: ReactNode }> {
  override state = { isBroken: false };

  static getDerivedStateFromError = () => ({ isBroken: true });

  override componentDidCatch() {
    playerDossier.answer();
    tellFailure("This player's file can't be shown right now. Try again.");
  }

  override render() {
    return this.state.isBroken ? null : this.props.children;
  }
}
