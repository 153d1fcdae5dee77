/*
 * Follows a tournament hand from its text through `processHands` and `extractIndexedFields` into a
 * table row. A second record, built by hand with most parts absent, goes straight to the
 * extraction to pin down the defaults. Both get the same fixed time, so no result depends on the
 * day of the run.
 */
import { expect, test } from 'vitest';
import type { HandRecord } from './handRecord';
import { extractIndexedFields } from './indexedFields';
import { processHands } from './processHands';

const NOW_MS = Date.UTC(2026, 0, 2, 3, 4, 5);

const TOURNAMENT_HAND = `PokerStars Hand #77: Tournament #812, $5+$5+$1 USD Hold'em No Limit - Level V (50/100) - 2024/03/05 18:07:09 ET
Table '812 3' 3-max Seat #1 is the button
Seat 1: ann (1500 in chips, $5 bounty)
Seat 2: Hero (400 in chips, $7.50 bounty)
Seat 3: bob (1000 in chips, $5 bounty)
Hero: posts small blind 50
bob: posts big blind 100
*** HOLE CARDS ***
Dealt to Hero [Kd Ah]
ann: folds
Hero: raises 300 to 400 and is all-in
bob: calls 300
*** FLOP *** [2c 2d 9h]
*** TURN *** [2c 2d 9h] [3s]
*** RIVER *** [2c 2d 9h 3s] [4s]
*** SHOW DOWN ***
Hero: shows [Kd Ah] (a pair of Deuces)
bob: shows [9c 8c] (two pair, Nines and Deuces)
bob collected 800 from pot
bob wins $3.75 for eliminating Hero and their own bounty increases by $3.75 to $8.75
Hero finished the tournament in 3rd place and received $21.40.
*** SUMMARY ***
Total pot 800 | Rake 0`;

test('a tournament hand in columns', () => {
  const [record] = processHands(TOURNAMENT_HAND);
  expect(record!.playerChips.map(({ bounty }) => bounty)).toEqual(['$7.50', '$5', '$5']);
  // The flop has a pair and three suits, yet its columns stay 0 and null here, where the betting
  // ended before it. With a big blind of 100, the loss of 400 is -4 and the pot of 800 is 8.
  expect(extractIndexedFields(record!, NOW_MS)).toEqual({
    hand_id: '77',
    room: 'pokerstars',
    timestamp: new Date(2024, 2, 5, 18, 7, 9).toISOString(),
    hero_position: 'SB',
    hero_cards: 'AhKd',
    hero_winning_bb: -4,
    total_pot_bb: 8,
    is_vpip: 1,
    is_pfr: 1,
    pot_type: 'aipf',
    effective_stack: 4,
    is_showdown: 1,
    is_rainbow: 0,
    is_two_tone: 0,
    is_monotone: 0,
    is_broadway: 0,
    is_paired: 0,
    is_three_of_a_kind: 0,
    highest_card: null,
    tournament_id: '812',
    cashout_hero: null,
    hero_tourney_won: 21.4,
    hero_finished: 1,
  });
});

test('what a record lacks is null, 0 or now', () => {
  // An effective stack of 0 must become null, and a cash-out without `playerChips` has no hero's
  // name to give.
  const info = { heroPos: '', potType: 'walk', effStack: 0, heroCashedOut: true } as HandRecord['info'];
  // The number alone makes no tournament: with this game type it must not reach `tournament_id`.
  const header = { gametype: 'cashgame', gameno: '812', timestamp: null } as HandRecord['header'];
  expect(extractIndexedFields({ info, header }, NOW_MS)).toMatchObject({
    hand_id: '',
    room: 'unknown',
    timestamp: '2026-01-02T03:04:05.000Z',
    hero_position: null,
    hero_cards: null,
    hero_winning_bb: 0,
    is_vpip: 0,
    effective_stack: null,
    tournament_id: null,
    cashout_hero: null,
    hero_finished: null,
  });
});
