/*
 * Checks analyzeHand on whole hands written as strings: how the made hand is classed and put into
 * words, what the board shares, and how kickers, flushes and labels come out. One case passes the
 * result on to toSnapshotHandFeatures, so a change to the analysis can show up there as well.
 */
import { expect, test } from 'vitest';
import { analyzeHand } from './handAnalysis';
import { toSnapshotHandFeatures } from './snapshotHandFeatures';

// The last column tells whether the player has something of his own. Class and words can differ:
// 5c5d on KhKd9s9c2h is board_two_pair, since kings and nines beat the fives, and all that the
// player adds is a five as the fifth card.
test.each([
  ['AsKd', 'Ah7c2s', 'top_pair', 'top pair', true],
  ['5s5d', 'Ah7c6s3d', 'pocket_pair_between_board_ranks', 'a middle pocket pair', true],
  ['QhQd', 'Jc8s3d', 'overpair', 'an overpair', true],
  ['2h2d', 'Jc8s3d', 'underpair', 'an underpair', true],
  ['6h2d', 'AcKs8d6c3h', '4th_pair', 'a pair', true],
  ['Ah2d', 'KcKs8d', 'board_pair', 'ace high', false],
  ['Ah9d', 'Kc7s8d', 'ace_high', 'ace high', false],
  ['9s9h', '9cKd4h', 'set', 'a set', true],
  ['9sKh', '9c9d4h', 'trips', 'trips', true],
  ['2c3d', '9c9d9h', 'board_trips', 'three high', false],
  ['5c5d', 'KhKd9s9c2h', 'board_two_pair', 'five high', false],
  ['QcQd', 'KhKd9s', 'pocket_pair_between_board_ranks', 'a middle pocket pair', true],
  ['4c7d', 'KhKs7c3h', 'second_pair', 'second pair', true],
  ['Kc7d', 'Kh7s2c', 'two_board_ranks_paired', 'two pair', true],
  ['Ac3d', 'KhKs9d9c2h', 'board_two_pair', 'ace high', false],
  ['Kc7d', 'KhKs7c3h', 'full_house', 'a full house', true],
  ['2c3d', '9c9d9h9sKd', 'quads', 'playing the board', false],
  ['Ac3d', '9c9d9h9sKd', 'quads', 'ace high', false],
  ['AhKh', 'QhJhTh', 'straight_flush', 'a straight flush', true],
  ['9h2d', '5c6d7h8s9c', 'straight', 'playing the board', false],
])('%s on %s is %s, in words "%s"', (hole, board, subtype, name, isPrivate) => {
  const { made, player } = analyzeHand(hole, board);
  expect([made.subtype, player.name, player.private]).toEqual([subtype, name, isPrivate]);
});

// Kings and nines on the board push the pocket fives out of the hand. Ace-queen has no pair to
// lose, so there it is null.
test.each([
  ['5c5d', 'KhKd9s9c2h', 'two pair, kings and nines', 'pocket fives'],
  ['AcQd', '5s5d5h5cKd', 'four fives', null],
  ['AcQd', '8s8d8h4c4d', 'a full house, eights full of fours', null],
  ['AcQd', '8s8d8h4c', 'trip eights', null],
  ['AcQd', '6s6d2c', 'a pair of sixes', null],
  ['AcQd', '6s7d2c', null, null],
])('%s on %s shares the board', (hole, board, boardShares, counterfeited) => {
  expect(analyzeHand(hole, board).player).toMatchObject({ boardShares, counterfeited });
});

test('a kicker is measured by the better ones that somebody could hold', () => {
  const kickerOn = (hole: string, board: string) => analyzeHand(hole, board).pair.kicker;
  expect(kickerOn('AsKd', 'Ah7c2s')).toMatchObject({ card: 'Kd', nutRank: 1, class: 'top_kicker' });
  // Ace, king, jack and ten are better kickers than the nine; the queen is left out because it
  // lies on the board. With a ten in hand three are left, so its nutRank is 4.
  expect(kickerOn('7s9d', 'Qh7c2s')).toMatchObject({ higherAvailableRanks: [14, 13, 11, 10], class: 'weak_kicker' });
  expect(kickerOn('7sTd', 'Qh7c2s')).toMatchObject({ nutRank: 4, class: 'strong_kicker' });
});

test('a flush is the player’s only with a card of the suit', () => {
  // Ace and queen of hearts are on the board, so above the jack only the king can be in another
  // hand, and this flush is second best.
  expect(analyzeHand('Jh2c', 'AhQh7h3h').flush).toMatchObject({
    suit: 'h',
    boardOnly: false,
    higherUnseenRanks: [13],
    nutRankAmongPrivateFlushes: 2,
  });
  expect(analyzeHand('Jc2c', 'AhQh7h3h4h').flush).toEqual({
    suit: 'h',
    privateCards: [],
    boardOnly: true,
    nutRankAmongPrivateFlushes: null,
  });
});

test('labels gather the hand, its draws and its overcards', () => {
  // A jack fills ten to ace, and both hole cards are above the queen.
  expect(analyzeHand('AhKd', 'QhTh3c').labels).toEqual([
    'ace_high',
    'nut_backdoor_flush_draw',
    'gutshot',
    '2_overcards',
  ]);
  expect(toSnapshotHandFeatures(analyzeHand('JhTh', '9h8hJs'))).toEqual({
    madeTier: 'Pair',
    pairSubtype: 'TopPair',
    pairKicker: 'strong_kicker',
    flushStrength: 4,
    tripsKind: null,
    drawFlags: ['FLUSH_DRAW', 'OESD', 'COMBO_DRAW'],
    displayName: "Pair, J's",
  });
});

test('a card can’t be in the hand and on the board', () => {
  expect(() => analyzeHand('AhKd', 'Ah7c2s')).toThrow('Duplicate card across inputs: Ah');
});

test('without relative strength nobody knows whether a hand is the nuts', () => {
  // Null means that it was not worked out, which is not the same as false.
  const { relative, made } = analyzeHand('AhKh', 'QhJhTh', { includeRelative: false });
  expect([relative, made.isNuts]).toEqual([null, null]);
  expect(analyzeHand('AhKh', 'QhJhTh').made.isNuts).toBe(true);
});
