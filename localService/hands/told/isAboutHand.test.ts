/*
 * Tries texts as they are read in pictures, with the built-in reader in place of a model, to see
 * which count as a hand.
 */
import { expect, test } from 'vitest';
import { readToldHand } from '../../../handHistory/told';
import { isAboutHand } from './isAboutHand';

/** What is read in a picture of a whole window. */
const WINDOW = `File Edit View Window
Players Hands Open AK 3.5 Net BB calls 22 16
Flop T 3 5 checks 41 folds 12`;

test.each([
  [
    'a message that tells a hand',
    'Look at this one\nI raised AKs from the CO, BB called. Flop K92, he checks, I bet, he folds',
    true,
  ],
  ['the end of a hand history', 'mira_77: bets $13\nIronIvy: calls $13', true],
  ['the second half of a told hand', 'Flop K92 he bets half pot and I call. Turn 4, he checks', true],
  ['a whole window', WINDOW, false],
])('%s', async (_name, text, isHand) => {
  // The lines of the hand history are settled by their ": bets" before the reader is called.
  expect(await isAboutHand(text, readToldHand)).toBe(isHand);
});
