/*
 * Tests the parts of the solver block first and then the whole. Boards, holdings and blockers are
 * checked on their own with cards written out as text, and the last test sends a small river node
 * through solverBlockOf, with numbers that can be worked out by hand.
 */
import { expect, test } from 'vitest';
import type { StreetNode } from '../solver/street';
import { handArchetypeOf } from './archetype';
import { blockerImpactOf } from './blockerImpact';
import { boardSummaryOf } from './boardSummary';
import { holdingWords } from './holdingWords';
import { solverBlockOf } from './solverBlock';

const cards = (text: string) => text.match(/../g)!;

// Each row has the board, its tags in order, the suit of a possible flush and whether a straight
// is possible. Two of a suit are enough before the river; on the river it takes three, as in the
// last row.
test.each([
  ['Kh8h3c', 'two-tone unpaired disconnected K-high', 'h', false],
  ['AsKs5d', 'two-tone unpaired connected A-high', 's', false],
  ['Ah2c3d', 'rainbow unpaired connected wet A-high', null, true],
  ['9h9c4h4d', 'two-tone paired disconnected 9-high', 'h', false],
  // On the river no card can come any more that would complete the flush.
  ['Kh8h3c2dQs', 'two-tone unpaired connected K-high', null, false],
  ['Kh8h3h2dQs', 'monotone unpaired connected wet K-high', 'h', false],
])('the board %s', (board, tags, flushSuit, straightPossible) => {
  const summary = boardSummaryOf(cards(board));
  expect(summary.textureTags.join(' ')).toBe(tags);
  expect(summary).toMatchObject({ flushSuit, flushPossible: flushSuit !== null, straightPossible });
});

// What the board holds by itself doesn't count for the hand: aces on 7-7-3 are an overpair and not
// two pair, and fives under K-K-9-9 are no pair. Where a flush draw comes with a gutshot, the
// words name the flush draw alone.
test.each([
  ['AhKd', 'Ks7d2c', { madeTier: 'Pair', pairSubtype: 'TopPair' }, 'top pair'],
  ['QhQd', 'Ks7d2c5h9s', { madeTier: 'Pair', pairSubtype: 'MiddlePair' }, 'a middle pocket pair'],
  ['AhQh', 'KsKd2c', { madeTier: 'HighCard' }, 'no pair'],
  ['AhQh', 'KhTh2c', { madeTier: 'HighCard', drawFlags: ['FLUSH_DRAW', 'GUTSHOT', 'COMBO_DRAW'] }, 'a flush draw'],
  ['7h2h', 'Ks7d2c', { madeTier: 'TwoPair' }, 'two pair'],
  ['AhAd', '7s7d3c', { madeTier: 'Pair', pairSubtype: 'OverPair' }, 'an overpair'],
  ['AhKd', 'As7d7c', { madeTier: 'Pair', pairSubtype: 'TopPair' }, 'top pair'],
  ['Ah3h', '5s5h3d8s', { madeTier: 'Pair', pairSubtype: 'BottomPair' }, 'bottom pair'],
  ['5h4d', '8h8d3c8sAc', { madeTier: 'HighCard' }, 'no pair'],
  ['5h5d', 'KhKd9s9c2h', { madeTier: 'HighCard' }, 'no pair'],
])('%s on %s', (combo, board, archetype, words) => {
  expect(handArchetypeOf(combo, cards(board))).toMatchObject(archetype);
  expect(holdingWords(combo, cards(board))).toBe(words);
});

test('blockers count combos of the other range, value and draws apart', () => {
  // Tier and share are the same for both groups, so value and draws can only be told apart by desc
  // and the cards.
  const group = (desc: string, combos: string[]) => ({ desc, tier: 'pair' as const, share: 0.5, combos });
  const impact = blockerImpactOf(
    'KdAh',
    [group('top_pair', ['KhAc', 'KcAs', 'QcKd']), group('high_card', ['9h8h'])],
    cards('Ks7h2h'),
  );
  // Of four combos only QcKd shares a card with the hand, which makes 25 percent. It is one of
  // three top pairs, hence 33.3, while the flush draw 9h8h stays whole. No combo holds the Ah, so
  // that card removes nothing.
  expect(impact).toMatchObject({
    totalCombosBlocked: 1,
    combosBlockedPct: 25,
    valueBlockedPct: 33.3,
    bluffsUnblockedPct: 100,
    cardRemoval: [
      { card: 'Kd', percentage: 25 },
      { card: 'Ah', percentage: 0 },
    ],
    topBlocked: [{ combosBlocked: 1, percentage: 33.33, examples: ['KQo'] }],
  });
  // Two spades to come make no draw.
  const backdoor = blockerImpactOf('QsJd', [group('high_card', ['QsTs', 'AsTs'])], cards('Ks7d2c'));
  // The Qs takes one of two combos, yet the draws remain at 100, since neither combo counts as
  // one.
  expect(backdoor).toMatchObject({ combosBlockedPct: 50, bluffsUnblockedPct: 100 });
});

test('a decision in big blinds and percent, for the hand and for the range', () => {
  const reach = (combo: string, weight = 1) => ({ combo, reach: weight, root_weight: 1 });
  // Ten chips are a big blind, so the pot is 13.3. The queens have a reach of 0 and must not show
  // up in any share.
  const node: StreetNode = {
    node_index: 2,
    history: ['X', 'B 33'],
    menu: ['F', 'C', 'R 90'],
    edges: [],
    actor: 'oop',
    board: cards('Ks7d2c5h9s'),
    pot: 133,
    stack_oop: 500,
    stack_ip: 467,
    combos: {
      AKo: [{ combo: 'KdAh', frequencies: [0, 0.75, 0.25], action_ev: [0, 60, 58], input_weight: 1 }],
      '88': [{ combo: '8c8d', frequencies: [1, 0, 0], action_ev: [0, -12, -40], input_weight: 0.5 }],
    },
    classes: { AKo: [0, 0.75, 0.25], '88': [1, 0, 0] },
    aggregate: [],
    range_oop: [reach('KdAh'), reach('8c8d', 0.5), reach('QcQd', 0)],
    range_ip: [reach('KcKh'), reach('3c4c'), reach('KhAc')],
  };
  // The range weighs 1 for the ace king and 0.5 for the eights, 1.5 in all.
  const block = solverBlockOf(node, { oop: 'BB', ip: 'BTN' }, 'KdAh');
  // The ace king calls with 0.75, and 0.75 / 1.5 is 50 percent. Its 60 chips make the 6 big
  // blinds; the eights never call, so their -12 doesn't pull that down.
  expect(block.optimalStrategy.recommendedAction).toEqual({
    action: 'Call',
    actionType: 'call',
    frequency: 50,
    freq: 50,
    ev: 6,
    sizing: null,
  });
  // Here the ace king's own mix counts, not the range's: the raise comes second with 25 percent,
  // and 9 / 13.3 is 0.677 of the pot.
  expect(block.comboStrategy!.topActions[1]).toMatchObject({
    action: 'Raise 9',
    frequency: 25,
    ev: 5.8,
    sizing: { bb: 9, potFraction: 0.677 },
  });
  // Beats the missed draw, ties with the other ace king, loses to the set.
  expect(block.handFeatures).toMatchObject({ equityVsRange: 50, madeTier: 'Pair', nextStreetAnalysis: null });
  expect(block.heroRange.categories.map(({ percentOfRange }) => percentOfRange)).toEqual([66.7, 33.3]);
  expect(block.rangeGrid.actor).toMatchObject({
    menu: ['Fold', 'Call', 'Raise 9'],
    shareOfRange: [0.3333, 0.5, 0.1667],
  });
  // The reach of 0.5 is spread over the six combos of the class: 0.5 / 6 is 0.0833.
  expect(block.rangeGrid.actor.classes['88']).toEqual({ weight: 0.0833, combos: 6, mix: [1, 0, 0] });
});
