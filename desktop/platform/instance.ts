import { createHash } from 'node:crypto';
import { accessSync, constants, mkdirSync, rmSync } from 'node:fs';
import { connect, createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import Database from 'better-sqlite3';

export type Instance = ReturnType<typeof holdInstance>;

const RETRY_EVERY_MS = 100;
const GIVE_UP_AFTER_MS = 15_000;
/** The system cuts a longer one without a word. */
const LONGEST_SOCKET_PATH = 107;

/**
 * Makes this process the one that works in the folder, or answers null when another one does, which then brings its window
 * forward. One that is just ending hears nothing any more: then we wait for its place.
 */
export async function takeInstance(folder: string, onSecondStart: () => void) {
  makeFolder(folder);
  const socketPath = socketPathFor(folder);
  const giveUpAtMs = Date.now() + GIVE_UP_AFTER_MS;
  while (Date.now() < giveUpAtMs) {
    const lock = takeLock(join(folder, 'instance.lock'));
    if (lock) return holdInstance(lock, socketPath, onSecondStart);
    if (await wakeOther(socketPath)) return null;
    await new Promise(resolve => setTimeout(resolve, RETRY_EVERY_MS));
  }
  throw new Error(`another Ostelvan works in ${folder}, but it doesn't answer`);
}

/** The player's hands lie in it, so nobody else may look inside. */
function makeFolder(folder: string) {
  try {
    mkdirSync(folder, { recursive: true, mode: 0o700 });
    accessSync(folder, constants.W_OK);
  } catch (cause) {
    throw new Error(`its folder ${folder} can't be written to`, { cause });
  }
}

/** A locked database file: the system opens the lock when its process dies, in whatever way. */
function takeLock(file: string) {
  const lock = new Database(file, { timeout: 0 });
  try {
    lock.pragma('journal_mode = MEMORY'); // so that it can be locked on a full disk, too
    return lock.exec('BEGIN EXCLUSIVE');
  } catch (error) {
    lock.close();
    if ((error as { code?: string }).code === 'SQLITE_BUSY') return null;
    throw new Error(`its file ${file} can't be used: ${(error as Error).message}`, { cause: error });
  }
}

function holdInstance(lock: Database.Database, socketPath: string, onSecondStart: () => void) {
  if (process.platform !== 'win32') rmSync(socketPath, { force: true });
  const server = createServer(socket => {
    socket.on('error', () => {}).end(); // it may have gone already
    onSecondStart();
  })
    .on('error', error => console.warn('[Main] A second start will not be heard (non-fatal):', error))
    .listen(socketPath);
  return {
    /** From now on a second start is not heard any more, and waits until we are gone. */
    stopListening: () => void server.close(),
    release: () => void lock.close(),
  };
}

const wakeOther = (socketPath: string) =>
  new Promise<boolean>(resolve => {
    connect(socketPath)
      .on('connect', () => resolve(true))
      .on('error', () => resolve(false))
      .resume();
  });

function socketPathFor(folder: string): string {
  const name = `ostelvan-${createHash('sha256').update(folder).digest('hex').slice(0, 16)}`;
  if (process.platform === 'win32') return `\\\\.\\pipe\\${name}`;
  const path = join(folder, 'instance.sock');
  return Buffer.byteLength(path) <= LONGEST_SOCKET_PATH ? path : join(tmpdir(), `${name}.sock`);
}
