/*
 * Builds hands from a short notation, tells them with buildHandStory and compares the texts. The
 * first tests follow the chips through pots, antes, uncalled bets and all-ins. The later ones
 * cover the showdown, the words for a made hand and the way from a hero decision to its snapshot.
 * `tell` lays its overrides over HAND, and `told` joins a row into one sentence.
 */
import { expect, test } from 'vitest';
import { readShortHand, type ShortHand } from '../../../testing/shortHand';
import { buildHandStory, type StoryRow } from './handStory';
import { heroDecisionSnapshots, snapshotOfDecision } from './heroDecisions';
import { madeHandWords } from './madeHandWords';
import { storyHandFromReplay } from './storyHand';

const HAND: ShortHand = { hero: 'BTN', cards: 'AhKd', board: 'Ks7d2c5h9s', preflop: 'BTN r2.5, SB f, BB c' };
const tell = (hand: Partial<ShortHand>) =>
  buildHandStory(storyHandFromReplay(readShortHand({ ...HAND, ...hand } as ShortHand))!);
/**
 * Missing parts are dropped, so a fold reads "SB folds" without an amount or a note.
 */
const told = ({ seat, verb, amount, note }: StoryRow) => [seat, verb, amount, note].filter(Boolean).join(' ');

// Blinds of 1.5bb, 2.5bb from BTN and 1.5bb more from BB make 5.5bb, and 1.75bb from both on the
// flop makes 9.0bb. Nobody calls the turn bet of 9bb, so the end shows 9.0bb, not 18.0bb.
test('a hand is told street by street, and an uncalled bet leaves its final pot', () => {
  const { blocks, end } = tell({ flop: 'BB x, BTN b1.75, BB c', turn: 'BB x, BTN b9, BB f' });
  expect(blocks.map(({ label, potBb, players, blinds }) => [label, potBb, players, blinds])).toEqual([
    ['Preflop', '1.5bb', 6, 'SB 0.5bb, BB 1bb'],
    ['Flop', '5.5bb', 2, null],
    ['Turn', '9.0bb', 2, null],
  ]);
  expect(blocks[0]!.actions.map(told).slice(-3)).toEqual(['BTN raises to 2.5bb', 'SB folds', 'BB calls 1.5bb']);
  expect(blocks[2]!.actions.map(told)).toEqual(['BB checks', 'BTN bets 9.0bb 100% pot', 'BB folds']);
  expect(blocks.flatMap(({ actions }) => actions.flatMap(({ decisionOrdinal }) => decisionOrdinal ?? []))).toEqual([
    0, 1,
  ]);
  expect(end).toMatchObject({ potBb: '9.0bb', winner: 'BTN', how: 'Taken without a showdown', shown: [] });
});

test('antes and dead blinds are in the pot, but in no bet', () => {
  const hand = storyHandFromReplay(readShortHand({ ...HAND, preflop: 'BTN r2.5, SB r9, BB f, BTN f' }))!;
  // Six antes of 0.1bb lift the first pot from 1.5bb to 2.1bb. In the end 13.1bb lie in the pot,
  // and 6.5bb of the raise to 9bb go back.
  const dead = [0, 1, 2, 3, 4, 5].map(playerIndex => ({ playerIndex, amount: 0.1 * hand.bigBlind, isDead: true }));
  const { blocks, end } = buildHandStory({ ...hand, posts: [...hand.posts, ...dead] });
  expect(blocks[0]).toMatchObject({ potBb: '2.1bb' });
  expect(blocks[0]!.actions.map(told)).toContain('SB raises to 9.0bb');
  expect(end!.potBb).toBe('6.6bb'); // 2.5 from both, the big blind and the antes
});

test.each<[string, Partial<ShortHand>, string]>([
  [
    'a shove over a raise',
    { preflop: 'BTN r2.5, SB f, BB r40, BTN f', stacks: { BB: 40 } },
    'BB raises to 40.0bb all in',
  ],
  ['a call for the whole stack', { preflop: 'BTN r50, SB f, BB c', stacks: { BB: 20 } }, 'BB calls 19.0bb all in'],
])('%s is told as all-in', (_name, hand, row) => {
  expect(tell(hand).blocks[0]!.actions.map(told)).toContain(row);
});

test('a split pot has no winner, and unknown cards play the board', () => {
  const { players, ...rest } = storyHandFromReplay(
    readShortHand({ ...HAND, board: 'AsKsQdJcTh', flop: 'BB x, BTN x', turn: 'BB x, BTN x', river: 'BB x, BTN x' }),
  )!;
  const withVillain = (cards: string[]) =>
    players.map(player => (player.position === 'BB' ? { ...player, cards } : player));
  // Both hands play the straight on the board, so neither wins alone and `won` is false for both.
  const split = buildHandStory({ players: withVillain(['2c', '3d']), ...rest }).end!;
  expect([split.winner, split.how, split.shown.map(({ won }) => won)]).toEqual([null, 'At showdown', [false, false]]);
  const board = ['Ks', '7d', '2c', '5h', '9s'];
  // Without cards BB has only king high from the board. He still loses to the pair of kings, but
  // isn't among the shown hands.
  expect(buildHandStory({ players: withVillain([]), ...rest, board }).end).toMatchObject({
    winner: 'BTN',
    shown: [{ seat: 'BTN', made: 'Pair of kings', won: true }],
  });
});

// The ace counts low in the five high straight. Four cards, or the same card twice, give null.
test.each([
  ['Ah5c5dAs9s', 'Two pair, aces and fives'],
  ['3h3c9d9s3sKd', 'Full house, threes over nines'],
  ['Ah2c3d4s5hKdQd', 'Five high straight'],
  ['6h6c9d8s2s', 'Pair of sixes'],
  ['Ah2c3d4s', null],
  ['AhAh3d4s5h', null],
])('%s is "%s"', (cards, words) => expect(madeHandWords(cards.match(/../g)!)).toBe(words));

test("the hero's decisions lead to their snapshots, not to those before the flop", () => {
  const decisionPointIndices = ['PREFLOP', 'FLOP', 'TURN'].map((street, place) => ({
    actionIndex: 4 * place,
    snapshotIndex: place,
    street,
  }));
  const snapshots = heroDecisionSnapshots({ decisionPointIndices });
  // Dropping the preflop entry leaves snapshots 1 and 2. Ordinal 2 has none, so it comes back as
  // itself.
  expect([0, 1, 2].map(ordinal => snapshotOfDecision(ordinal, snapshots))).toEqual([1, 2, 2]);
});
