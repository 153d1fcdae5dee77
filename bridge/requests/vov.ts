import type { ImportEvents } from '../imports';
import { request } from './request';

/** Hand analytics as a whole: whether they are on, and how far they are. */
export const vovRequests = {
  'vov:getGateStatus': request<() => VovStatus>(),
  'vov:rebuildMaterializedStats': request<() => StatsRebuild>(),
  'vov:enableVov': request<() => BulkClassification>(),
  'vov:disableVov': request<() => void>(),
  'vov:isVovEnabled': request<() => boolean>(),
  'vov:getClassificationStatus': request<() => Omit<VovStatus, 'enabled'>>(),
};

export type VovEvents = {
  'vov:classification-progress': [ImportEvents['vov-classification-progress']];
  'vov:classification-complete': [{ processed: number; total: number }];
};

/** Those with a subscription of their own on `window.ostelvan.vov`. */
export const vovSubscriptions = {
  onClassificationProgress: 'vov:classification-progress',
  onClassificationComplete: 'vov:classification-complete',
} as const satisfies Record<string, keyof VovEvents>;

/** How far the hands are classified. All zeros while hand analytics are off. */
export type VovStatus = { enabled: boolean; total: number; classified: number; pending: number };

export type BulkClassification = { processed: number; total: number; error?: string };

export type StatsRebuild =
  | {
      success: true;
      spotFactsDeleted: number;
      handFactsDeleted: number;
      playerStatsRows: number;
      heroVillainRows: number;
    }
  | { success: false; error: string };
