/*
 * Checks how a spot is played out, through the three forms in which it is read: the steps of
 * `playSpot`, the rows of the hand's story, and the script of the replay hand. Most cases change a
 * few fields of one shared flop spot, BTN against BB with 100 big blinds. Amounts in the histories
 * are chips, ten to a big blind unless the spot says otherwise, while expected values are in big
 * blinds.
 */
import { expect, test } from 'vitest';
import type { ScriptAction } from '../handHistory/handRecord';
import type { DrillSpot } from './drillSpot';
import { drillSpotToReplayHand } from './spotHand';
import { playSpot } from './spotPlay';
import { buildSpotActionRows } from './spotRows';

/**
 * No `actionHistory` here: a case that needs actions after the flop brings its own. The preflop
 * raise and call come from `potType`.
 */
const FLOP: DrillSpot = {
  _id: 's',
  street: 'FLOP',
  heroPosition: 'BTN',
  villainPosition: 'BB',
  potType: 'SRP',
  gameType: 'cash',
  effectiveStackBB: 100,
};

/** "BTN Raise 2.5bb" */
const rowsOf = (spot: DrillSpot) =>
  buildSpotActionRows(spot)
    .filter(({ isBlind, isFold }) => !isBlind && !isFold)
    .map(({ position, action, amount }) => [position, action, amount].filter(Boolean).join(' '))
    .join(', ');

// Each row has a name, the fields that differ from `FLOP`, the expected story without blinds and
// folds, and the seat to act. Null as the seat means that nobody has a decision left, as after the
// called all-in.
test.each<[string, Partial<DrillSpot>, string, string | null]>([
  ['a single-raised pot', { actionHistory: ['check'] }, 'BTN Raise 2.5bb, BB Call, BB Check', 'BTN'],
  [
    'a street ends with a call, and with two checks',
    { street: 'RIVER', actionHistory: ['check', 'bet 18', 'call', 'check', 'check', 'bet 50'] },
    'BTN Raise 2.5bb, BB Call, BB Check, BTN Bet 1.8bb, BB Call, BB Check, BTN Check, BB Bet 5bb',
    'BTN',
  ],
  [
    'the third check in a row opens the turn',
    { street: 'TURN', actionHistory: ['check', 'check', 'check', 'bet 50'] },
    'BTN Raise 2.5bb, BB Call, BB Check, BTN Check, BB Check, BTN Bet 5bb',
    'BB',
  ],
  [
    'a 4-bet pot',
    { potType: '4BP', actionHistory: [] },
    'BTN Raise 2.5bb, BB 3-Bet 10bb, BTN 4-Bet 27bb, BB Call',
    'BB',
  ],
  [
    'a 3-bet before the flop',
    { street: 'PREFLOP', heroPosition: 'UTG', villainPosition: 'BB', actionHistory: ['raise 20', 'raise 120'] },
    'UTG Raise 2bb, BB Raise 12bb',
    'UTG',
  ],
  [
    'nobody has come in yet',
    { street: 'PREFLOP', heroPosition: 'CO', villainPosition: null, actionHistory: [] },
    '',
    'CO',
  ],
  [
    'a called all-in',
    { street: 'TURN', actionHistory: ['all-in 975', 'call'] },
    'BTN Raise 2.5bb, BB Call, BB All-In 97.5bb, BTN Call',
    null,
  ],
])('%s', (_name, parts, rows, toAct) => {
  // The parts replace whole fields, so a null villain overrides the BB of `FLOP`, where leaving
  // him out would keep it.
  const spot = { ...FLOP, ...parts };
  const { seats, toAct: place } = playSpot(spot);
  expect([rowsOf(spot), place === null ? null : seats[place]]).toEqual([rows, toAct]);
});

/**
 * Street markers have no action and are left out. Posts and folds stay, so indexes from the front
 * count them too.
 */
const actionsOf = (spot: DrillSpot) =>
  drillSpotToReplayHand(spot).actionScript!.filter((entry): entry is ScriptAction => !entry.isNewStreet);

test('the table takes only what is new from a stack', () => {
  const spot: DrillSpot = { ...FLOP, actionHistory: ['bet 30', 'raise 90', 'raise 240', 'call'] };
  // The pot is 5.5 after the preflop call. BB bets 3, BTN raises to 9 and BB to 24, which leaves
  // him 97.5 - 24 = 73.5 and makes the pot 5.5 + 9 + 24 = 38.5. His first 3 are part of the 24 and
  // must not be counted twice. BTN then adds 24 - 9 = 15.
  expect(actionsOf(spot).at(-2)!.action).toMatchObject({ chipsInFront: 24, chipsAfter: 73.5, potAfter: 38.5 });
  expect(actionsOf(spot).at(-1)!.action).toMatchObject({ type: 'call', amount: 15, potAfter: 53.5 });
});

test('a spot as a hand: seats, blinds, and what lies where', () => {
  const hand = drillSpotToReplayHand({
    ...FLOP,
    heroCards: 'AhKd',
    board: ['Kh', '7d', '2c'],
    actionHistory: ['check'],
  });
  expect(hand.players!.map(({ pos }) => pos).join(' ')).toBe('SB BB UTG HJ CO BTN');
  expect(hand.playerChips!.find(({ hero }) => hero)).toMatchObject({ pos: 'BTN', name: 'Hero', chips: 100 });
  const pots = actionsOf({ ...FLOP, actionHistory: ['check'] }).map(
    ({ action }) => `${action.type} ${action.potAfter}`,
  );
  // BB's call brings the pot from 4 to 5.5 only, as his blind of 1 is already in it.
  expect(pots.join(', ')).toBe(
    'post 0.5, post 1.5, fold 1.5, fold 1.5, fold 1.5, raise 4, fold 4, call 5.5, check 5.5',
  );
  // In tournaments an ante lies there, too.
  const preflop = actionsOf({ ...FLOP, street: 'PREFLOP', gameType: 'mtt', effectiveStackBB: 10, actionHistory: [] });
  // The ante is one big blind for the whole table, and it is in the pot from the first post on: 1
  // + 0.5, then 1 + 1.5.
  expect(preflop.slice(0, 2).map(({ action }) => action.potAfter)).toEqual([1.5, 2.5]);
});

test('who raises again adds what is missing to his first raise', () => {
  const facing4bet = { heroPosition: 'SB', villainPosition: 'UTG', actionHistory: ['raise 2', 'raise 10', 'raise 19'] };
  // With one chip to a big blind the history reads directly in big blinds.
  const raises = actionsOf({ ...FLOP, ...facing4bet, street: 'PREFLOP', bbSizeChips: 1 }).filter(
    ({ action }) => action.type === 'raise',
  );
  // UTG opens to 2. SB raises to 10 with his blind of 0.5 in front and adds 9.5. UTG goes to 19
  // and adds 17 to his 2.
  expect(raises.map(({ action }) => [action.amount, action.chipsInFront])).toEqual([
    [2, 2],
    [9.5, 10],
    [17, 19],
  ]);
});

test('a table with an early seat has eight players, and keeps the way in which it is written', () => {
  // "UTG1" must not turn into "UTG+1", or the hero's place would not be found among the seats.
  expect(playSpot({ ...FLOP, heroPosition: 'UTG1' }).seats.join(' ')).toBe('SB BB UTG UTG1 LJ HJ CO BTN');
});
