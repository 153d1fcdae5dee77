/*
 * Runs the reader of told hands end to end in two ways. A sample of stored texts is measured by
 * shares, so single misreadings are tolerated up to a limit. A handful of fixed texts must each
 * give exactly one line of play, so a change in any step between text and record shows up there.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { lineOf } from '../../../testing/hands/lineOf';
import type { Fact } from '../../../tools/toldReader/align';
import { differences } from '../../../tools/toldReader/differences';
import { readToldHand } from '..';

test('texts that the model has never seen are read right, or shown', async () => {
  const file = join(import.meta.dirname, '../../../tools/toldReader/data/unseen.json');
  // Every fifteenth text from the first on, so each run measures the same ones.
  const facts = (JSON.parse(readFileSync(file, 'utf8')) as Fact[]).filter((_, place) => place % 15 === 0);
  const counts = { right: 0, wrong: 0 };
  for (const fact of facts) {
    const reading = await readToldHand(fact.text);
    // A text that gives no hand still counts in the divisor below, so it lowers the share of right
    // ones.
    if (reading.status !== 'hand') continue;
    // A wrong reading that admits it is unsure counts as neither.
    if (differences(fact, reading).length === 0) counts.right += 1;
    else if (reading.isSure) counts.wrong += 1;
  }
  expect(counts.right / facts.length).toBeGreaterThan(0.85);
  expect(counts.wrong / facts.length).toBeLessThan(0.04);
});

// Sizes are expected in big blinds: at 1k/2k, "25" after a lead of 8k is taken as 25,000, hence
// r12.5.
test.each([
  [
    'I open the button, BB calls. I have AKo. Flop K72 rainbow, I bet 33%, he calls. Turn 5, I bet 75%, he folds.',
    'BU r2.5, BB c | BB x, BU b1.8, BB c | BB x, BU b6.9, BB f',
  ],
  ['Raised QQ utg, button called. Flop J84. I bet pot, he jams. Call?', 'UTG r2.5, BU c | UTG b6.5, BU r97.5!'],
  [
    'I 3-bet KK from the SB and the CO calls. Flop Q62. I bet two-thirds, he folds.',
    'CO r2.5, SB r10, CO c | SB b14, CO f',
  ],
  [
    'MTT 1k/2k. CO opens 4500, I call BB with 87s. Flop 8 7 2. He leads 8k, I make it 25, he calls.',
    'CO r2.3, BB c | BB x, CO b4, BB r12.5, CO c',
  ],
  [
    'UTG opens 3bb, I call BB with 99. Flop 9 5 2, I check, he bets 4, I call. Turn 8, I check-jam',
    'UTG r3, BB c | BB x, UTG b4, BB c | BB x, UTG b7.3, BB r93!, UTG f',
  ],
  [
    'Dave one raises, Dave two calls, I have AQ on the button and call. Flop A72. They check to me. Bet?',
    'UTG+1 r2.5, CO c, BU c | UTG+1 x, CO x',
  ],
  [
    '25/50, 10k each. I have aces UTG and make it 150, button reraises the minimum, I call. Flop K94, I check.',
    'UTG r3, BU r5, UTG c | UTG x, BU x',
  ],
])('what everybody says is read as it is meant: %s', async (text, line) => {
  const reading = await readToldHand(text);
  // Without a hand this compares false with the line, and fails.
  expect(reading.status === 'hand' && lineOf(reading.record)).toBe(line);
});
