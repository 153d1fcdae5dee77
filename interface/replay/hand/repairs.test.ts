/*
 * Checks the repairs of stored hands on small made-up records whose numbers can be added up by
 * hand. Shifted seats and the order of streets are tested through `normalizeReplayHand`, pots and
 * preflop chips through their own functions. Besides the repaired values, the tests look at
 * identity: a hand or entry without a fault must come back as the very same object, because
 * readers compare by it.
 */
import { expect, test } from 'vitest';
import type { ActionScriptEntry, HandAction, HandRecord, PositionLabel } from '../../../handHistory/handRecord';
import { fixPreflopChipsInFront, scriptWithSizes } from './chipsInFront';
import { normalizeReplayHand } from './normalizeReplayHand';
import type { ReplayHand } from './replayHand';
import { repairStreetPots } from './streetPots';

type Street = 'preflop' | 'flop' | 'turn' | 'river' | 'showdown';
type Turn = [playerIndex: number, type: string, action?: Partial<HandAction>];

const marker = (street: Street): ActionScriptEntry => ({ isNewStreet: true, street });
const play = (street: Street, ...turns: Turn[]): ActionScriptEntry[] => [
  marker(street),
  ...turns.map(([playerIndex, type, action]) => ({ street, playerIndex, action: { type, ...action } as HandAction })),
];
const post = (playerIndex: number, name: string, type: string, amount: number) =>
  ({ playerIndex, name, type, amount }) as HandRecord['posts'][number];
/**
 * Whoever is named 'hero' gets the hero flag, which decides whose label `heroPos` and the preflop
 * summary follow.
 */
const player = (name: string, pos: PositionLabel, chips = 100) =>
  ({ name, pos, chips, hero: name === 'hero' }) as HandRecord['playerChips'][number];
/**
 * The room must be something other than 'text-input', or the order of the streets would be left as
 * told.
 */
const header = { sb: 1, bb: 2, room: 'pokerstars' } as HandRecord['header'];
/**
 * Street markers are skipped, so the texts show seat and action in the order of the script.
 */
const turnsOf = ({ actionScript }: ReplayHand, street: string) =>
  actionScript!.flatMap(entry =>
    entry.isNewStreet || entry.street !== street ? [] : `${entry.playerIndex} ${entry.action.type}`,
  );

test('actions that name the seat before their own are moved, unless any stack speaks against it', () => {
  // The chips give the fault away: seat 0 acts with 60, which is bert's stack in seat 1, and seat
  // 1 folds with 70, which is the hero's in seat 2. Each action therefore belongs one seat further
  // on.
  const shifted: ReplayHand = {
    header,
    posts: [post(0, 'anna', 'bb', 2)],
    playerChips: [player('anna', 'BB', 50), player('bert', 'CO', 60), player('hero', 'BU', 70)],
    actionScript: play('preflop', [0, 'call', { chips: 60 }], [1, 'fold', { chips: 70 }]),
  };
  expect(turnsOf(normalizeReplayHand(shifted), 'preflop')).toEqual(['1 call', '2 fold']);

  // In turn: anna posted the big blind but is labelled SB; the fold already names the seat that
  // owns 70; only a single action is left to go by; 71 is nobody's stack; and the last numbers fit
  // the seats as they stand, since 48 is anna's 50 less her blind of 2 and 60 is bert's own stack.
  const refused: Partial<ReplayHand>[] = [
    { playerChips: [player('anna', 'SB', 50), ...shifted.playerChips!.slice(1)] },
    { actionScript: play('preflop', [0, 'call', { chips: 60 }], [2, 'fold', { chips: 70 }]) },
    { actionScript: play('preflop', [1, 'fold', { chips: 70 }]) },
    { actionScript: play('preflop', [0, 'call', { chips: 60 }], [1, 'fold', { chips: 71 }]) },
    { actionScript: play('preflop', [0, 'call', { chips: 48 }], [1, 'fold', { chips: 60 }]) },
  ];
  for (const change of refused) {
    const hand = { ...shifted, ...change };
    expect(normalizeReplayHand(hand)).toBe(hand);
  }
});

/** bert is the small blind, but the record has him act behind the big blind. */
const outOfOrder: ReplayHand = {
  header,
  posts: [post(1, 'bert', 'sb', 1), post(2, 'hero', 'bb', 2)],
  playerChips: [player('anna', 'SB'), player('bert', 'BB'), player('hero', 'BU')],
  players: ['anna', 'bert', 'hero'].map((name, i) => ({ ...player(name, 'SB'), preflopOrder: i, postflopOrder: i })),
  info: { heroPos: 'BU' } as HandRecord['info'],
  preflopSummary: { pos: 'BU', heroPreflopSummary: 'X' },
  spoilers: [{ pos: 'SB', cards: { card1: 'Ah', card2: 'Kd' } }],
  actionScript: [
    ...play('preflop', [0, 'call'], [1, 'call'], [2, 'check']),
    ...play('flop', [2, 'check'], [0, 'check'], [1, 'check']),
    ...play('turn', [0, 'bet'], [1, 'call'], [2, 'fold']),
  ],
};

test('streets are put in the order of play, and the positions follow', () => {
  // The copy is taken before the repair, so the comparison below shows that the stored record
  // wasn't changed in place.
  const stored = structuredClone(outOfOrder);
  const hand = normalizeReplayHand(outOfOrder);
  expect(outOfOrder).toEqual(stored);
  expect(normalizeReplayHand(outOfOrder)).toBe(hand);

  expect(turnsOf(hand, 'flop')).toEqual(['1 check', '2 check', '0 check']);
  // Within a round only the rank counts, not the kind of action, so bert's call comes to stand
  // before anna's bet.
  expect(turnsOf(hand, 'turn')).toEqual(['1 call', '2 fold', '0 bet']);
  // The ranks are bert 0, hero 1, anna 2, which makes them SB, BB and BU. The hero's own labels go
  // from BU to BB with him, and the spoiler under SB follows anna, who held that label, to BU.
  expect(hand.playerChips!.map(({ pos }) => pos)).toEqual(['BU', 'SB', 'BB']);
  expect(hand.players!.map(({ postflopOrder }) => postflopOrder)).toEqual([2, 0, 1]);
  expect([hand.info!.heroPos, hand.preflopSummary!.pos, hand.spoilers![0]!.pos]).toEqual(['BB', 'BB', 'BU']);
});

// The room is compared in lower case, so 'Text-Input' counts as well. Without its checks, the last
// record has the hero act for the first time on the turn.
test.each<[string, Partial<ReplayHand>]>([
  ['told in words', { header: { ...header, room: 'Text-Input' } }],
  ['played in the trainer', { source: 'drill-play' }],
  ['with two small blinds', { posts: [...outOfOrder.posts!, post(0, 'anna', 'sb', 1)] }],
  [
    'where somebody acts who was not seen before the flop',
    { actionScript: outOfOrder.actionScript!.filter(entry => entry.isNewStreet || entry.action.type !== 'check') },
  ],
])('a hand %s keeps its order', (_name, change) => {
  const hand = { ...outOfOrder, ...change };
  expect(normalizeReplayHand(hand)).toBe(hand);
});

test('antes tell the place of who was all-in without acting', () => {
  const names = ['anna', 'bert', 'hero', 'dora'];
  const hand = normalizeReplayHand({
    header,
    posts: [...names.map((name, i) => post(i, name, 'ante', 1)), post(0, 'anna', 'sb', 1), post(1, 'bert', 'bb', 2)],
    playerChips: names.map(name => player(name, 'SB')),
    actionScript: [
      ...play('preflop', [2, 'call'], [3, 'call'], [0, 'call']), // bert has nothing left
      ...play('flop', [2, 'check'], [3, 'check'], [0, 'check']),
    ],
  });
  // bert has no action on the flop, so his place between anna and the hero shows only in the
  // labels. All four were stored as SB, so the new labels come from the order alone.
  expect(turnsOf(hand, 'flop')).toEqual(['0 check', '2 check', '3 check']);
  expect(hand.playerChips!.map(({ pos }) => pos)).toEqual(['SB', 'BB', 'CO', 'BU']);
});

test('pots that count the chips of a raiser twice are made right, and all others left alone', () => {
  const doubled: ReplayHand = {
    header: { ...header, pots: { preflop: 3, flop: 21, turn: 29, river: 29, showdown: 29 } },
    posts: [post(0, 'anna', 'sb', 1), post(1, 'bert', 'bb', 2)],
    playerChips: [player('anna', 'SB'), player('bert', 'BB')],
    actionScript: [
      // anna goes from 1 to 6, bert from 2 to 10: 1 and then 2 chips are counted again.
      ...play(
        'preflop',
        [0, 'raise', { amount: 5, pot: 3, potAfter: 8 }],
        [1, 'raise', { amount: 8, pot: 9, potAfter: 17 }],
        [0, 'call', { amount: 4, pot: 19, potAfter: 23 }],
      ),
      ...play('flop', [1, 'bet', { amount: 4, pot: 23, potAfter: 27 }], [0, 'fold', { pot: 27, potAfter: 27 }]),
    ],
  };
  const potsOf = ({ actionScript }: ReplayHand) =>
    actionScript!.flatMap(entry => (entry.isNewStreet ? [] : [[entry.action.pot, entry.action.potAfter]]));
  const hand = repairStreetPots(doubled);
  // bert's raise now starts from 8 instead of 9, and anna's call from 16 instead of 19. From there
  // on each pot is 3 lower: the flop starts from 20 instead of 23.
  expect(potsOf(hand).flat()).toEqual([3, 8, 8, 16, 16, 20, 20, 24, 24, 24]);
  // The chips counted again, 1 and 2, make 3, which the later totals lose: 21 becomes 18, and 29
  // becomes 26. The preflop total stands before the first raise and keeps its 3.
  expect(hand.header!.pots).toEqual({ preflop: 3, flop: 18, turn: 26, river: 26, showdown: 26 });
  expect(repairStreetPots(hand)).toBe(hand);

  const unexplained = structuredClone(doubled);
  const bet = unexplained.actionScript!.at(-2)!;
  // The call left 23, so a pot of 24 holds one chip that no raise explains, and then the whole
  // hand stays as it is.
  if (!bet.isNewStreet) bet.action.pot = 24;
  expect(repairStreetPots(unexplained)).toBe(unexplained);
});

test('a second turn before the flop remembers the chips of the first', () => {
  const playerChips = [player('anna', 'SB'), player('bert', 'BB')];
  const actionScript = play(
    'preflop',
    [0, 'raise', { amount: 5, chipsInFront: 6 }],
    [1, 'raise', { amount: 18, chipsInFront: 20 }],
    [0, 'raise', { amount: 40, chipsInFront: 41 }], // 46 in truth
    [1, 'call', { amount: 26, chipsInFront: 46 }],
  );
  // Index 0 is the street marker, so index 3 is anna's second raise. She had 6 in front and adds
  // 40, which makes 46, but the record says 41: her blind of 1 plus 40. That match with the blind
  // marks the earlier raise as forgotten. bert's 20 plus 26 gives the stored 46, so his entry is
  // kept.
  const fixed = fixPreflopChipsInFront(actionScript, playerChips, header);
  expect(fixed[3]).toMatchObject({ action: { chipsInFront: 46 } });
  expect(fixed.map((entry, i) => entry === actionScript[i])).toEqual([true, true, true, false, true]);
  // A raise counts with its total, the larger of amount and chips in front, and the call with the
  // 26 it adds.
  expect(scriptWithSizes({ actionScript, playerChips, header }).sizes).toEqual([0, 6, 20, 46, 26]);
});
