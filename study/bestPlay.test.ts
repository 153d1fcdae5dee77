/*
 * Checks which play is advised and how plainly, first through whole sentences from adviceOf, then
 * through the bare result of solversPlay. The sentence cases write their plays as short text,
 * which menuOf parses. The others build their mixes directly, with values in solver chips.
 */
import { expect, test } from 'vitest';
import { solversPlay } from './bestPlay';
import { adviceOf } from './openDecision';
import { codeWords } from './playWords';

/** "X 0.6 1 0" is a check that is played in 60 %, earns a big blind and gives nothing up. */
const menuOf = (text: string) =>
  text.split(', ').map(play => {
    // A fifth word such as "waits" turns into NaN here but is never taken; the next line reads it
    // from the text.
    const [actionId, frequency, evBb, lossBb] = play.split(' ').map((part, i) => (i === 0 ? part : Number(part)));
    const isSlowPlay = play.endsWith(' waits');
    return {
      actionId,
      words: codeWords(`${actionId}`.replace('-', ' ')),
      frequency,
      evBb,
      lossBb,
      isSlowPlay,
    } as never;
  });

// Shares decide before earnings. Sizes at 0.32 and 0.28 make 0.6 for betting against a check at
// 0.4, so B-35, the more frequent size, is named. An all-in at 0.39 is not above half and drops
// out, which leaves the fold at 0.33 ahead of the call at 0.28.
test.each([
  ['what is clearly better', 'F 0 0 2.1, C 1 2.1 0', 'The best play is to call: it earns 2.1bb more than a fold.'],
  [
    'what is better by next to nothing',
    'X 0.9 1 0, B-46 0.1 0.96 0.04',
    'The best play is to check, and a bet of 4.6bb is worth nearly as much.',
  ],
  [
    'of equals what the solver plays most, whatever seems to earn a little more',
    'X 0.6 1 0, B-35 0.4 1.3 0, A-975 0 -2 3',
    "The solver's choice is to check, and a bet of 3.5bb is no mistake either.",
  ],
  [
    'never what the solver practically never plays',
    'C 0.98 2 0, R-90 0.02 2.2 0, F 0 0 2',
    'The best play is to call: it earns 2bb more than a fold.',
  ],
  [
    'a bet where its sizes together are played most',
    'X 0.4 1 0, B-35 0.32 1 0, B-50 0.28 1 0',
    "The solver's choice is to bet 3.5bb, and a check or a bet of 5bb is no mistake either.",
  ],
  [
    'no all-in that the solver seldom chooses',
    'F 0.33 0 0, C 0.28 0 0, A-871 0.39 0.1 0',
    "The solver's choice is to fold, and an all-in or a call is no mistake either.",
  ],
  [
    'one of several',
    'X 0.4 1 0, B-35 0.2 1 0, B-50 0.2 1 0, B-75 0.2 1 0',
    "The solver's choice is to bet 3.5bb, and a check, a bet of 5bb or a bet of 7.5bb is no mistake either.",
  ],
  [
    'set against another play before another size',
    'B-35 0.8 1.3 0, B-50 0.1 1.2 0.1, X 0.1 1 0.3',
    'The best play is to bet 3.5bb: it earns 0.3bb more than a check.',
  ],
  [
    'no reason to condemn a call that waits',
    'F 0 0 25, C 0.1 23 0 waits, R-90 0.9 25 0',
    "The best play is to raise to 9bb. A call is no mistake either: strong hands and draws can still raise later, which this solve doesn't know.",
  ],
  ['nothing else where nothing else is known', 'X 1 1 0, B-35 0 1 0', 'The best play is to check.'],
])('the best play is %s', (_name, menu, advice) => {
  expect(adviceOf(menuOf(menu))).toBe(advice);
});

// Gaps of 3.9 and 4.1 lie on either side of the limit of 4, which changes the register but not the
// clearness. A share of 0.6 stays close even with a gap of 40.
test.each([
  [0.92, 0, 'clear', 'clear'],
  [0.7, 1.2, 'close', 'close'],
  [0.7, 3.9, 'lean', 'lean'],
  [0.7, 4.1, 'lean', 'clear'],
  [0.6, 40, 'close', 'close'],
])('a play of %d that earns %d chips more is %s, and spoken of as %s', (freq, gap, clearness, register) => {
  // The base of 50 keeps the values from all being zero, which would make the gap null.
  const mix = [
    { label: 'X', freq, ev: 50 + gap },
    { label: 'B 36', freq: 1 - freq, ev: 50 },
  ];
  expect(solversPlay(mix, false)).toMatchObject({ clearness, register });
});

test('how clearly the solver plays is said of the play that is advised', () => {
  const mix = [
    { label: 'A 730', freq: 0.42, ev: 4 },
    { label: 'F', freq: 0.39, ev: 0 },
    { label: 'C', freq: 0.19, ev: 1 },
  ];
  // The all-in leads with 0.42 but lacks a majority, so fold is named and its own 0.39 reported.
  expect(solversPlay(mix, true)).toMatchObject({ code: 'F', play: 'fold', share: 0.39 });
});
