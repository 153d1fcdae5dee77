import { Download, X } from 'lucide-react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { Button } from '../pieces/Button';
import { IconButton } from '../pieces/IconButton';
import { ProgressBar } from '../pieces/ProgressBar';
import { updateBannerView } from './updateBanner.view';
import { createUpdateFollower } from './updateFollower';

const updater = createUpdateFollower();
const dismissal = createStore(() => ({ isDismissed: false }));

/** The banner stands in the title bar of each screen and tells the same in all of them. */
export const startUpdateBanner = updater.follow;

/** Tells of a new version: how far it is loaded, and that it can be started. Once dismissed, it stays away. */
export function UpdateBanner() {
  const view = updateBannerView(useStore(updater.store));
  const { isDismissed } = useStore(dismissal);
  return (
    <div role="status" className="@container flex min-w-0 flex-1 justify-end">
      {view && !isDismissed && (
        <div
          title={view.text}
          className="type-small relative flex h-8 min-w-0 items-center gap-2 rounded-lg bg-accent/12 pl-2.5"
        >
          <Download size={16} strokeWidth={1.75} className="shrink-0 text-accent @max-[400px]:hidden" aria-hidden />
          <span className="truncate @max-[400px]:sr-only">{view.text}</span>
          <span className="truncate @min-[400px]:hidden" aria-hidden>
            {view.short}
          </span>
          {view.pct === null ? (
            <>
              <Button look="main" className="h-7! shrink-0 px-2.5!" onClick={updater.quitAndInstall}>
                Restart Now
              </Button>
              <IconButton icon={X} label="Dismiss" onClick={() => dismissal.setState({ isDismissed: true })} />
            </>
          ) : (
            <ProgressBar label="Download" pct={view.pct} className="mr-2.5 w-32 shrink-0 @max-[400px]:w-10" />
          )}
        </div>
      )}
    </div>
  );
}
