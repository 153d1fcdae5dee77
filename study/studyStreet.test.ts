import { expect, test } from 'vitest';
import type { StreetNode } from '../solver/street';
import { readShortHand } from '../testing/shortHand';
import { followMoves, streetMoves } from './handLine';
import { heroDecisions } from './heroDecisions';

let nodeCount = 0;
/** A street in which both may bet 33 and 66 % or all-in, and raise once. Pot 10, stack 50 big blinds. */
const NODES: StreetNode[] = [
  nodeOf([], 'oop', ['X>1', 'B 33>2', 'B 66>3', 'A 500>4']),
  nodeOf(['X'], 'ip', ['X|', 'B 33>5', 'B 66>6']),
  nodeOf(['B 33'], 'ip', ['F.', 'C|', 'R 99>7', 'A 500>8']),
  nodeOf(['B 66'], 'ip', ['F.', 'C|', 'A 500>8']),
  nodeOf(['A 500'], 'ip', ['F.', 'C.']),
  nodeOf(['X', 'B 33'], 'oop', ['F.', 'C|', 'R 99>9']),
  nodeOf(['X', 'B 66'], 'oop', ['F.', 'C|']),
  nodeOf(['B 33', 'R 99'], 'oop', ['F.', 'C|', 'A 500>4']),
];

test.each([
  ['at the sizes of the solve', 'BB b3.3, BTN r9.9, BB c', 'B 33, R 99, C -> closed'],
  ['rounded by the player', 'BB x, BTN b3.4, BB f', 'X, B 33, F'],
  ['at the nearest size', 'BB x, BTN b5, BB c', 'X, ~B 66, C -> closed'],
  ['nearly all-in', 'BB b40, BTN f', '~A 500, F'],
  ['a bet that the solve has nothing like', 'BB b1, BTN c', 'none'],
  ['a raise where the solve has none', 'BB x, BTN b6.6, BB r20, BTN f', 'X, B 66, none'],
])('a line %s', (_name, flop, expected) => {
  const hand = readShortHand({
    hero: 'BTN',
    cards: 'AhKh',
    board: 'Ks7d2c',
    preflop: 'BTN r4.75, BB c',
    flop,
    stacks: { BB: 54.75, BTN: 54.75 },
  });
  const { moves, closing } = followMoves(NODES, streetMoves(hand, 'flop', { oop: 1, ip: 5 }), 10);
  const codes = moves.map(({ code, isNearest }) => (code ? `${isNearest ? '~' : ''}${code}` : 'none'));
  expect(codes.join(', ') + (closing ? ' -> closed' : '')).toBe(expected);
});

test('a decision knows its price, also before the flop and after a raise', () => {
  const hand = readShortHand({
    hero: 'BB',
    cards: 'AhKh',
    board: 'Ks7d2c',
    preflop: 'BTN r2.5, BB c',
    flop: 'BB b2, BTN r8, BB f',
  });
  const decisions = heroDecisions(hand);
  expect(decisions.map(({ street, heroOrdinal, action }) => [street, heroOrdinal, action.type])).toEqual([
    ['preflop', 0, 'call'],
    ['flop', 0, 'bet'],
    ['flop', 1, 'fold'],
  ]);
  const [call, bet, fold] = decisions.map(({ input }) => input);
  expect(call!.potOdds).toMatchObject({ betAmountBB: 1.5, potBB: 4, requiredEquity: 0.273, isFacingRaise: true });
  expect(bet).toMatchObject({ pot_bb: 5.5, stack_bb: 97.5, next_to_act: 'oop', positions: { oop: 'BB', ip: 'BTN' } });
  expect(bet!.potOdds.isFacingBet).toBe(false);
  expect(fold!.streetActionsHistory.FLOP).toEqual(['bet 2', 'raise 8', 'fold']);
  expect(fold!.potOdds).toMatchObject({
    betAmountBB: 6,
    potBB: 15.5,
    potBeforeBetBB: 7.5,
    raiseToBB: 8,
    potOddsRatio: '2.6:1',
    potOddsCategory: 'GOOD',
    isGoodPotOdds: true,
    mdf_if_heads_up: 0.484,
  });
});

test('who can call only a part of a bet pays for that part alone', () => {
  const hand = readShortHand({
    hero: 'BTN',
    cards: 'AhKh',
    board: 'Ks7d2c',
    preflop: 'BTN r2.5, SB f, BB c',
    flop: 'BB b90, BTN f',
    stacks: { BTN: 42.5 },
  });
  expect(heroDecisions(hand).at(-1)!.input.potOdds).toMatchObject({
    betAmountBB: 40,
    potBB: 45.5,
    potBeforeBetBB: 5.5,
    requiredEquity: 0.468,
  });
});

/** "B 33>2" leads to node 2, "C|" ends the street and "F." the hand. */
function nodeOf(history: string[], actor: 'oop' | 'ip', actions: string[]): StreetNode {
  const kinds = { '>': 'decision', '|': 'street_end', '.': 'terminal' } as const;
  const parts = actions.map(action => /^([^>|.]+)([>|.])(\d*)$/.exec(action)!);
  const menu = parts.map(([, code]) => code!);
  return {
    node_index: nodeCount++,
    history,
    actor,
    menu,
    edges: parts.map(([, action, kind, child]) => ({
      action: action!,
      kind: kinds[kind as keyof typeof kinds],
      child_node_index: child ? Number(child) : null,
    })),
    board: ['Ks', '7d', '2c'],
    pot: 100,
    stack_oop: 500,
    stack_ip: 500,
    combos: {},
    classes: {},
    aggregate: [],
    range_oop: [],
    range_ip: [],
  };
}
