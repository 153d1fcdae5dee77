import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import type { Fact } from '../../../tools/toldReader/align';
import { differences } from '../../../tools/toldReader/differences';
import { readToldHand } from '..';

test('texts that the model has never seen are read right, or shown', async () => {
  const file = join(import.meta.dirname, '../../../tools/toldReader/data/unseen.json');
  const facts = (JSON.parse(readFileSync(file, 'utf8')) as Fact[]).filter((_, place) => place % 15 === 0);
  const counts = { right: 0, wrong: 0 };
  for (const fact of facts) {
    const reading = await readToldHand(fact.text);
    if (reading.status !== 'hand') continue;
    if (differences(fact, reading).length === 0) counts.right += 1;
    else if (reading.isSure) counts.wrong += 1;
  }
  expect(counts.right / facts.length).toBeGreaterThan(0.72);
  expect(counts.wrong / facts.length).toBeLessThan(0.1);
});
