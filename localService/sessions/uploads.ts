/*
 * Writes each session's file to a folder under a random name, registers it with the session and
 * reads the files one at a time in worker threads. `take` saves and registers a file, `queue`
 * hangs its reading onto a single promise chain, and `read` records figures or an error, deletes
 * the file and tells the status. At the start, files that no unread session names are removed and
 * the others are queued again.
 */
import { randomUUID } from 'node:crypto';
import { createWriteStream, mkdirSync, readdirSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import type { Readable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import type { Worker } from 'node:worker_threads';
import { isDiskFull } from '../ground/state';
import { scriptBeside, startThread } from '../ground/thread';
import type { ReadingStart } from './readingThread';
import type { SessionFigures } from './readSession';
import type { SessionStorage } from './sessionStorage';

type Parts = { folder: string; sessions: SessionStorage; tellStatus: (sessionId: string) => void };

const SCRIPT = scriptBeside(import.meta.filename, 'readingThread');
const NO_HANDS = "This file has no hold'em hands that the service can read.";
const FAILED = 'The service could not read this file.';

/** Takes the files of sessions and reads one after the other. What the end of the service interrupts is read after its next start. */
export function startUploads({ folder, sessions, tellStatus }: Parts) {
  const uploads = join(folder, 'uploads');
  mkdirSync(uploads, { recursive: true });
  let thread: Worker | null = null;
  let isStopping = false;
  // The end of the chain of readings: each one is attached with `then`, so it starts only when the
  // one before has settled.
  let work = Promise.resolve();

  async function read(sessionId: string, upload: string) {
    if (isStopping) return;
    const path = join(uploads, upload);
    try {
      const figures = await readInThread({ folder, path, sessionId });
      sessions.endReading(sessionId, figures.noHands > 0 ? { figures } : { error: NO_HANDS });
    } catch (error) {
      if (isStopping) return;
      // Thrown before the reading is ended and the file deleted, so a full disk doesn't count as a
      // fault of the file.
      if (isDiskFull(error)) throw error;
      console.error(`[LocalService] The file of session ${sessionId} could not be read:`, error);
      sessions.endReading(sessionId, { error: FAILED });
    }
    rmSync(path, { force: true });
    tellStatus(sessionId);
  }

  function readInThread(start: ReadingStart): Promise<SessionFigures> {
    return new Promise((resolve, reject) => {
      thread = startThread(SCRIPT, start);
      thread.on('message', resolve);
      thread.on('error', reject);
      thread.on('exit', () => reject(new Error('The thread ended before the file'))); // unless it has answered
    });
  }

  const queue = (sessionId: string, upload: string) => {
    work = work.then(() => read(sessionId, upload));
  };

  const unread = sessions.unread();
  for (const name of readdirSync(uploads)) {
    if (!unread.some(({ upload }) => upload === name)) rmSync(join(uploads, name)); // it never arrived whole
  }
  for (const { id, upload } of unread) queue(id, upload);

  return {
    /** Answers as soon as the file can't get lost any more. False when the session has one already. */
    async take(sessionId: string, file: Readable): Promise<boolean> {
      const upload = randomUUID();
      const path = join(uploads, upload);
      try {
        await pipeline(file, createWriteStream(path));
      } catch (error) {
        rmSync(path, { force: true });
        throw error;
      }
      // The session learns of the file only once it is whole on the disk. The other way round, a
      // restart could queue half a file.
      const isWanted = sessions.beginReading(sessionId, upload);
      if (isWanted) {
        tellStatus(sessionId);
        queue(sessionId, upload);
      } else rmSync(path);
      return isWanted;
    },
    async stop() {
      // Set before the thread is ended: that makes the running reading fail, and `read` must then
      // return without an error for the session and without deleting the file.
      isStopping = true;
      await thread?.terminate();
      await work;
    },
  };
}
