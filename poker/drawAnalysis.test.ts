/*
 * Checks analyzeDraws with cards written as strings, on flops and on one river. The made category
 * is passed in by hand and not worked out from the cards, so a new case must name one that suits
 * them.
 */
import { expect, test } from 'vitest';
import { analyzeDraws } from './drawAnalysis';

// Outs are different cards, not the sum of two draws: JhTh on 9h8h2s has 9 hearts and 8 cards for
// a straight, but 7h and Qh are in both, so 15. Backdoor draws add none, and on a full board
// nothing is left to draw to.
test.each([
  ['JhTh', '9c8d2s', ['open_ended'], 8],
  ['2d3d', '4c5hKh', ['open_ended'], 8],
  ['Ah2c', '3d4s9h', ['gutshot'], 4],
  ['KhQd', 'JcAs2h', ['gutshot'], 4],
  ['9h7d', '8sTcAd', ['open_ended'], 8],
  ['9h5d', '7c6s3h', ['double_gutter'], 8],
  ['JhTh', '9h8h2s', ['lower_flush_draw', 'open_ended'], 15],
  ['Kh4h', 'Ah7h2c', ['nut_flush_draw', 'backdoor_straight_draw'], 9],
  ['Qh4h', '7h2h3c', ['third_nut_flush_draw', 'backdoor_straight_draw'], 9],
  ['Qh4h', '7h2d9c', ['third_nut_backdoor_flush_draw'], 0],
  ['Kh4h', 'Ah7h2c9c3d', [], 0],
])('%s on %s', (hole, board, labels, outs) => {
  const draws = analyzeDraws(hole, board, 'high_card');
  expect([draws.labels, draws.immediateOutCount]).toEqual([labels, outs]);
});

test('a made hand is not drawn to', () => {
  expect(analyzeDraws('Kh4h', 'Ah7h2h', 'flush').labels).toEqual([]);
  // A flush beats a straight, so only the flush is still worth drawing to.
  expect(analyzeDraws('JhTh', '9h8h7s', 'straight').labels).toEqual(['lower_flush_draw']);
});

test('a draw names its outs and the hands above it', () => {
  const { flushDraws, straightDraw, isComboDraw, overlapOutCards } = analyzeDraws('JhTh', '9h8h2s', 'high_card');
  expect(isComboDraw).toBe(true);
  expect(overlapOutCards).toEqual(['7h', 'Qh']);
  expect(straightDraw).toMatchObject({ completionWindows: { 7: ['J_high'], Q: ['Q_high'] } });
  expect(flushDraws[0]).toMatchObject({
    nutRank: 4,
    higherUnseenRankLabels: ['A', 'K', 'Q'],
    privateCards: ['Jh', 'Th'],
  });
});

test('a backdoor draw counts the pairs of cards that complete it', () => {
  const { primaryFlushDraw, backdoorStraightDraw, isComboDraw } = analyzeDraws('Jh9h', '8h3cAd', 'high_card');
  expect(isComboDraw).toBe(false);
  // Ten hearts are unseen, which makes 10 * 9 / 2 = 45 pairs.
  expect(primaryFlushDraw).toMatchObject({ outCount: 0, runnerRunnerCombinationCount: 45 });
  expect(backdoorStraightDraw).toEqual({
    type: 'backdoor_straight_draw',
    cardCombinationCount: 32,
    paths: [
      { completionRanks: [7, 10], completionRankLabels: ['7', 'T'], cardCombinationCount: 16, windows: ['J_high'] },
      { completionRanks: [10, 12], completionRankLabels: ['T', 'Q'], cardCombinationCount: 16, windows: ['Q_high'] },
    ],
  });
});
