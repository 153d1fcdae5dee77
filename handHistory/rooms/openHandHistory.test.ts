/*
 * Checks the reader of .ohh texts through parseHands, from JSON text to parsed hand. hand() builds
 * one complete cash game hand, and the tests replace some of its keys, turn it into text and
 * compare the outcome. toMatchObject looks only at the keys that are named, yet a list must have
 * exactly as many entries as expected, so a surplus action or win fails as well.
 */
import { expect, test } from 'vitest';
import { extractHands, parseHands } from '../parser';

/**
 * Every action has the number 1, since the reader goes by the order of the list and not by this
 * number.
 */
const action = (player_id: number, name: string, amount = 0, cards?: string[]) => ({
  action_number: 1,
  player_id,
  action: name,
  amount,
  ...(cards && { cards }),
});

/**
 * What stands in more replaces a whole key, without merging: a case that adds a street has to
 * repeat the other rounds.
 */
const hand = (game_number: string, more = {}) => ({
  ohh: {
    network_name: 'GGNetwork',
    site_name: 'Natural8',
    game_type: 'Holdem',
    bet_limit: { bet_type: 'NL' },
    table_size: '6',
    game_number,
    start_date_utc: '2020-04-07T14:32:50Z',
    currency: 'EUR',
    small_blind_amount: 1,
    big_blind_amount: 2,
    dealer_seat: 3,
    hero_player_id: 1,
    players: [
      { id: 0, seat: 3, name: 'ann', starting_stack: 10 },
      { id: 1, seat: 5, name: 'ben', starting_stack: 50 },
    ],
    rounds: [
      {
        street: 'Preflop',
        cards: '',
        actions: [
          action(0, 'Post SB', 1),
          action(1, 'Post BB', 2),
          action(1, 'Dealt Cards', 0, ['Th', 'Ts']),
          action(0, 'Call', 1),
          action(1, 'Raise', 8),
          action(0, 'Call', 8),
        ],
      },
      { street: 'Flop', cards: ['2c', '3c', '4c'], actions: [] },
      { street: 'Showdown', actions: [action(0, 'Shows Cards', 0, ['Ah', 'Ad'])] },
    ],
    pots: [{ number: 0, amount: 20, rake: 1, player_wins: [{ player_id: 0, win_amount: 19 }] }],
    ...more,
  },
});

test('a hand with the room that dealt it', () => {
  // The amounts are what a player adds. ben's 8 on top of his blind of 2 make raiseTo 10, and ann
  // is all-in with 1 + 1 + 8 = 10, her whole stack.
  expect(parseHands(JSON.stringify(hand('7'))).parsedHands).toMatchObject([
    {
      info: { handid: '7', room: 'ggpoker', gametype: 'cashgame', currency: '€', rake: 1, hour: '14' },
      table: { button: 3, maxseats: 6 },
      posts: [{ type: 'sb' }, { type: 'bb' }],
      preflop: [
        { player: 'ann', type: 'call', amount: 1 },
        { player: 'ben', type: 'raise', amount: 8, raiseTo: 10 },
        { player: 'ann', type: 'call', amount: 8, allin: true },
      ],
      board: { card3: '4c' },
      hero: 'ben',
      holecards: { card1: 'Th', card2: 'Ts' },
      showdown: [
        { player: 'ann', type: 'show', card1: 'Ah' },
        { player: 'ann', type: 'collect', amount: 19 },
      ],
    },
  ]);
});

test('several hands of a file, one after the other or as a list', () => {
  // The buy-in is the sum of all three parts, 9 + 1 + 10 = 20, and this USD goes before the EUR of
  // the hand.
  const tournament = { tournament_number: 34, currency: 'USD', buyin_amount: 9, fee_amount: 1, bounty_fee_amount: 10 };
  const hands = [hand('7'), hand('8', { site_name: 'Club One', network_name: '', tournament_info: tournament })];

  for (const text of [JSON.stringify(hands, null, 2), hands.map(hand => JSON.stringify(hand)).join('\n\n')]) {
    const { parsedHands } = parseHands(text);
    expect(parsedHands).toMatchObject([
      { info: { handid: '7' } },
      { info: { handid: '8', room: 'clubone', gametype: 'tournament', gameno: '34', buyin: 20, currency: '$' } },
    ]);
    // Each piece must give the same hand when it is read alone, line numbers and raw text
    // included.
    expect(extractHands(text).flatMap(hand => parseHands(hand).parsedHands)).toEqual(parsedHands);
  }
});

const { rounds, pots } = hand('7').ohh;
const dealt = (street: string) => (card: string) => ({ street, cards: [card] });

test.each([
  ['nothing is known of the network', { network_name: null }, { info: { room: 'natural8' } }],
  [
    'a street or a pot is empty',
    {
      rounds: [...rounds, { street: 'Showdown', cards: null, actions: null }],
      pots: [...pots, { rake: null, player_wins: null }],
    },
    { info: { rake: 1 }, board: { card3: '4c' } },
  ],
  [
    'a cash game describes an empty tournament',
    { tournament: false, tournament_info: { tournament_number: '', buyin_amount: 0 } },
    { info: { gametype: 'cashgame', currency: '€' } },
  ],
  [
    'turn and river are dealt twice',
    {
      rounds: [...rounds, ...['5c', '6c'].map(dealt('Turn')), ...['7c', '8c'].map(dealt('River'))],
    },
    { board: { card4: '5c', card5: '7c' } },
  ],
])('%s', (_name, more, read) => {
  expect(parseHands(JSON.stringify(hand('7', more))).parsedHands).toMatchObject([read]);
});
