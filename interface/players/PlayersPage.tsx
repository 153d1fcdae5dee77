/*
 * Shows the opponents in one of two views and remembers which one was chosen. The chosen view is
 * drawn inside the gate and gets the switch button as a prop, so that it can place the button in
 * its own header. The drawer and the sign-in question stand beside the gate. The drawer follows
 * the address: it is open exactly while the route carries a name.
 */
import { FileUser, type LucideIcon, Table2 } from 'lucide-react';
import { useEffect, useState } from 'react';
import { useParams } from 'react-router';
import { useStore } from 'zustand';
import { SignInPrompt } from '../account/SignInPrompt';
import { AnalysisGate } from '../caseFiles';
import { useGlobalShortcuts } from '../commands/useGlobalShortcuts';
import { PlayerDossierDrawer } from '../dossiers';
import { importHands } from '../imports/importHands';
import { readLocal, writeLocal } from '../kit/localStore';
import { Button } from '../pieces/Button';
import { PlayersDossierView } from './files/PlayersDossierView';
import { PlayersTable } from './table/PlayersTable';
import { signInQuestion, useClosePlayerDossier } from './useOpenPlayerDossier';

const PLAYERS_VIEW_KEY = 'ostelvan:players:design';
type View = 'v1' | 'v2';

/** Where the button leads from each view. */
const OTHER: Record<View, { view: View; label: string; title: string; icon: LucideIcon }> = {
  v2: { view: 'v1', label: 'TABLE', title: 'Switch to table view', icon: Table2 },
  v1: { view: 'v2', label: 'DOSSIER', title: 'Switch to dossier view', icon: FileUser },
};

/** Everybody the hero has played against, as case files or as a table. */
export function PlayersPage() {
  // The stored choice is read once, on mount. Whatever isn't 'v1', a missing entry included, gives
  // the dossier view.
  const [view, setView] = useState<View>(() => (readLocal(PLAYERS_VIEW_KEY) === 'v1' ? 'v1' : 'v2'));
  useGlobalShortcuts({ onImport: importHands });
  const { name } = useParams();
  const close = useClosePlayerDossier();
  const other = OTHER[view];
  function change() {
    setView(other.view);
    writeLocal(PLAYERS_VIEW_KEY, other.view);
  }
  const viewSwitch = (
    <Button icon={other.icon} title={other.title} onClick={change} className="h-8 px-3 font-mono text-[11px]">
      {other.label}
    </Button>
  );

  return (
    <>
      <AnalysisGate>
        {view === 'v2' ? <PlayersDossierView viewSwitch={viewSwitch} /> : <PlayersTable viewSwitch={viewSwitch} />}
      </AnalysisGate>
      <PlayerDossierDrawer playerName={name ?? null} isOpen={Boolean(name)} onClose={close} variant={view} />
      <SignInQuestion />
    </>
  );
}

function SignInQuestion() {
  const { isAsked } = useStore(signInQuestion);
  // The effect does nothing on mount and returns the closing function as its cleanup. The question
  // lives in a store that outlasts this page, so without this it would still be open on the next
  // visit.
  useEffect(() => closeSignInQuestion, []);
  return (
    <SignInPrompt
      isOpen={isAsked}
      onClose={closeSignInQuestion}
      title="Sign in to open case files"
      lead="Create a free account to read what is known of your opponents."
    />
  );
}

const closeSignInQuestion = () => signInQuestion.setState({ isAsked: false });
