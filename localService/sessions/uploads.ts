import { randomUUID } from 'node:crypto';
import { mkdirSync, readdirSync, rmSync } from 'node:fs';
import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Worker } from 'node:worker_threads';
import type { HandStorage } from '../handStorage';
import type { State } from '../state';
import { scriptBeside, startThread } from '../thread';
import type { ReadHand, ReadingNews } from './readingThread';
import type { SessionFigures } from './readSession';
import type { SessionStorage } from './sessionStorage';

type Parts = {
  state: State;
  folder: string;
  sessions: SessionStorage;
  hands: HandStorage;
  tellStatus: (sessionId: string) => void;
};

const SCRIPT = scriptBeside(import.meta.filename, 'readingThread');
const NO_HANDS = "This file has no hold'em hands that the service can read.";
const FAILED = 'The service could not read this file.';

/** Takes the files of sessions and reads one after the other. What the end of the service interrupts is read after the next start. */
export function startUploads({ state, folder, sessions, hands, tellStatus }: Parts) {
  mkdirSync(folder, { recursive: true });
  let thread: Worker | null = null;
  let isStopping = false;
  let work = Promise.resolve();

  async function read(sessionId: string, upload: string) {
    if (isStopping) return;
    const { userId } = sessions.session(sessionId)!;
    let firstIndex = 0;
    const store = state.transaction((batch: ReadHand[]) => {
      const records = batch.map(({ record }) => record);
      const ids = hands.addToSession({ userId, sessionId, firstIndex }, records);
      ids.forEach((id, i) => {
        if (batch[i]!.isStudied) sessions.addStudied(sessionId, id);
      });
      firstIndex += batch.length;
    });
    const clear = state.transaction(() => {
      sessions.removeStudied(sessionId);
      hands.removeSession(sessionId);
    });

    clear(); // an earlier run may have stored some
    try {
      const figures = await readInThread(join(folder, upload), store);
      sessions.endReading(sessionId, figures.noHands > 0 ? { figures } : { error: NO_HANDS });
    } catch (error) {
      if (isStopping) return;
      console.error(`[LocalService] The file of session ${sessionId} could not be read:`, error);
      clear();
      sessions.endReading(sessionId, { error: FAILED });
    }
    rmSync(join(folder, upload), { force: true });
    tellStatus(sessionId);
  }

  function readInThread(path: string, store: (batch: ReadHand[]) => void): Promise<SessionFigures> {
    return new Promise((resolve, reject) => {
      const reader = startThread(SCRIPT, path);
      thread = reader;
      reader.on('message', (news: ReadingNews) => {
        if (isStopping) return;
        if ('figures' in news) return resolve(news.figures);
        try {
          store(news.hands);
          reader.postMessage('next');
        } catch (error) {
          void reader.terminate();
          reject(error);
        }
      });
      reader.on('error', reject);
      reader.on('exit', () => reject(new Error('The thread ended before the file'))); // unless it has answered
    });
  }

  const queue = (sessionId: string, upload: string) => {
    work = work.then(() => read(sessionId, upload));
  };

  const unread = sessions.unread();
  for (const name of readdirSync(folder)) {
    if (!unread.some(({ upload }) => upload === name)) rmSync(join(folder, name)); // it never arrived whole
  }
  for (const { id, upload } of unread) queue(id, upload);

  return {
    /** Answers as soon as the file can't get lost any more. False when the session has one already. */
    async take(sessionId: string, file: Buffer): Promise<boolean> {
      const upload = randomUUID();
      await writeFile(join(folder, upload), file);
      const isWanted = sessions.beginReading(sessionId, upload);
      if (isWanted) {
        tellStatus(sessionId);
        queue(sessionId, upload);
      } else rmSync(join(folder, upload));
      return isWanted;
    },
    async stop() {
      isStopping = true;
      await thread?.terminate();
      await work;
    },
  };
}
