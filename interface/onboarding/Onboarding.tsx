import { FolderSync, Upload } from 'lucide-react';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { pickHands } from '../app/imports/pickHands';
import { runBulkImport } from '../app/imports/runBulkImport';
import { Button } from '../app/pieces/Button';
import { Card } from '../app/pieces/Card';
import { Emblem } from '../app/pieces/Emblem';
import { Select } from '../app/pieces/Select';
import { ROOM_FOLDER_DEFAULTS } from '../app/sessions/rooms';

const ROOMS = ROOM_FOLDER_DEFAULTS.map(({ id, name }) => ({ value: id, label: name }));

/** The first run: where the hands come from. */
export function Onboarding() {
  const [room, setRoom] = useState('pokerstars');
  const [error, setError] = useState<string | null>(null);
  const navigate = useNavigate();

  async function finish() {
    await window.ostelvan.db
      .setPreference('onboarding_complete', 'true')
      .catch(reason => console.error('[Onboarding] The first run will come again (non-fatal):', reason));
    dispatchEvent(new Event('onboarding-complete'));
    navigate('/', { replace: true });
  }

  /** Leads on when `bringIn` has begun to bring in hands, and stays when the user has chosen nothing. */
  const choose = (bringIn: () => Promise<boolean>) => async () => {
    setError(null);
    try {
      if (await bringIn()) await finish();
    } catch (reason) {
      setError((reason as Error).message);
    }
  };

  const watchFolder = choose(async () => {
    const [folder] = (await window.ostelvan.dialog.selectFolder(room)).filePaths;
    if (!folder) return false;
    const watching = await window.ostelvan.watcher.start(room, folder);
    if (watching.success) return true;
    console.error('[Onboarding] No watch:', watching.error);
    throw new Error("This folder can't be watched. Please choose another one.");
  });

  const importFolder = choose(async () => {
    const paths = await pickHands('folder');
    if (paths.length === 0) return false;
    // The import goes on while the user looks around. The banner tells how it goes.
    runBulkImport(paths, 'unknown', 'onboarding').catch(reason => console.error('Failed to import:', reason));
    return true;
  });

  return (
    <main className="h-full overflow-y-auto bg-ground">
      <div className="mx-auto flex min-h-full max-w-xl flex-col justify-center gap-6 p-8">
        <Emblem size={48} />
        <div>
          <h1 className="type-heading">
            Bring in your <span className="text-accent">hands.</span>
          </h1>
          <p className="mt-2 text-balance text-text-2">
            Your poker site writes every hand that you play into a folder on this computer.
          </p>
        </div>
        <Card>
          <h2 className="type-title">Watch that folder</h2>
          <p className="mt-1 text-text-2">New sessions show up by themselves after you play.</p>
          <div className="mt-4 flex flex-wrap gap-2">
            <Select label="Poker site" isLabelHidden value={room} onChange={setRoom} options={ROOMS} className="w-44" />
            <Button look="main" icon={FolderSync} onClick={watchFolder}>
              Choose its folder
            </Button>
          </div>
          {error && (
            <p role="alert" className="type-small mt-4 text-bad">
              {error}
            </p>
          )}
        </Card>
        <div className="flex flex-wrap justify-between gap-2">
          <Button icon={Upload} onClick={importFolder}>
            Import a folder once
          </Button>
          <Button look="quiet" onClick={finish}>
            Skip for now
          </Button>
        </div>
      </div>
    </main>
  );
}
