/*
 * Tests the update follower together with the banner text made from its state, without a real
 * updater. A fake page bridge keeps the listeners that `follow` registers, and the tests call them
 * by name to play the updater's events. So `follow` has to run before any event is sent.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { UpdateInfo } from '../../bridge/requests';
import { givePageBridge } from '../../testing/pageBridge';
import { updateBannerView } from './updateBanner.view';
import { createUpdateFollower } from './updateFollower';

const INFO = { version: '2.0.0', releaseDate: '2027-01-01' };
const checkForUpdates = vi.fn<() => Promise<UpdateInfo | null>>();
/**
 * The payloads differ from event to event, so listeners are typed with `never`, and each call
 * below needs a cast.
 */
let events: Record<string, (data: never) => void>;

beforeEach(() => {
  events = {};
  // Keeps one listener per name; a second subscription would replace the first.
  const hear = (name: string) => (listener: (data: never) => void) => {
    events[name] = listener;
    return () => true;
  };
  givePageBridge({
    updater: {
      checkForUpdates,
      onUpdateAvailable: hear('available'),
      onUpdateNotAvailable: hear('none'),
      onDownloadProgress: hear('progress'),
      onUpdateDownloaded: hear('downloaded'),
      onUpdateError: hear('error'),
    },
  });
});

test('an empty answer means "up to date" only while nothing else was told', async () => {
  const updater = createUpdateFollower();
  updater.follow();
  checkForUpdates.mockResolvedValue(null);
  await updater.checkForUpdates();
  expect(updater.store.getState().status).toBe('not-available');

  // The error event arrives before the empty answer, so the status is no longer "checking" when
  // the null comes back, and the error must survive.
  checkForUpdates.mockImplementation(async () => {
    events.error!({ message: 'offline' } as never);
    return null;
  });
  await updater.checkForUpdates();
  expect(updater.store.getState()).toMatchObject({ status: 'error', error: 'offline' });
});

test('the banner counts the download, then offers the new version', () => {
  const { follow, store } = createUpdateFollower();
  follow();
  const shown = () => updateBannerView(store.getState());
  events.available!(INFO as never);
  // The status is already "downloading" here, but without progress the banner has nothing to
  // count.
  expect(shown()).toBeNull();
  events.progress!({ percent: 33.3 } as never);
  // The text is rounded, while the bar gets the exact 33.3.
  expect(shown()).toMatchObject({ text: 'Downloading update (2.0.0)... 33%', pct: 33.3 });
  events.downloaded!(INFO as never);
  expect(shown()).toMatchObject({ text: 'A new version (2.0.0) is ready.', pct: null });
});
