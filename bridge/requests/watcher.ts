import type { BulkImportResult, ClassificationProgress, ImportEvents, ImportFileResult, WatchResult } from '../imports';
import { request } from './request';

/** Files and folders with hand histories: watching, importing, finding them. */
export const watcherRequests = {
  /** A watch that is resumed brings back nothing that the player has deleted. */
  'watcher:start': request<(room: string, folderPath: string, isResumed?: boolean) => WatchResult>(),
  'watcher:stop': request<(room: string) => { success: boolean; room: string; error?: string }>(),
  'watcher:stopAll': request<() => { success: boolean; error?: string }>(),
  'watcher:scan': request<(folderPath: string) => FolderScan>(),
  'watcher:detectSources': request<() => DetectedSource[]>(),
  'watcher:detectSourceFolders': request<() => SourceFolder[]>(),
  'watcher:findSourceFolder': request<(sourceId: string) => SourceFolderMatch | null>(),
  'watcher:import': request<(filePath: string, room: string) => ImportFileResult>(),
  'watcher:importBulk': request<(paths: string[], room: string) => BulkImportResult>(),
  'watcher:getActive': request<() => { success: boolean; watchers: string[]; error?: string }>(),
  'watcher:isWatching':
    request<(room: string) => { success: boolean; isWatching: boolean; room: string; error?: string }>(),
  'watcher:detectTitle': request<(sessionId: number) => TitleAnswer>(),
  'watcher:getClassificationProgress': request<() => ClassificationProgress>(),
};

export type WatcherEvents = {
  'watcher:file-detected': [ImportEvents['file-detected']];
  'watcher:file-imported': [ImportEvents['file-imported']];
  'watcher:file-import-failed': [ImportEvents['file-import-failed']];
  'watcher:file-import-skipped': [ImportEvents['file-import-skipped']];
  'watcher:import-progress': [ImportEvents['import-progress']];
  'watcher:bulk-import-complete': [ImportEvents['bulk-import-complete']];
  /** Told twice, the second time without the folder. */
  'watcher:started': [{ room: string; filesFound: number; folderPath?: string }];
  /** Told twice. */
  'watcher:stopped': [ImportEvents['watcher-stopped']];
  'watcher:error': [ImportEvents['watcher-error']];
  'watcher:classification-progress': [ImportEvents['classification-progress']];
  'watcher:hands-recomputed': [ImportEvents['hands-recomputed']];
  'watcher:session-title-detected': [ImportEvents['session-title-detected']];
  /** An import that the main process itself had started failed. */
  'import:failed': [{ filename: string; error?: string }];
};

/** Those with a subscription of their own on `window.ostelvan.watcher`. */
export const watcherSubscriptions = {
  onFileImported: 'watcher:file-imported',
  onStarted: 'watcher:started',
  onStopped: 'watcher:stopped',
  onError: 'watcher:error',
  onImportProgress: 'watcher:import-progress',
  onClassificationProgress: 'watcher:classification-progress',
  onFileDetected: 'watcher:file-detected',
} as const satisfies Record<string, keyof WatcherEvents>;

/** A poker room or tracking program whose hand histories lie on this computer. */
export type DetectedSource = SourceFolderMatch & {
  id: string;
  name: string;
  kind: 'room' | 'tracker';
  /** The file name of its picture. */
  icon: string | null;
};

/** Where a source keeps its hand histories on this computer. */
export type SourceFolder = Pick<DetectedSource, 'id' | 'path'>;

export type SourceFolderMatch = { path: string; fileCount: number; files: string[] };

export type FolderScan = { path: string; exists: boolean; fileCount: number; files: string[]; error?: string };

export type TitleAnswer =
  { success: true; title: string; cached: true } | { success: true; pending: true } | { success: false; error: string };
