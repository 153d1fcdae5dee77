import { createHash } from 'node:crypto';
import { readSync } from 'node:fs';
import { type FileHandle, open } from 'node:fs/promises';
import type { HandRecord } from '../../handHistory/handRecord';
import { type IndexedHand, indexedHandText, startHandIndex } from '../../handHistory/indexHands';
import { processHands } from '../../handHistory/processHands';

/** A hand-history file whose hands are known but not read yet: most of a file that grows is stored already. */
export type HandFile = {
  /** In the order of time. */
  hands: IndexedHand[];
  /** The MD5 of the bytes in which these hands were found. */
  hash: string;
  /** No record for a hand that can't be read; the log says why. */
  readHand: (hand: IndexedHand) => HandRecord[];
};

const BLOCK_BYTES = 1024 * 1024;
/** A film or a log of many gigabytes is not read to its end. */
const FIRST_HAND_WITHIN_BYTES = 16 * BLOCK_BYTES;

/** The file stays open while it is used: a client may replace it meanwhile. */
export async function withHandFile<Result>(path: string, use: (file: HandFile) => Promise<Result>): Promise<Result> {
  const file = await open(path);
  try {
    return await use({ ...(await indexFile(file)), readHand: hand => processHands(readText(file.fd, hand)) });
  } finally {
    await file.close();
  }
}

async function indexFile(file: FileHandle) {
  const index = startHandIndex();
  const hash = createHash('md5');
  const hands: IndexedHand[] = [];
  let bytesRead = 0;
  const blocks = file.createReadStream({ start: 0, highWaterMark: BLOCK_BYTES, autoClose: false });
  for await (const block of blocks) {
    hash.update(block);
    for (const hand of index.add(block)) hands.push(hand);
    bytesRead += block.length;
    if (hands.length === 0 && bytesRead > FIRST_HAND_WITHIN_BYTES) break;
  }
  hands.push(...index.end());
  // Some rooms write the newest hand first. Hands of the same second keep their order.
  hands.sort((a, b) => (a.key?.timestamp ?? 0) - (b.key?.timestamp ?? 0));
  return { hands, hash: hash.digest('hex') };
}

function readText(fd: number, hand: IndexedHand): string {
  const bytes = Buffer.allocUnsafe(hand.end - hand.start);
  const length = readSync(fd, bytes, 0, bytes.length, hand.start);
  return indexedHandText(hand, bytes.subarray(0, length));
}
