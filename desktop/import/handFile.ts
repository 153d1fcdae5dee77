import { createHash } from 'node:crypto';
import { createReadStream, readSync } from 'node:fs';
import { open } from 'node:fs/promises';
import type { HandHeader } from '../../handHistory/handRecord';
import { type IndexedHand, indexedHandText, startHandIndex } from '../../handHistory/indexHands';
import { processHands } from '../../handHistory/processHands';
import { surplusOf } from '../../handHistory/surplus';
import { type RecordColumns, recordColumns } from '../database/handRow';
import { countStyle, type StyleCounts } from '../database/playingStyle';

/** A hand-history file whose hands are known but not read yet: most of a file that grows is stored already. */
export type HandFile = {
  /** In the order of time. */
  hands: FileHand[];
  /** The MD5 of the bytes in which these hands were found. */
  hash: string;
  /** Leaves out hands that can't be read; the log says why. */
  readHands: (hands: FileHand[]) => Promise<ReadHand[]>;
};
/** `place` counts from 0. */
export type FileHand = IndexedHand & { place: number };
/** A hand as it will be stored, and what its session has to know of it. */
export type ReadHand = Pick<IndexedHand, 'key'> & {
  header: Pick<HandHeader, 'room' | 'gametype' | 'sb' | 'bb'>;
  columns: RecordColumns;
  style: StyleCounts;
  surplus: number;
};

const BLOCK_BYTES = 1024 * 1024;
/** A film or a log of many gigabytes is not read to its end. */
const FIRST_HAND_WITHIN_BYTES = 16 * BLOCK_BYTES;
/** So many that several threads have a part in a large file. */
const HANDS_AT_ONCE = 100;

/** What needs no database and can be done in another thread. An open file has the same number in all of them. */
export const FILE_WORK = { indexFile, readHands };
type FileWork = typeof FILE_WORK;
export type RunFileWork = <Name extends keyof FileWork>(
  name: Name,
  ...args: Parameters<FileWork[Name]>
) => Promise<Awaited<ReturnType<FileWork[Name]>>>;

export const runHere: RunFileWork = async (name, ...args) =>
  (FILE_WORK[name] as (...values: unknown[]) => never)(...args);

/** The file stays open while it is used: a client may replace it meanwhile. */
export async function withHandFile<Result>(
  path: string,
  use: (file: HandFile) => Promise<Result>,
  run = runHere,
): Promise<Result> {
  const file = await open(path);
  const readInParts = async (hands: FileHand[]) => {
    const parts = [];
    for (let done = 0; done < hands.length; done += HANDS_AT_ONCE) {
      parts.push(run('readHands', file.fd, hands.slice(done, done + HANDS_AT_ONCE)));
    }
    return (await Promise.all(parts)).flat();
  };
  try {
    return await use({ ...(await run('indexFile', file.fd)), readHands: readInParts });
  } finally {
    await file.close();
  }
}

async function indexFile(fd: number) {
  const index = startHandIndex();
  const hash = createHash('md5');
  const hands: IndexedHand[] = [];
  let bytesRead = 0;
  for await (const block of createReadStream('', { fd, start: 0, highWaterMark: BLOCK_BYTES, autoClose: false })) {
    hash.update(block);
    for (const hand of index.add(block)) hands.push(hand);
    bytesRead += block.length;
    if (hands.length === 0 && bytesRead > FIRST_HAND_WITHIN_BYTES) break;
  }
  hands.push(...index.end());
  // Some rooms write the newest hand first. Hands of the same second keep their order.
  hands.sort((a, b) => (a.key?.timestamp ?? 0) - (b.key?.timestamp ?? 0));
  return { hands: hands.map((hand, place) => ({ ...hand, place })), hash: hash.digest('hex') };
}

function readHands(fd: number, hands: FileHand[]): ReadHand[] {
  return hands.flatMap(hand =>
    processHands(readText(fd, hand)).map(record => {
      record.indexInCollection = hand.place;
      const { room, gametype, sb, bb } = record.header;
      const header = { room, gametype, sb, bb };
      const [columns, style, surplus] = [recordColumns(record), countStyle([record]), surplusOf(record)];
      return { key: hand.key, header, columns, style, surplus };
    }),
  );
}

function readText(fd: number, hand: IndexedHand): string {
  const bytes = Buffer.allocUnsafe(hand.end - hand.start);
  const length = readSync(fd, bytes, 0, bytes.length, hand.start);
  return indexedHandText(hand, bytes.subarray(0, length));
}
