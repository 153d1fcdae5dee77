/*
 * Puts questions to supposedFlop and checks the supposed hand by its words, pot and stack. One
 * played hand ended before the flop, so a call is supposed there first; the other has a flop
 * decision, so its board is swapped. The dealt flop or a later street gives null.
 */
import { expect, test } from 'vitest';
import { readShortHand } from '../../testing/shortHand';
import { questionsIn } from '../../tools/questionReader/meanings';
import { flopSpotOf } from '../flopSpot';
import { unsolvedAnalysis } from '../handAnalysis';
import { refusalOf } from '../refusals';
import { askedDecisions } from './decisionsAsked';
import { supposedFlop } from './supposedFlop';

/**
 * Calling the raise to 22 makes a pot of 22 + 22 + 1.5 in blinds = 45.5 and leaves 78 of 100.
 */
const jammed = readShortHand({ hero: 'CO', cards: 'QsQc', preflop: 'UTG r2.5, CO r8, UTG r22, CO r100, UTG f' });
const called = readShortHand({
  hero: 'BB',
  cards: '3c3s',
  board: 'Jc8h5d',
  preflop: 'BTN r2.5, BB c',
  flop: 'BB x, BTN b2, BB f',
});

// A queen takes the place of the jack, the highest card dealt, and keeps its suit: Jc 8h 5d
// becomes Qc 8h 5d.
test.each([
  [
    'say I flat and the flop is A72, am I done ~ choice fold flop if I call',
    jammed,
    { words: 'If you call before the flop and it comes Ac 7d 2h', potBb: 45.5, stackBb: 78 },
  ],
  [
    'how would I play the K95 flop ~ choice flop',
    jammed,
    { words: 'If you call before the flop and it comes Kc 9d 5h', potBb: 45.5, stackBb: 78 },
  ],
  [
    'on K72 rainbow, would I call ~ choice call flop',
    called,
    { words: "On a flop of Kc 7d 2h, against BTN's bet of 2bb", potBb: 5.5, stackBb: 97.5 },
  ],
  [
    'if the flop has a queen do I call ~ choice call flop card "a queen"',
    called,
    { words: "On a flop of Qc 8h 5d, against BTN's bet of 2bb", potBb: 5.5, stackBb: 97.5 },
  ],
  ['on J85, would I call ~ choice call flop', called, null],
  ['was my fold on the flop right ~ verdict past fold flop', called, null],
  ['do I bluff a river king on K72 ~ choice bet river', called, null],
])('%s', (line, hand, expected) => {
  const decisions = askedDecisions(hand, unsolvedAnalysis(hand, refusalOf('other_flop')));
  const other = supposedFlop(questionsIn(line)[0]!, hand, decisions);
  const told = other && { ...flopSpotOf(other.hand), words: other.words };
  if (expected) expect(told).toMatchObject(expected);
  else expect(told).toBeNull();
});
