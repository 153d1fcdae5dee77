/*
 * Draws the About panel: the app's version and platform, the state of updates, and the credits.
 * The version is loaded through the bridge, the platform is read from it directly during render.
 * The update card keeps no state of its own but takes it, and both of its actions, from
 * `useUpdater`.
 */
import { RefreshCw, RotateCw } from 'lucide-react';
import { useLoaded } from '../kit/latest';
import { classes } from '../look/classes';
import { Button } from '../pieces/Button';
import { Card } from '../pieces/Card';
import { Emblem } from '../pieces/Emblem';
import { useUpdater } from '../updates';
import { updateStatusView } from './aboutSection.view';
import { PortraitCredits } from './PortraitCredits';
import { PanelHeader } from './parts';

/**
 * Stands outside the component so that `useLoaded` gets the same function on each render.
 */
const readVersion = () => window.ostelvan.updater.getVersion();

export function AboutSection() {
  // Until the version is there, or when it is empty, three dots take its place.
  const { data: version } = useLoaded(readVersion);
  return (
    <>
      <PanelHeader title="About" accent="Ostelvan">
        App information and credits
      </PanelHeader>
      <Card>
        <div className="flex items-center gap-4">
          <Emblem size={40} />
          <div>
            <p className="font-semibold">Ostelvan Desktop</p>
            <p className="type-small text-text-2">AI-Powered Poker Analysis</p>
          </div>
        </div>
        <dl className="type-small mt-6 grid grid-cols-[1fr_auto] gap-y-2 [&>dd]:text-right">
          <dt className="text-text-2">Version</dt>
          <dd className="font-mono">{version || '...'}</dd>
          <dt className="text-text-2">Platform</dt>
          <dd>{window.ostelvan.platform.name || 'Unknown'}</dd>
        </dl>
      </Card>
      <SoftwareUpdates />
      <PortraitCredits />
      <Card className="type-small text-center text-text-2">Made with love for poker players</Card>
    </>
  );
}

/**
 * Offers one button at a time. Once an update is downloaded it restarts the app, before that it
 * checks for one, and it is disabled while a check or download is running.
 */
function SoftwareUpdates() {
  // The two actions are split off, so that `updateStatusView` gets just the remaining state to
  // choose text and tone.
  const { checkForUpdates, quitAndInstall, ...state } = useUpdater();
  const { status } = state;
  const { text, tone } = updateStatusView(state);
  return (
    <Card className="flex flex-wrap items-center justify-between gap-4">
      <div className="type-small min-h-10">
        <p className="font-medium">Software Updates</p>
        <p role="status" className={tone}>
          {text}
        </p>
      </div>
      {status === 'downloaded' ? (
        <Button look="main" icon={RotateCw} onClick={quitAndInstall}>
          Restart Now
        </Button>
      ) : (
        <Button onClick={checkForUpdates} disabled={status === 'checking' || status === 'downloading'}>
          <RefreshCw
            size={16}
            strokeWidth={1.75}
            className={classes(status === 'checking' && 'animate-spin')}
            aria-hidden
          />
          Check for Updates
        </Button>
      )}
    </Card>
  );
}
