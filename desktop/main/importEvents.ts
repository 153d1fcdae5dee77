import type { ImportEvents } from '../../bridge/imports';
import type { ImportWorkerClient } from '../processes/importWorkerClient';
import type { Services } from '../services';

/** After these the hands or their facts are others than before. */
const CHANGES_OF_HANDS = [
  'file-imported',
  'classification-progress',
  'bulk-import-complete',
  'hands-recomputed',
  'vov-classification-progress',
] as const satisfies (keyof ImportEvents)[];

/** The channel on which the page hears of an event, and whether the log gets it too. */
const PAGE_CHANNELS = [
  { event: 'file-detected', channel: 'watcher:file-detected' },
  { event: 'file-imported', channel: 'watcher:file-imported' },
  { event: 'file-import-failed', channel: 'watcher:file-import-failed' },
  { event: 'file-import-skipped', channel: 'watcher:file-import-skipped' },
  { event: 'watcher-started', channel: 'watcher:started', isLogged: true },
  { event: 'watcher-stopped', channel: 'watcher:stopped', isLogged: true },
  { event: 'watcher-error', channel: 'watcher:error', isLogged: true },
  { event: 'import-progress', channel: 'watcher:import-progress' },
  { event: 'classification-progress', channel: 'watcher:classification-progress' },
  { event: 'bulk-import-complete', channel: 'watcher:bulk-import-complete', isLogged: true },
  { event: 'hands-recomputed', channel: 'watcher:hands-recomputed' },
  { event: 'vov-classification-progress', channel: 'vov:classification-progress' },
] as const;

/** What is remembered goes first: the page asks again as soon as it hears of a change. */
export function followImports(imports: ImportWorkerClient, services: Services) {
  for (const event of CHANGES_OF_HANDS) imports.on(event, () => services.gate?.invalidateVovCaches());
  imports.on('title-detection-requested', request => services.titles?.detectInBackground(request));
  for (const { event, channel, ...options } of PAGE_CHANNELS) {
    imports.on<keyof ImportEvents>(event, data => {
      if ('isLogged' in options) console.info(`[IPC Watcher] ${event} event:`, data);
      services.window?.send(channel, data as never);
    });
  }
}
