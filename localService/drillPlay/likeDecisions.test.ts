import { expect, test } from 'vitest';
import { type Spot, spotsOf } from '../hands/findings';
import type { ReviewedDecision, ReviewedHand } from '../hands/reviewedHand';
import { costliestFaultIn, focusAreasIn, strengthsIn } from './likeDecisions';

const facing = (street: string, played: ReviewedDecision['played'], lossBb = 0): ReviewedDecision => ({
  street,
  isFacingBet: true,
  isFacingRaise: false,
  name: played,
  played,
  best: lossBb > 0 ? 'call' : played,
  label: lossBb > 0 ? 'mistake' : 'correct',
  lossBb,
  lossPct: 0,
});
const spotsIn = (seat: string, hands: ReviewedDecision[][]): Spot[] =>
  spotsOf(
    hands.map((decisions, place) => ({ handId: `${seat}${place}`, cards: 'AhKd', seat, decisions }) as ReviewedHand),
  );
const told = (findings: { text: string; spots: Spot[] }[]) =>
  findings.map(({ text, spots }) => [text, spots.map(({ hand }) => hand.handId).join()]);

test('where a mistake cost most is a focus area and names its hands, the costliest first', () => {
  const spots = spotsIn('BB', [
    [facing('flop', 'fold', 3)],
    [facing('flop', 'call'), facing('turn', 'fold', 9)],
    [facing('flop', 'fold', 5)],
    [facing('flop', 'fold', 4)],
  ]);
  expect(told(focusAreasIn(spots))).toEqual([
    [
      'Folding to flop bets in the big blind: Three folds gave up 12bb, 5bb of it with AhKd on the flop, where a call was better.',
      'BB2,BB3,BB0',
    ],
    [
      'Folding to turn bets in the big blind: One fold gave up 9bb, with AhKd on the turn, where a call was better.',
      'BB1',
    ],
  ]);
});

test('an all-in where a small bet is right is no question of its size', () => {
  const allIn: ReviewedDecision = {
    ...facing('turn', 'bet', 3),
    isFacingBet: false,
    name: 'all-in',
    best: 'bet',
    allIn: { played: true, best: false },
  };
  const tooLarge: ReviewedDecision = {
    ...allIn,
    name: 'bet',
    street: 'river',
    lossBb: 2,
    allIn: { played: false, best: false },
  };
  expect(focusAreasIn(spotsIn('BB', [[allIn], [tooLarge]])).map(({ text }) => text)).toEqual([
    'Moving all-in on the turn in the big blind: One all-in gave up 3bb, with AhKd on the turn, where a smaller bet was better.',
    'Sizing bets on the river in the big blind: One bet gave up 2bb, with AhKd on the river, where another size was better.',
  ]);
});

test('in another seat it is another decision, and a strength stands out from the rest', () => {
  const right = Array.from({ length: 10 }, () => [facing('flop', 'call')]);
  const wrong = [[facing('flop', 'fold', 3)], [facing('flop', 'fold', 3)]];
  const spots = [...spotsIn('BB', right), ...spotsIn('SB', [...right, ...wrong])];
  expect(told(strengthsIn(spots))).toEqual([
    [
      'Facing flop bets in the big blind: All 10 of your decisions were as good as the solver’s.',
      'BB0,BB1,BB2,BB3,BB4,BB5,BB6,BB7,BB8,BB9',
    ],
  ]);
  expect(told(focusAreasIn(spots)).map(([, hands]) => hands)).toEqual(['SB10,SB11']);
  expect([...strengthsIn(spots.slice(0, 9)), ...focusAreasIn([])]).toEqual([]);
});

const inaccurate = { ...facing('turn', 'fold', 0.4), label: 'inaccuracy' as const };
test.each<[string, ReviewedDecision[], string | null]>([
  [
    'one dear decision, whatever came back',
    [facing('river', 'fold', 40), facing('turn', 'raise', 0.4), facing('turn', 'raise', 0.3)],
    'The fold with AhKd on the river cost you 40bb',
  ],
  [
    'a habit in one place',
    [facing('river', 'fold', 40), facing('river', 'fold', 30), facing('turn', 'fold', 9)],
    'Folding to river bets in the big blind cost you 70bb',
  ],
  [
    'a habit everywhere',
    [facing('river', 'fold', 40), facing('turn', 'fold', 30), facing('flop', 'fold', 9)],
    'Folding too early cost you 79bb',
  ],
  [
    'a habit, though one time cost the most',
    [facing('river', 'fold', 81), facing('turn', 'fold', 8), facing('turn', 'fold', 7)],
    'Folding too early cost you 96bb',
  ],
  ['nothing worth naming', [inaccurate, facing('flop', 'call')], null],
])('the headline of a session is about %s', (_name, decisions, headline) => {
  expect(costliestFaultIn(spotsIn('BB', [decisions]))).toBe(headline);
});
