/*
 * Gives the general worker client the events of the import process. What the process reports is
 * emitted again here, to this client's own listeners as well as to outside ones. The last progress
 * and the interactive flag are kept on this side, so they outlive a process. When one ends
 * unasked, the crash handler emits the closing events that it can no longer send.
 */
import { EventEmitter } from 'node:events';
import type { ClassificationProgress, ImportEvents } from '../../bridge/imports';
import type { ImportCalls } from '../import/importCalls';
import type { EmitImportEvent, ImportEvent, ImportWorkerMessage } from '../workerMessages';
import { followBulkImports } from './bulkImports';
import { createWorkerClient } from './workerClient';

export type ImportWorkerClient = ReturnType<typeof createImportWorkerClient>;

const NO_CLASSIFICATION: ClassificationProgress = { processed: 0, total: 0, active: false };

/** The import process as the main process sees it: its calls by name, and its events. */
export function createImportWorkerClient(script: string, dbPath: string, onRestarted: () => unknown) {
  const events = new EventEmitter();
  let isInteractive = false;
  let classification = NO_CLASSIFICATION;
  const emit: EmitImportEvent = (name, data) => void events.emit(name, data);
  const on = <Name extends keyof ImportEvents>(name: Name, listener: (data: ImportEvents[Name]) => void) =>
    void events.on(name, listener);
  // Registered before anybody outside can listen, so whoever asks for the progress during this
  // event gets the new value.
  on('classification-progress', progress => {
    classification = progress;
  });
  const endBulkImports = followBulkImports(on);

  // A new process doesn't know the flag, so it is sent at each start, right after `init`.
  const tellInteractive = () => worker.send({ type: 'interactive', value: isInteractive });
  const worker = createWorkerClient<ImportWorkerMessage, ImportEvent>({
    label: 'Import',
    script,
    dbPath,
    withoutIt: 'not restarting',
    unavailable: reason => new Error(reason),
    onStarting: tellInteractive,
    onEvent: ({ name, data }) => emit(name, data),
    onCrash(outcome) {
      if (classification.active) emit('classification-progress', NO_CLASSIFICATION);
      // The list is emptied before these events go out, so the follower, which hears them too,
      // finds nothing left to end.
      for (const result of endBulkImports()) emit('bulk-import-complete', result);
      emit('watcher-error', { room: 'all', error: outcome });
    },
    onRestarted,
  });

  return {
    start: worker.start,
    stop: worker.stop,
    on,
    call: <Name extends keyof ImportCalls>(method: Name, ...args: Parameters<ImportCalls[Name]>) =>
      worker.call({ method, args }) as Promise<Awaited<ReturnType<ImportCalls[Name]>>>,
    /** Whether the player is busy with our window, so that the process goes easy. */
    setInteractive(value: boolean) {
      if (value === isInteractive) return;
      // Kept even while no process runs: the message is then dropped, and the next start sends the
      // value.
      isInteractive = value;
      tellInteractive();
    },
    /** What it told last, without asking it. */
    getClassificationProgress: () => classification,
  };
}
