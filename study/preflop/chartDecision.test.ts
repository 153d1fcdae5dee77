import { expect, test } from 'vitest';
import { POSITIONS, seatName } from '../../handHistory/positions';
import { readShortHand } from '../../testing/shortHand';
import { flopSpotOf, isRefusal } from '../flopSpot';
import { type ChartDecisionRequest, chartDecision } from './chartDecision';

const ask = (request: Partial<ChartDecisionRequest>) => chartDecision({ decision: 'rfi', position: 'UTG', ...request });

test('who has more players behind him than anybody in the charts opens less, and nobody opens more than who sits later', () => {
  const opened = (players: number) => {
    const [, , ...seats] = POSITIONS[players]!;
    return seats.map(position => ask({ position, players })!.rangePct);
  };
  for (const players of [3, 4, 5, 6, 7, 8, 9, 10]) {
    expect(opened(players), `${players} players`).toEqual(opened(players).toSorted((a, b) => a - b));
  }
  expect(opened(9)[0]).toBeLessThan(0.8 * opened(6)[0]!);
  const { hands } = ask({ position: 'UTG', players: 9 })!;
  expect(['AQo', '77', 'KJo', 'ATo', '55'].map(name => hands[name]!.raise ?? 0)).toEqual([1, 1, 0, 0, 0]);
});

test('a cell tells what the whole class does, and adds up to what comes there', () => {
  const facing3bet = ask({ decision: '3bet', position: 'CO', versus: 'BTN' })!;
  expect(facing3bet.prior).toEqual({ label: 'open' });
  expect(facing3bet.hands).not.toHaveProperty('72o');
  for (const { weight, ...parts } of Object.values(facing3bet.hands)) {
    expect(Object.values(parts).reduce((sum, part) => sum + part, 0)).toBeCloseTo(weight);
    expect(Object.values(parts)).not.toContain(0);
  }
  expect(Object.values(facing3bet.shares).reduce((sum, share) => sum + share, 0)).toBeCloseTo(100, 1);

  const open = ask({ position: 'BTN' })!;
  expect([open.hands.AA, open.hands['72o'], open.prior]).toEqual([
    { weight: 1, raise: 1 },
    { weight: 1, fold: 1 },
    undefined,
  ]);
  expect(open.rangePct).toBeCloseTo(open.shares.raise!, 1);
});

test('seats count from the button, however they are written', () => {
  const openingFrom = (position: string, players?: number) => ask({ position, players })?.rangePct;
  expect(openingFrom('UTG+1', 6)).toBe(openingFrom('MP', 6));
  expect(openingFrom('LJ', 9)).toBe(openingFrom('UTG', 6));
  expect(openingFrom('BU')).toBe(openingFrom('button', 3));
  expect(openingFrom('HJ', 6)).toBe(openingFrom('MP'));
  for (const position of ['BB', 'nobody', '']) expect(ask({ position })).toBeNull();
  expect(ask({ decision: 'open' })).toBeNull();
});

test('a chart that another decision has lent is told', () => {
  const isBorrowed = (position: string, versus: string, branch?: ChartDecisionRequest['branch']) =>
    ask({ decision: 'open', position, versus, branch })!.isBorrowed ?? false;
  expect([isBorrowed('BB', 'SB'), isBorrowed('BB', 'SB', 'raise'), isBorrowed('CO', 'UTG', 'call')]).not.toContain(
    false,
  );
  expect([isBorrowed('BB', 'BTN'), isBorrowed('BB', 'SB', 'call'), isBorrowed('CO', 'UTG', 'raise')]).not.toContain(
    true,
  );
});

// Each with the hands that this player and then the other one take to the flop.
test.each<[string, ChartDecisionRequest['decision'], ChartDecisionRequest['branch'], ChartDecisionRequest['decision']]>(
  [
    ['CO r2.5, BTN c', 'open', 'call', 'rfi'],
    ['MP r2.5, CO c', 'open', 'call', 'rfi'],
    ['SB r3, BB c', 'open', 'call', 'rfi'],
    ['CO r2.5, BTN r8, CO c', 'open', 'raise', '3bet'],
    ['SB r3, BB r10, SB c', 'open', 'raise', '3bet'],
    ['UTG r2.5, BB r11, UTG r24, BB c', '4bet', 'call', '3bet'],
    ['SB r3, BB r10, SB r24, BB c', '4bet', 'call', '3bet'],
  ],
)('%s: who goes on has exactly the hands with which the solve begins', (preflop, decision, branch, openersDecision) => {
  const [openers, others] = [...new Set(preflop.match(/[A-Z]+/g)!)] as [string, string];
  const hand = readShortHand({
    hero: openers,
    cards: 'AhAd',
    board: 'Ks7d2c',
    preflop,
    flop: `${openers} x, ${others} x`,
  });
  const spot = flopSpotOf(hand);
  if (isRefusal(spot)) throw new Error(spot.reason);
  const seats = [spot.players.oop, spot.players.ip];
  const seatOf = (name: string) => hand.playerChips.find(player => player.name === name)!.pos;
  const heldBy = (name: string, other: string, request: Partial<ChartDecisionRequest>) => {
    const { hands, branch: used } = ask({ position: seatOf(name), versus: seatOf(other), players: 6, ...request })!;
    const held = Object.entries(hands).flatMap(([hand, cell]) =>
      cell[used!.action] ? [[hand, cell[used!.action]]] : [],
    );
    return Object.fromEntries(held);
  };
  const solved = (name: string) => {
    const { range } = seats.find(({ seat }) => seat === seatName(seatOf(name)))!;
    return Object.fromEntries(Object.entries(range).filter(([, weight]) => weight > 0));
  };
  expect(heldBy(others, openers, { decision, branch })).toEqual(solved(others));
  const openersBranch = preflop.split(', ').length === 3 ? 'call' : 'raise';
  expect(heldBy(openers, others, { decision: openersDecision, branch: openersBranch })).toEqual(solved(openers));
});
