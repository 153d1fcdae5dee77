import { expect, test } from 'vitest';
import { readShortHand, type ShortHand } from '../../../testing/shortHand';
import { questionsIn } from '../../../tools/questionReader/meanings';
import { solvedAnalysis } from '../../handAnalysis';
import { answerParts } from '../answerParts';

/** He limps with a seven, bets the flop, and has trips on the river. */
const limped: ShortHand = {
  hero: 'SB',
  cards: 'Kd7s',
  board: '7d4s2cJh7c',
  preflop: 'SB c, BB x',
  flop: 'SB b1, BB c',
  turn: 'SB x, BB b3, SB c',
  river: 'SB x, BB b7, SB c',
};
/** Top pair with a weak kicker, which is raised on the turn. */
const outkicked: ShortHand = {
  hero: 'SB',
  cards: 'Qc6c',
  board: 'Qd7h3s9c2h',
  preflop: 'SB c, BB x',
  flop: 'SB b1, BB c',
  turn: 'SB b2.5, BB r8, SB c',
  river: 'SB x, BB b14, SB c',
};
/** Ace-king after a squeeze that was called by who had only called before. */
const squeezed: ShortHand = {
  hero: 'BB',
  cards: 'AdKh',
  board: 'Jh8c4cAc7s',
  preflop: 'UTG r2.5, CO c, BB r13, UTG f, CO c',
  flop: 'BB b9, CO c',
  turn: 'BB x, CO b20, BB c',
  river: 'BB x, CO x',
};

test.each<[string, ShortHand, RegExp]>([
  [
    'should I have raised the river ~ choice past raise river',
    limped,
    /\*\*Raise with Kd7s\.\*\* .*three times his bet: 21bb/,
  ],
  [
    'was my river call a mistake ~ mistakes past call river',
    outkicked,
    /\*\*A fold was probably better than your call\.\*\* A call needs 29\.2%/,
  ],
  ['would QT be a call on the turn ~ choice call turn hands', outkicked, /\*\*Rather call with QcTc\.\*\*/],
  ['what beats me on the river ~ standing river', limped, /Full house: .*(?:J7|74|72)/],
  ['what does he bluff with ~ bluffs his river', limped, /have no pair/],
  ['was my flop bet too small ~ mistakes past bet flop', limped, /\*\*Your bet was right\.\*\*/],
  [
    'where did I go wrong ~ dearest',
    outkicked,
    /With Q6s from the SB the charts raise.*better than your call on the river/s,
  ],
  [
    'how many flushes can he have ~ opponentRange turn hands',
    squeezed,
    /hands that CO is likely to hold here are a flush: .*KQs/,
  ],
  ['should I bet the flop ~ choice bet flop', squeezed, /as a bluff, or check.*6 cards still pair your ace or king/],
])(
  'a pot between two that no solve knows is answered by price, cards and likely hands: %s',
  (question, short, answer) => {
    const hand = readShortHand(short);
    const parts = answerParts(questionsIn(question), hand, solvedAnalysis(hand, []), null);
    const text = parts.map(part => ('text' in part ? part.text : '')).join('\n');
    expect(text).toMatch(answer);
    expect(text).toContain('No solve knows this pot');
  },
);
