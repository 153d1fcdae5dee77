import type { ImportEvents } from '../bridge/imports';

/** What the main process and its two background processes say to each other: plain records over a message port. */

export type Init = { type: 'init'; dbPath: string };

export type ImportWorkerMessage =
  Init | { type: 'interactive'; value: boolean } | { type: 'call'; id: number; method: string; args: unknown[] };

export type QueryWorkerMessage =
  | Init
  | { type: 'prepare' }
  | { type: 'invalidate' }
  | { type: 'call'; id: number; target: QueryTarget; method: string; args: unknown[] };
export type QueryTarget = 'db' | 'vov';

export type WorkerReply =
  | { type: 'ready' }
  | { type: 'init-failed'; error: string }
  | { type: 'result'; id: number; ok: true; value: unknown }
  | { type: 'result'; id: number; ok: false; error: string };

export type ImportWorkerReply = WorkerReply | ImportEvent;
export type ImportEvent = {
  [Name in keyof ImportEvents]: { type: 'event'; name: Name; data: ImportEvents[Name] };
}[keyof ImportEvents];

/** How the work in the import process tells what happens. */
export type EmitImportEvent = <Name extends keyof ImportEvents>(name: Name, data: ImportEvents[Name]) => void;
