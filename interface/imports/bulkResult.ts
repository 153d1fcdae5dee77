import type { BulkImportResult } from '../../bridge/imports';
import { sumOf } from '../../figures/sums';

export const importedHands = ({ results }: BulkImportResult) => sumOf(results, file => file.handCount);

export const hasFailures = ({ results, errors }: BulkImportResult) =>
  results.some(({ success }) => !success) || (results.length === 0 && !!errors?.length);

/** The first failed file of an import in which no file succeeded. */
export const failedEntirely = ({ successfulImports, results }: BulkImportResult) =>
  successfulImports ? undefined : results.find(({ success }) => !success);

/** Files whose hands are missing now, for example because the disk is full. Many folders hold texts without hands, too. */
export const lostFiles = ({ results }: BulkImportResult) =>
  results.filter(({ success, reason }) => !success && reason !== 'no_hands');
