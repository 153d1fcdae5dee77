import type { EmitImportEvent } from '../workerMessages';

/** What the work in the import process knows of the main process. */
export type MainProcess = {
  emit: EmitImportEvent;
  /** Whether the player is busy with our window. Then steps are short and pauses long. */
  isInteractive: () => boolean;
};
