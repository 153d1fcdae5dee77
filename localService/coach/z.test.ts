/*
 * Tells the service the hand on the first line of a text file, then asks the coach each further
 * line in turn and prints what he replies.
 */
import { readFileSync } from 'node:fs';
import { test } from 'vitest';
import { shareService } from '../../testing/sharedService';
import { askCoach, tellHand } from '../../testing/tellHands';
const { ask } = shareService();
test('z', async () => {
  const [hand, ...steps] = readFileSync('/tmp/z.txt', 'utf8').trim().split('\n');
  const { _id } = await tellHand(ask, hand!);
  for (const message of steps) console.log(message, '\n', await Promise.race([askCoach(ask, { handId: _id, message }), new Promise(r => setTimeout(() => r('TIMEOUT'), 20000))]));
}, 300000);
