import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { describe, expect, test } from 'vitest';
import { sumOf } from '../figures/sums';
import { decodeText } from './decodeText';
import { indexedHandText, startHandIndex } from './indexHands';
import type { ParsedHand } from './parsedHand';
import { extractHands, parseHands } from './parser';
import { processHands } from './processHands';
import { potOf } from './rooms/betting';
import { surplusOf } from './surplus';

/**
 * Reads files as the rooms themselves wrote them: our own generator can't know what it gets wrong. They are no part of the
 * project. `OSTELVAN_SAMPLES` names a folder with some, whose README.md has a line such as "- `ggpoker/cash.txt`: 6-max. 12
 * hands." for each; without it these tests are skipped.
 */
const folder = process.env.OSTELVAN_SAMPLES;
const listed = folder
  ? readFileSync(join(folder, 'README.md'), 'utf8').matchAll(/^- `(.+?)`: .*?(\d+) hands?\.$/gm)
  : [];
const samples = Array.from(listed, ([, file = '', count]) => ({ file, count: Number(count) }));

describe.skipIf(!folder)('files as the rooms write them', () => {
  const ours = samples.filter(({ file }) => !file.startsWith('other-room/'));

  test.each(ours)('$file: $count hands', ({ file, count }) => {
    const bytes = readFileSync(join(folder!, file));
    const text = decodeText(bytes);
    const { parsedHands } = parseHands(text);
    const ids = parsedHands.map(({ info }) => info.handid);

    expect(ids).toHaveLength(count);
    expect(new Set(ids).size).toBe(count);
    expect(parsedHands.map(missingChips)).toEqual(ids.map(() => 0));

    const holdem = parsedHands.filter(({ info }) => info.pokertype === 'holdem');
    const records = processHands(text);
    expect(records).toHaveLength(holdem.length);
    expect(records.map(surplusOf)).toEqual(records.map(() => 0));

    // What is stored with a hand gives the same hand again.
    expect(extractHands(text).flatMap(hand => parseHands(hand).parsedHands)).toEqual(parsedHands);

    const index = startHandIndex();
    const indexed = [];
    for (let at = 0; at < bytes.length; at += 777) indexed.push(...index.add(bytes.subarray(at, at + 777)));
    indexed.push(...index.end());
    expect(indexed.map(({ key }) => key?.handid)).toEqual(ids);
    const sliced = indexed.map(hand => indexedHandText(hand, bytes.subarray(hand.start, hand.end)));
    expect(sliced.flatMap(hand => parseHands(hand).parsedHands)).toEqual(parsedHands);
  });
});

/** What was put in but neither won nor kept by the house, as far as the text names the rake. */
function missingChips(hand: ParsedHand): number {
  const { rake } = hand.info;
  if (rake === undefined) return 0;
  const collected = sumOf(hand.showdown, ({ type, cashout, amount = 0 }) =>
    type === 'collect' && !cashout ? amount : 0,
  );
  return Math.round((potOf(hand) + addedByRoom(hand) - collected - rake) * 100) + 0;
}

/** Chips that come from nobody at the table, or go to nobody. */
function addedByRoom({ rawText }: ParsedHand): number {
  const dropped = /^Cash Drop to Pot : total \$([\d.]+)/m.exec(rawText)?.[1] ?? 0;
  const notAwarded = /won \(\$([\d.]+)\) .*pot not awarded/.exec(rawText)?.[1] ?? 0;
  // Older ACR texts leave the calls before the flop out of a straddled pot.
  const calledStraddle = /straddle \([\d.]+\)\n[\s\S]*calls \(([\d.]+)\)\n[\s\S]*\n\*\*\* FLOP/.exec(rawText)?.[1] ?? 0;
  return Number(dropped) - Number(notAwarded) - Number(calledStraddle);
}
