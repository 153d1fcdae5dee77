import { createHash } from 'node:crypto';
import { fstatSync, read, readSync, type Stats } from 'node:fs';
import { open } from 'node:fs/promises';
import { setTimeout as wait } from 'node:timers/promises';
import { promisify } from 'node:util';
import { decodeText } from '../../handHistory/decodeText';
import { type IndexedHand, indexedHandText, startHandIndex } from '../../handHistory/indexHands';
import { canParse } from '../../handHistory/parser';
import { processHands } from '../../handHistory/processHands';
import { surplusOf } from '../../handHistory/surplus';
import { type RecordColumns, recordColumns } from '../database/handRow';
import { countStyle, type StyleCounts } from '../database/playingStyle';
import type { GameHeader } from './games';

/** A hand-history file whose hands are known but not read yet: most of a file that grows is stored already. */
export type HandFile = {
  /** In the order of time. */
  hands: FileHand[];
  /** The MD5 of the bytes in which these hands were found. Null while the last of them may still be written. */
  hash: string | null;
  /** How long to wait for a last hand that is left out here. Usually 0. */
  unfinishedForMs: number;
  /** When it was last written to, before these hands were found. */
  changedAtMs: number;
  /** Leaves out hands that can't be read; the log says why. */
  readHands: (hands: FileHand[]) => Promise<ReadHand[]>;
};
/** `place` counts from 0. */
export type FileHand = IndexedHand & { place: number };
/** A hand as it will be stored, and what its session has to know of it. */
export type ReadHand = Pick<IndexedHand, 'key'> & {
  header: GameHeader;
  /** Its own text, which can be read alone. */
  text: string;
  columns: RecordColumns;
  style: StyleCounts;
  surplus: number;
};

const BLOCK_BYTES = 1024 * 1024;
/** A film or a log of many gigabytes is not read to its end. */
const FIRST_HAND_WITHIN_BYTES = 16 * BLOCK_BYTES;
/** So many that several threads have a part in a large file. */
const HANDS_AT_ONCE = 100;
/** Who writes a hand in several pieces does not rest longer between two. */
const LONGEST_REST_MS = 10_000;
/** Timers may be ahead of the clock that dates a file. */
const CLOCKS_APART_MS = 20;

/** What takes time. Another thread can do it, too: an open file has the same number in all of them. */
export const FILE_WORK = { indexFile, readHands };

type Reading = {
  work?: typeof FILE_WORK;
  /** Waits for a last hand that may be cut, unless `signal` ends that. */
  waits?: boolean;
  signal?: AbortSignal;
};

/** The file stays open while it is used: a client may replace it meanwhile. */
export async function withHandFile<Result>(
  path: string,
  use: (file: HandFile) => Promise<Result>,
  { work = FILE_WORK, waits = false, signal }: Reading = {},
): Promise<Result> {
  const file = await open(path).catch(unreadable);
  let lastReading: Promise<unknown> = Promise.resolve();
  const readInParts = async (hands: FileHand[]) => {
    const parts: Promise<ReadHand[]>[] = [];
    for (let done = 0; done < hands.length; done += HANDS_AT_ONCE) {
      parts.push(work.readHands(file.fd, hands.slice(done, done + HANDS_AT_ONCE)));
    }
    lastReading = Promise.allSettled(parts);
    return (await Promise.all(parts)).flat();
  };
  try {
    let changedAtMs = changeOf(await file.stat());
    let index = await work.indexFile(file.fd).catch(unreadable);
    if (waits && index.unfinishedForMs > 0) {
      await wait(index.unfinishedForMs, null, { signal });
      changedAtMs = changeOf(await file.stat());
      index = await work.indexFile(file.fd).catch(unreadable);
    }
    return await use({ ...index, changedAtMs, readHands: readInParts });
  } finally {
    await lastReading; // somebody may have read ahead
    await file.close();
  }
}

function unreadable(error: Error): never {
  throw new Error(`Failed to read file: ${error.message}`, { cause: error });
}

/** Windows says so while another program keeps a file to itself. From a thread come only the words of an error. */
export const isLocked = (error: Error) => error.message.includes('EBUSY:');

/** A file that was synced keeps the time at which another computer wrote it. Only its change tells when it came here. */
export const changeOf = ({ mtimeMs, ctimeMs }: Stats) => Math.max(mtimeMs, ctimeMs);

async function indexFile(fd: number) {
  const index = startHandIndex();
  const hash = createHash('md5');
  const hands: IndexedHand[] = [];
  let bytesRead = 0;
  for await (const block of blocksOf(fd)) {
    hash.update(block);
    for (const hand of index.add(block)) hands.push(hand);
    bytesRead += block.length;
    // Some rooms write files whose hands are only found at the end.
    if (hands.length === 0 && bytesRead > FIRST_HAND_WITHIN_BYTES && !canParse(decodeText(block))) break;
  }
  hands.push(...index.end());
  const unfinishedForMs = hands.length > 0 ? restLeftMs(fd, bytesRead) : 0;
  if (unfinishedForMs > 0) hands.pop();
  // Some rooms write the newest hand first. Hands of the same second keep their order.
  hands.sort((a, b) => (a.key?.timestamp ?? 0) - (b.key?.timestamp ?? 0));
  return {
    hands: hands.map((hand, place) => ({ ...hand, place })),
    hash: unfinishedForMs > 0 ? null : hash.digest('hex'),
    unfinishedForMs,
  };
}

/** Not a stream: one that is left early closes the file, and by the next close its number belongs to another. */
async function* blocksOf(fd: number) {
  const block = Buffer.allocUnsafe(BLOCK_BYTES);
  for (let start = 0; ; ) {
    const { bytesRead } = await readBytes(fd, block, 0, BLOCK_BYTES, start);
    if (bytesRead === 0) return;
    start += bytesRead;
    yield block.subarray(0, bytesRead);
  }
}

const readBytes = promisify(read);

/**
 * Clients end a hand with an empty line. Where none stands before `fileEnd`, more may follow until the file has rested for a
 * while.
 */
function restLeftMs(fd: number, fileEnd: number): number {
  // A clock may be wrong: what was written in the future rests, too.
  const restedMs = Math.abs(Date.now() - fstatSync(fd).mtimeMs);
  if (restedMs >= LONGEST_REST_MS) return 0;
  const end = Buffer.alloc(Math.min(fileEnd, 100));
  readSync(fd, end, 0, end.length, fileEnd - end.length);
  if (END_OF_HAND.test(end.toString('latin1').replaceAll('\0', ''))) return 0;
  return Math.ceil(LONGEST_REST_MS - restedMs) + CLOCKS_APART_MS;
}

// An empty line, or the end of an XML or JSON text or of a table's row.
const END_OF_HAND = /(?:\n\s*\n|<\/\w+>\s*|\}\s*\]?\s*|Z,\d+\s*)$/;

async function readHands(fd: number, hands: FileHand[]): Promise<ReadHand[]> {
  const writtenAtMs = fstatSync(fd).mtimeMs; // the nearest that is known of a hand without a date
  return hands.flatMap(hand =>
    processHands(readText(fd, hand)).map(record => {
      record.indexInCollection = hand.place;
      const { room, gametype, gameno, sb, bb, currency } = record.header;
      const header = { room, gametype, gameno, sb, bb, currency };
      const [columns, style, surplus] = [recordColumns(record, writtenAtMs), countStyle([record]), surplusOf(record)];
      return { key: hand.key, header, text: record.raw.original, columns, style, surplus };
    }),
  );
}

function readText(fd: number, hand: IndexedHand): string {
  const bytes = Buffer.allocUnsafe(hand.end - hand.start);
  const length = readSync(fd, bytes, 0, bytes.length, hand.start);
  return indexedHandText(hand, bytes.subarray(0, length));
}
