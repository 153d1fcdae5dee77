/*
 * Builds flop spots from hands in short form and checks the charts, ranges and assumptions behind
 * them, or the reason for a refusal. Whatever a case leaves out comes from USUAL: the button
 * opens, the big blind calls and both check the flop. flopSpotOf gives either a spot or a refusal,
 * so the tests rule out a refusal before they read the players. The last two carry the spot on
 * into the solver's problem and the study's record.
 */
import { expect, test } from 'vitest';
import { readShortHand, type ShortHand } from '../testing/shortHand';
import { flopProblemOf } from './flopProblem';
import { flopSpotOf, isRefusal } from './flopSpot';
import { playedChartAt } from './preflop/chartAtTable';
import { shareOfDeals } from './preflop/chartReading';
import { decisionsBefore } from './preflop/table';
import { playerRangesOf, studySpotOf } from './spotRecord';

const USUAL = { hero: 'BTN', cards: 'AhKh', board: 'Ks7d2c', preflop: 'BTN r2.5, BB c', flop: 'BB x, BTN x' };
/**
 * The merge is shallow. A case with other players before the flop has to give their flop actions
 * too, and an explicit undefined takes the board or the flop of USUAL away.
 */
const spotOf = (hand: Partial<ShortHand>) => flopSpotOf(readShortHand({ ...USUAL, ...hand }));
const NINE = ['UTG', 'UTG1', 'UTG2', 'LJ', 'HJ', 'CO', 'BTN', 'SB', 'BB'];

// Expected are seat, scenario and the chart's seat/opponent, the player out of position first,
// then the codes of the assumptions. "SB FLAT_VS_OPEN BTN/CO" is a small blind whose call is read
// from the button's chart against the cutoff, hence RANGE_SUBSTITUTED. An open has no opponent, so
// it ends in null.
test.each<[string, Partial<ShortHand>, string]>([
  ['an open and a call', {}, 'BB FLAT_VS_OPEN BB/BTN, BTN RFI BTN/null'],
  [
    'the second seat of six has a chart of its own',
    { hero: 'MP', preflop: 'MP r2.5, BB c', flop: 'BB x, MP x' },
    'BB FLAT_VS_OPEN BB/MP, UTG+1 RFI MP/null',
  ],
  [
    'a call from a seat without a chart of its own',
    { preflop: 'BTN r2.5, SB c', flop: 'SB x, BTN x' },
    'SB FLAT_VS_OPEN BTN/CO, BTN RFI BTN/null; RANGE_SUBSTITUTED',
  ],
  [
    'a 3-bet between the blinds',
    { hero: 'SB', preflop: 'SB r3, BB r9, SB c', flop: 'SB x, BB x' },
    'SB FLAT_VS_3BET BTN/BB, BB 3BET_VS_OPEN BB/BTN; RANGE_SUBSTITUTED',
  ],
  [
    'a squeeze, whose caller folds',
    { preflop: 'UTG r2.5, CO c, BTN r12, UTG c, CO f', flop: 'UTG x, BTN x' },
    'UTG FLAT_VS_3BET UTG/BTN, BTN 3BET_VS_OPEN BTN/UTG; CHART_SCENARIO_APPROXIMATION',
  ],
  [
    'a 4-bet against the second of two seats that share a chart',
    { hero: 'UTG', preflop: 'UTG r2.5, CO r8, UTG r20, CO c', flop: 'UTG x, CO x' },
    'UTG 4BET_VS_3BET UTG/CO, CO FLAT_VS_4BET CO/UTG',
  ],
  [
    'a full table: two early seats',
    { seats: NINE, hero: 'UTG', preflop: 'UTG r2.5, UTG2 r8, UTG c', flop: 'UTG x, UTG2 x' },
    'UTG FLAT_VS_3BET UTG/MP, UTG+2 3BET_VS_OPEN MP/UTG; CHART_TABLE_SIZE_APPROXIMATION',
  ],
  [
    'a short stack in a tournament',
    { tournament: true, stacks: { BB: 30 } },
    'BB FLAT_VS_OPEN BB/BTN, BTN RFI BTN/null; CHART_DEPTH_APPROXIMATION CHART_GAME_TYPE_APPROXIMATION CHART_SCENARIO_APPROXIMATION',
  ],
])('%s', (_name, hand, expected) => {
  const spot = spotOf(hand);
  if (isRefusal(spot)) throw new Error(spot.reason);
  const { players, assumptions } = spot;
  const charts = [players.oop, players.ip].map(
    ({ seat, chart }) => `${seat} ${chart.scenario} ${chart.seat}/${chart.versus}`,
  );
  const codes = assumptions.map(({ code }) => code).join(' ');
  // Without assumptions `codes` is empty and the semicolon goes with it, as in the first case.
  expect(`${charts.join(', ')}${codes && `; ${codes}`}`).toBe(expected);
});

// The numbers are the rounded percentages of deals that each range holds. In the last three cases
// the button keeps its 41 whatever it raises to, and only the caller's range moves: 52 against 2,
// 27 against 4, 34 against 8.
test.each<[string, Partial<ShortHand>, string]>([
  [
    'two players',
    { seats: ['SB', 'BB'], hero: 'SB', preflop: 'SB r2.5, BB c', flop: 'BB x, SB x' },
    'BB 47, SB 83; CHART_TABLE_SIZE_APPROXIMATION',
  ],
  [
    'two players and a small 3-bet',
    { seats: ['SB', 'BB'], hero: 'SB', preflop: 'SB r2.5, BB r4, SB c', flop: 'BB x, SB x' },
    'BB 8, SB 78; CHART_TABLE_SIZE_APPROXIMATION RANGE_SUBSTITUTED',
  ],
  [
    'eight behind the first to open',
    { seats: NINE, hero: 'UTG', preflop: 'UTG r2.5, BB c', flop: 'BB x, UTG x' },
    'BB 23, UTG 13; CHART_TABLE_SIZE_APPROXIMATION',
  ],
  ['a cheap call', { preflop: 'BTN r2, BB c' }, 'BB 52, BTN 41; CHART_SCENARIO_APPROXIMATION'],
  ['a dear call', { preflop: 'BTN r4, BB c' }, 'BB 27, BTN 41; CHART_SCENARIO_APPROXIMATION'],
  ['a huge raise', { preflop: 'BTN r8, BB c' }, 'BB 34, BTN 41; CHART_SCENARIO_APPROXIMATION'],
])('%s: the solve begins with the hands that the advice plays', (_name, short, expected) => {
  const hand = readShortHand({ ...USUAL, ...short });
  const spot = flopSpotOf(hand);
  if (isRefusal(spot)) throw new Error(spot.reason);
  const players = [spot.players.oop, spot.players.ip];
  const widths = players.map(({ seat, range }) => `${seat} ${Math.round(shareOfDeals(range) * 100)}`).join(', ');
  expect(`${widths}; ${spot.assumptions.map(({ code }) => code).join(' ')}`).toBe(expected);
  for (const { index, range } of players) {
    const last = decisionsBefore(hand, hand.actionScript.length).findLast(({ playerIndex }) => playerIndex === index)!;
    const plays = playedChartAt(hand, last.index)?.plays; // null where no chart knows the decision
    // Plays are matched only by whether they are a call, so the size of a raise doesn't matter.
    // Where no chart or no such play is found, the widths above are the only check.
    const played = plays?.find(({ play }) => (play === 'call') === (last.action.type === 'call'));
    if (played) expect(range).toEqual(played.weights);
  }
});

// The name of each case is also the skipReason it expects. One raise doesn't save a pot that began
// with a limp, as the second case shows.
test.each<[string, Partial<ShortHand>]>([
  ['multi_way_pot', { preflop: 'BTN r2.5, SB c, BB c', flop: 'SB x, BB x, BTN x' }],
  ['limped_pot', { preflop: 'CO c, BTN r4, CO c', flop: 'CO x, BTN x' }],
  ['no_chart', { preflop: 'CO r2.5, BTN c, BB r12, BTN c, CO f', flop: 'BB x, BTN x' }],
  ['all_in_preflop', { preflop: 'BTN r100, BB c', flop: undefined, board: 'Ks7d2c5h9s' }],
  ['hero_folded', { hero: 'UTG' }],
  ['no_flop', { preflop: 'BTN r2.5, BB f', board: undefined, flop: undefined }],
])('%s', (skipReason, hand) => {
  // The reason must read as a sentence: it begins with a capital or the figure 3 and ends with a
  // full stop.
  expect(spotOf(hand)).toMatchObject({ skipReason, reason: expect.stringMatching(/^[A-Z3].+\.$/) });
});

test('the smaller stack counts, and a hand outside its chart is there with a tiny weight', () => {
  const spot = spotOf({ cards: '7h2s', stacks: { BB: 60 } });
  if (isRefusal(spot)) throw new Error(spot.reason);
  const { problem, assumptions, suitMap } = flopProblemOf(spot);
  // Two bets of 2.5bb and the folded small blind make 5.5bb. The big blind's 60bb less 2.5bb leave
  // 57.5bb, and a big blind is ten chips.
  expect([problem.potChips, problem.stackChips]).toEqual([55, 575]);
  expect(assumptions.map(({ code }) => code)).toEqual(['HERO_COMBO_INJECTED']);
  // Five of the twelve combos hold a card of the board.
  const added = problem.ranges.ip.filter(([, weight]) => weight === 0.001);
  // Three sevens and three deuces are left, which makes nine pairs, less the two that are suited.
  // Only ranks are compared, since the problem may have renamed the suits, and the lower card
  // comes first.
  expect(added.map(([combo]) => combo[0]! + combo[2]!)).toEqual(Array(7).fill('27'));
  expect(Object.keys(suitMap)).toHaveLength(4);
});

test('the spot has 169 percentages for each player, suited hands above the diagonal', () => {
  const hand = readShortHand({ ...USUAL, preflop: 'MP r2.5, BTN r8, MP c', flop: 'MP x, BTN x' });
  const spot = flopSpotOf(hand);
  if (isRefusal(spot)) throw new Error(spot.reason);
  const { players, potType, stackBb, streets } = studySpotOf(hand, spot);
  // The grid is stored row by row from the ace down, so (3, 0) is index 39. With row and column
  // swapped, the offsuit hands would be read as suited ones.
  const cell = (row: number, column: number) => players.ip.range[13 * row + column];
  // AA, AKs, AKo, and AJo, which the chart 3-bets every fourth time.
  expect([players.ip.seat, cell(0, 0), cell(0, 1), cell(1, 0), cell(3, 0)]).toEqual(['BTN', 100, 100, 100, 25]);
  // The record calls the second seat of six UTG+1, not MP as the short hand does. Its stack is 100
  // although both players have put in 8bb, so it isn't what is left on the flop.
  expect([players.oop.seat, players.oop.range.length, potType, stackBb, streets]).toEqual([
    'UTG+1',
    169,
    '3BP',
    100,
    ['flop'],
  ]);
  expect(playerRangesOf(hand, spot)['UTG+1']).toMatchObject({ versus: 'BTN', label: 'UTG+1 call vs BTN 3-bet' });
});
