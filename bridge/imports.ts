/** What the importer answers and announces. These records pass from the import process to the page unchanged. */

export type WatchResult =
  | { success: true; filesFound: number; room: string; folderPath: string }
  | { success: false; filesFound: 0; error: string };

export type ImportFileResult = {
  success: boolean;
  /** Hands newly stored by this call. */
  handCount: number;
  filename: string;
  /** The session that received the hands, or the one that already holds the same file. */
  sessionId?: number;
  /** Why there are no new hands although nothing went wrong. */
  reason?: BroughtNothing;
  /** The same in words, or what went wrong. Its wording may change. */
  error?: string;
};

export type BulkImportResult = {
  /** At least one file was imported. */
  success: boolean;
  totalFiles: number;
  successfulImports: number;
  failedImports: number;
  results: ImportFileResult[];
  /** One line for each failed file: its name, then the reason. */
  errors?: string[];
};

export type ClassificationProgress = { processed: number; total: number; active: boolean };

export type HandsRecomputed = {
  scanned: number;
  changed: number;
  /** Hands that can't be read any more. They stay as they were. */
  failed: number;
  sessions: number;
  players: number;
  ms: number;
};

export type ImportEvents = {
  'file-detected': { room: string; filePath: string; filename: string };
  'file-imported': {
    room: string;
    filePath: string;
    sessionId: number;
    handCount: number;
    totalHands: number;
    isAppend: boolean;
  };
  'file-import-skipped': FileImportSkipped;
  'file-import-failed': {
    room: string;
    filePath: string;
    filename: string;
    error: string;
    alreadyImported: boolean;
  };
  'import-progress': {
    current: number;
    total: number;
    handsImported: number;
    sessionsImported: number;
    room: string;
  };
  'bulk-import-complete': BulkImportResult;
  'watcher-started': { room: string; folderPath: string; filesFound: number };
  'watcher-stopped': { room: string };
  /** `room` is "all" when the import process itself failed. */
  'watcher-error': { room: string; error: string };
  'title-detection-requested': { sessionId: number; rawHand: string; fileName: string };
  'classification-progress': ClassificationProgress;
  'vov-classification-progress': { processed: number; total: number };
  /** Stored hands were read again after an update. */
  'hands-recomputed': HandsRecomputed;
  'session-title-detected': { sessionId: number; title: string; confidence: number };
};

export type FileImportSkipped = { room: string; filename: string; totalHands: number } & (
  | { reason: Exclude<BroughtNothing, 'duplicate_hash'> }
  | { reason: 'duplicate_hash'; existingSessionId: number; existingFilePath: string | null }
);
/**
 * An import has `ended` when the player deletes everything, or ends the watch that it belongs to. A `locked` file is tried again.
 */
export type BroughtNothing = 'all_duplicates' | 'duplicate_hash' | 'no_hands' | 'ended' | 'locked';
