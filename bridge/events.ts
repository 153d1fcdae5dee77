import { type AnalysisEvents, analysisSubscriptions } from './requests/analysis';
import type { AuthEvents } from './requests/auth';
import type { SessionsEvents } from './requests/sessions';
import { type UpdaterEvents, updaterSubscriptions } from './requests/updater';
import { type VovEvents, vovSubscriptions } from './requests/vov';
import { type WatcherEvents, watcherSubscriptions } from './requests/watcher';
import type { WindowEvents } from './requests/window';

/** Everything that the main process tells the page: the channel and the payload that its listeners get. */
export type Events = WindowEvents &
  WatcherEvents &
  AuthEvents &
  AnalysisEvents &
  VovEvents &
  UpdaterEvents &
  SessionsEvents;

export type EventChannel = keyof Events;

/** Events that have a subscription of their own on `window.ostelvan`. All others are heard through `on`. */
export const SUBSCRIPTIONS = {
  watcher: watcherSubscriptions,
  analysis: analysisSubscriptions,
  vov: vovSubscriptions,
  updater: updaterSubscriptions,
};
