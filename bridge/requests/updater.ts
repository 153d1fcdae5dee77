/*
 * Types both directions of the update exchange: the requests a page makes, and the events that
 * report a check or download. `updaterSubscriptions` maps member names to event channels, and its
 * `satisfies` clause turns a misspelt or renamed channel into a compile error.
 */
import { request } from './request';

/** New versions of the application. */
export const updaterRequests = {
  'updater:checkForUpdates': request<() => UpdateInfo | null>(),
  'updater:quitAndInstall': request<() => void>(),
  'updater:getVersion': request<() => string>(),
  'updater:checkMinVersion': request<() => VersionSupport>(),
};

/**
 * Each tuple is the argument list of its event, so an empty one means the event carries no data.
 */
export type UpdaterEvents = {
  'updater:checking': [];
  'updater:available': [UpdateInfo];
  'updater:downloaded': [UpdateInfo];
  'updater:progress': [{ percent: number; bytesPerSecond: number; transferred: number; total: number }];
  'updater:not-available': [];
  'updater:error': [{ message: string }];
};

/** Those with a subscription of their own on `window.ostelvan.updater`. */
export const updaterSubscriptions = {
  onUpdateAvailable: 'updater:available',
  onUpdateDownloaded: 'updater:downloaded',
  onDownloadProgress: 'updater:progress',
  onUpdateNotAvailable: 'updater:not-available',
  onUpdateError: 'updater:error',
} as const satisfies Record<string, keyof UpdaterEvents>;

export type UpdateInfo = { version: string; releaseDate: string };

export type VersionSupport = { supported: boolean; message?: string; minVersion?: string; downloadUrl?: string };
