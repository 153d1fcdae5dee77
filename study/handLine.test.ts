/*
 * Checks by which code a move is graded when its size is far from the menu, though the line went
 * on as after an all-in.
 */
import { expect, test } from 'vitest';
import type { StreetNode } from '../solver/street';
import { gradedCode, type SolvedMove } from './handLine';

const BETS = ['X', 'B 18', 'B 41', 'A 975'];
const RAISED = ['F', 'C', 'A 975'];

// By ratio 500 is nearer to 975 than to 41, yet a bet that keeps half the stack must not be told
// as the all-in.
test.each<[string, string[], number, string]>([
  ['a bet of five times the pot', BETS, 275, 'B 41'],
  ['half the stack', BETS, 500, 'B 41'],
  ['nearly all of it', BETS, 800, 'A 975'],
  ['a third bet that leaves chips behind', RAISED, 300, 'R 300'],
])('%s is told as what it was', (_name, menu, chips, code) => {
  const move = { actionIndex: 0, side: 'ip' as const, type: 'bet', totalBb: chips / 10, stackShare: chips / 975 };
  const solved: SolvedMove = { node: { menu } as StreetNode, move, code: 'A 975', isNearest: true, chips };
  expect(gradedCode(solved)).toBe(code);
});
