/*
 * Asks through the bridge whether this version is still supported and holds its children back
 * until the answer is there. The answer then lets them through or puts a notice in their place,
 * with a message, the minimum version and a download button as far as these are known.
 */
import { Download, TriangleAlert } from 'lucide-react';
import type { ReactNode } from 'react';
import type { VersionSupport } from '../../../bridge/requests';
import { useLoaded } from '../../kit/latest';
import { Button } from '../../pieces/Button';
import { Emblem } from '../../pieces/Emblem';
import { outside } from '../../service/outside';
import { StartSpinner } from './StartSpinner';

/**
 * Defined outside the component, so that useLoaded gets the same function on every render.
 */
const checkMinVersion = () => window.ostelvan.updater.checkMinVersion();

/** Keeps a version from running that the service no longer supports. A check that fails holds up nobody. */
export function MinVersionGate({ children }: { children: ReactNode }) {
  const { data, loading } = useLoaded(checkMinVersion);
  if (loading) return <StartSpinner />;
  // Only an explicit false blocks. Without data the comparison fails and the children are drawn.
  return data?.supported === false ? <UnsupportedVersion {...data} /> : children;
}

/**
 * The default address steps in only when downloadUrl is undefined. An empty one stays empty and
 * leaves the button out.
 */
function UnsupportedVersion({ message, minVersion, downloadUrl = outside.downloadUrl }: VersionSupport) {
  return (
    <main className="grid h-full place-items-center overflow-y-auto bg-ground p-8">
      <div className="flex max-w-md flex-col items-center gap-4 text-center">
        <Emblem size={56} />
        <span className="mt-4 grid size-12 place-items-center rounded-full bg-caution/12 text-caution">
          <TriangleAlert size={20} strokeWidth={1.75} aria-hidden />
        </span>
        <h1 className="type-title">This version is no longer supported</h1>
        {message && <p className="text-text-2">{message}</p>}
        {minVersion && <p className="type-small text-text-2">Minimum required version: {minVersion}</p>}
        {downloadUrl && (
          <Button
            look="main"
            icon={Download}
            className="mt-2"
            onClick={() => window.ostelvan.shell.openExternal(downloadUrl)}
          >
            Download Update
          </Button>
        )}
      </div>
    </main>
  );
}
