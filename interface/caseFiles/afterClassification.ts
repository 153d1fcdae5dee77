import type { EventChannel } from '../../bridge/events';

/** When live data that is counted from classified hands is read again: imported hands are classified a little later. */
export const AFTER_CLASSIFICATION = {
  after: ['watcher:classification-progress', 'watcher:hands-recomputed'] satisfies EventChannel[],
  settledMs: 5000,
};
