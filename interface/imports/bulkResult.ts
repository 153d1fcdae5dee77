import type { BulkImportResult, ImportFileResult } from '../../bridge/imports';

/** Reasons that only say that a file brought nothing new. */
const NOTHING_NEW = ['No new hands', 'Duplicate file (already imported)'];

export const importedHands = ({ results }: BulkImportResult) => results.reduce((sum, file) => sum + file.handCount, 0);

export const hasFailures = ({ results, errors }: BulkImportResult) =>
  results.some(isFailure) || (results.length === 0 && !!errors?.length);

/** The first failed file of an import in which no file succeeded. */
export const failedEntirely = ({ successfulImports, results }: BulkImportResult) =>
  successfulImports ? undefined : results.find(isFailure);

/** Files whose hands are missing now, for example because the disk is full. Many folders hold texts without hands, too. */
export const lostFiles = ({ results }: BulkImportResult) =>
  results.filter(file => isFailure(file) && file.error !== 'No valid hands found in content');

const isFailure = ({ error }: ImportFileResult) => !!error && !NOTHING_NEW.includes(error);
