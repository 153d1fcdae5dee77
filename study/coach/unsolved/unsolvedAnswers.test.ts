/*
 * Checks the coach's answers for pots that no solve covers, from the question to the finished
 * text. A few short hands are replayed under many questions, and each row pairs a question and a
 * hand with a pattern for the answer. The question is read into its meanings, the hand is analysed
 * with an empty list of solves, and the text of the resulting parts is joined and matched. The
 * patterns pin the verdict and its key figures, not the full wording.
 */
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
/** The same with little behind, and a bet in place of the raise. */
const shallow: ShortHand = {
  ...outkicked,
  stacks: { SB: 18, BB: 18 },
  turn: 'SB x, BB b3, SB c',
  river: 'SB x, BB x',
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

// Several figures follow from the bets. On the river of `outkicked` the pot is 20bb before the
// 14bb bet, so a call needs 14 / 48, or 29.2%. The supposed flop raise to 3bb leaves 2bb to call
// for a final pot of 8bb, hence 25%. In `shallow`, calling the turn leaves 13bb beside a pot of
// 10bb, within the two pots that SHALLOW allows for a raise with top pair. Changing a bet or stack
// in a hand above can therefore change the numbers expected here.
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
  // The small blind has only limped, which is no mistake.
  ['where did I go wrong ~ dearest', outkicked, /^\*\*A fold was probably better than your call on the river/],
  [
    'how many flushes can he have ~ opponentRange turn hands',
    squeezed,
    /hands that CO is likely to hold here are a flush: .*KQs/,
  ],
  [
    'and if he checkraises me on the flop? ~ choice if he raise flop',
    outkicked,
    /If BB raises to 3bb: \*\*.*A call needs 25%/,
  ],
  [
    'if I bet the river and he jams? ~ choice if I bet if he all-in river',
    outkicked,
    /If BB goes all-in to 90bb: \*\*Rather fold/,
  ],
  [
    'what does calling win me? ~ comparison call turn',
    outkicked,
    /If he never bluffs, the call \*\*loses .* it \*\*wins/,
  ],
  ['can I reraise him there ~ choice raise turn', outkicked, /\*\*Don't raise\.\*\* .* has to work \d+% .*\*\*Rather/],
  [
    'what does he fold to the flop bet ~ replyHands fold flop',
    limped,
    /fold some \*\*33%\*\* of his hands to a bet of 1bb.*high/s,
  ],
  [
    'would he raise a set on the flop ~ reply raise flop hands',
    limped,
    /\*\*Mostly yes\.\*\* Most players raise with strong/,
  ],
  [
    'was his flop call with J5 ok ~ hisVerdict call flop hands',
    limped,
    /On the flop a fold was .*better than his call/,
  ],
  [
    'do I have a set there ~ bettingRange flop hands',
    squeezed,
    /of the hands that you are likely to hold here are three of a kind .*JJ/,
  ],
  ['who does the ace help? ~ rangeAdvantage turn card "ace"', squeezed, /The Ac changed little.*Top pair or better/],
  [
    'should I have shoved the turn ~ choice past all-in turn',
    shallow,
    /\*\*A raise is fine, too\.\*\* After a call .* left/,
  ],
  ['should I bet the flop ~ choice bet flop', squeezed, /as a bluff, or check.*6 cards still pair your ace or king/],
])(
  'a pot between two that no solve knows is answered by price, cards and likely hands: %s',
  (question, short, answer) => {
    const hand = readShortHand(short);
    const parts = answerParts(questionsIn(question), hand, solvedAnalysis(hand, []), null);
    // Parts without text become empty lines and don't fail the test. Since the text has line
    // breaks, a pattern whose dot must cross them needs the `s` flag, as the row about folds to
    // the flop bet has.
    const text = parts.map(part => ('text' in part ? part.text : '')).join('\n');
    // This matches anywhere in the text, unless a pattern starts with `^`, as the one for
    // `dearest` does to require the river mistake to come first.
    expect(text).toMatch(answer);
    // unsolvedAnswer and unsolvedMistakes put this sentence after what they tell, so it shows that
    // the answer states its basis and didn't come out as if a solve had given it.
    expect(text).toContain('No solve knows this pot');
  },
);
