/*
 * Checks the format in two ways. Single header lines go straight to `handStart` and `readInfo`,
 * while whole hands go through `parseHands`, so that posts, betting, showdown and summary are
 * tested as they work together. Three tests share LATE_BLINDS, and two of these change its posts
 * with `replace` before parsing. The last test brings a limit hand of its own.
 */
import { describe, expect, test } from 'vitest';
import { parseHands } from '../parser';
import { pokerstars } from './pokerstars';

describe('the first line', () => {
  // Each row names only the fields that it is about, since `toMatchObject` ignores the others.
  // "#34" of a club is not taken for the hand's number, because no colon follows it. Mixed games
  // name the current game in brackets: for HORSE these are the same as those of the stakes, for
  // NLH/PLO they stand before the level. A buy-in is the sum of its parts: 6 + 6 + 1.20 = 13.2.
  test.each([
    [
      "PokerStars Zoom Hand #12:  Hold'em No Limit ($0.01/$0.02) - 2013/01/08 22:28:42 CET [2013/01/08 16:28:42 ET]",
      {
        handid: '12',
        gametype: 'cashgame',
        pokertype: 'holdem',
        limit: 'nolimit',
        currency: '$',
        sb: 0.01,
        hour: '22',
      },
    ],
    [
      "PokerStars Game #12:  Hold'em No Limit ($1/$2) - 2008/08/31 - 04:25:28 (ET)",
      { sb: 1, bb: 2, year: '2008', hour: '04', sec: '28' },
    ],
    [
      "PokerStars Home Game Hand #12: {Club #34}  Hold'em No Limit (10/20) - 2020/05/01 21:00:00 CET",
      { handid: '12', currency: 'play', bb: 20 },
    ],
    [
      "PokerStars Home Game #12: {Club #34}  Hold'em No Limit (10/20) - 2011/05/01 21:00:00 CET",
      { handid: '12', currency: 'play', bb: 20 },
    ],
    [
      "PokerStars Hand #12:  Hold'em No Limit (€0.05/€0.10 EUR) [ADM ID: N4F1] - 2020/05/01 21:00:00 CET",
      { currency: '€', bb: 0.1 },
    ],
    [
      "PokerStars Hand #12:  Hold'em No Limit (â‚¬0.05/â‚¬0.10) - 2020/05/01 21:00:00 CET",
      { currency: '€', sb: 0.05, bb: 0.1 },
    ],
    ["PokerStars Hand #12:  Hold'em No Limit (?5/?10) - 2020/05/01 21:00:00 CET", { currency: '€' }],
    [
      "PokerStars Hand #12: Tournament #34, $6+$6+$1.20 USD Hold'em No Limit - Match Round I, Level XII (300/600) - 2020/05/01 21:00:00 ET",
      { gametype: 'tournament', gameno: '34', buyin: 13.2, currency: '$', level: 'XII', bb: 600, pokertype: 'holdem' },
    ],
    [
      "PokerStars Hand #12: Tournament #34, Freeroll  Hold'em No Limit - Level I (10/20) - 2020/05/01 21:00:00 ET",
      { gametype: 'tournament', buyin: 0 },
    ],
    [
      "PokerStars Hand #12:  HORSE (Hold'em Limit, $1/$2 USD) - 2020/05/01 21:00:00 ET",
      { pokertype: 'holdem', limit: 'fixedlimit', sb: 1 },
    ],
    [
      "PokerStars Hand #12: Tournament #34, $10+$1 USD Mixed NLH/PLO (Hold'em No Limit) - Level II (10/20) - 2020/05/01 21:00:00 ET",
      { pokertype: 'holdem', limit: 'nolimit', buyin: 11 },
    ],
    [
      "PokerStars Hand #12:  6+ Hold'em No Limit (Button Blind $0.10 - Ante $0.05 USD) - 2020/05/01 21:00:00 ET",
      { pokertype: 'shortdeck' },
    ],
    ['PokerStars Hand #12:  Omaha Hi/Lo Pot Limit ($1/$2) - 2020/05/01 21:00:00 ET', { pokertype: 'omahahilo' }],
  ])('%s', (line, info) => {
    expect(line).toMatch(pokerstars.handStart);
    expect(pokerstars.readInfo(`${line}\n`)).toMatchObject(info);
  });
});

/**
 * The names imitate the room's own words: "ann", "ann b" and "ann b: folds" all fit the start of
 * "ann b: folds: posts big blind $2", and only the longest seated name is right. Chat, a
 * disconnect and a player who joins must not become actions. The amounts add up: posts of 9 and 14
 * more before the flop make the pot of 23, which is 22 won and 1 rake.
 */
const LATE_BLINDS = `PokerStars Hand #7:  Hold'em No Limit ($1/$2 USD) - 2024/03/05 18:07:09 CET [2024/03/05 12:07:09 ET]
Table 'Al's (old)' 9-max Seat #1 is the button
Seat 1: ann ($200 in chips)
Seat 2: ann b ($5 in chips)
Seat 3: ann b: folds ($200 in chips)
Seat 5: [x] (away) ($150.50 in chips)
Seat 6: Dealt to me ($90 in chips)
Seat 7: [x] ($80 in chips) out of hand (moved from another table into small blind)
ann b: posts small blind $1
ann b: folds: posts big blind $2
[x] (away): posts small & big blinds $3
ann: posts small blind $1
late one: posts big blind $2
*** HOLE CARDS ***
Dealt to [x] (away) [Ah Kd]
Dealt to me said, "[x]: folds "
Dealt to me: folds
he calls a lot joins the table at seat #8
late one: checks
[x] (away): raises $4 to $6
ann is disconnected
ann: calls $6
ann b: raises $1 to $5 and is all-in
ann b: folds: folds
late one: folds
*** FLOP *** [2c 7d 9s]
[x] (away): bets $10
ann: folds
Uncalled bet ($10) returned to [x] (away)
*** TURN *** [2c 7d 9s] [Ac]
*** RIVER *** [2c 7d 9s Ac] [3h]
*** SHOW DOWN ***
[x] (away): shows [Ah Kd] (a pair of Aces)
ann b: mucks hand
[x] (away) collected $2 from side pot
[x] (away) collected $20 from main pot
*** SUMMARY ***
Total pot $23 Main pot $21. Side pot $2. | Rake $1
Board [2c 7d 9s Ac 3h]
Seat 1: ann (button) folded on the Flop
Seat 2: ann b (small blind) mucked [Qs Qd]
Seat 3: ann b: folds (big blind) folded before Flop
Seat 5: [x] (away) showed [Ah Kd] and won ($22) with a pair of Aces`;

test('odd names, late blinds and a player without a seat line', () => {
  const [hand] = parseHands(LATE_BLINDS).parsedHands;

  expect(hand!.table).toMatchObject({ name: "Al's (old)", maxseats: 9, button: 1 });
  // "late one" acts right after "Dealt to me" in seat 6. Seat 7 is taken, so he gets seat 8, and
  // his stack is the 2 that he paid.
  expect(hand!.seats.map(({ player, seatno, chips }) => [player, seatno, chips])).toEqual([
    ['ann', 1, 200],
    ['ann b', 2, 5],
    ['ann b: folds', 3, 200],
    ['[x] (away)', 5, 150.5],
    ['Dealt to me', 6, 90],
    ['[x]', 7, 80],
    ['late one', 8, 2],
  ]);
  // A big blind of a late player is a bet, a second small blind is dead.
  expect(hand!.posts.map(({ player, type, amount }) => [player, type, amount])).toEqual([
    ['ann b', 'sb', 1],
    ['ann b: folds', 'bb', 2],
    ['[x] (away)', 'dead', 1],
    ['[x] (away)', 'bb', 2],
    ['ann', 'dead', 1],
    ['late one', 'bb', 2],
  ]);
  // The amount of a raise is what the player adds, not what the line calls the raise. "ann b"
  // raises "$1 to $5" with his small blind of 1 already in front, so he adds 4. The dead 1 of
  // "ann" doesn't count towards her call, which stays 6.
  expect(hand!.preflop.map(({ player, type, amount, raiseTo }) => [player, type, amount, raiseTo])).toEqual([
    ['Dealt to me', 'fold', undefined, undefined],
    ['late one', 'check', undefined, undefined],
    ['[x] (away)', 'raise', 4, 6],
    ['ann', 'call', 6, undefined],
    ['ann b', 'raise', 4, 5],
    ['ann b: folds', 'fold', undefined, undefined],
    ['late one', 'fold', undefined, undefined],
  ]);
  // The rake comes from behind the "|" only, so the main and side pots named before it don't
  // count.
  expect(hand).toMatchObject({ hero: '[x] (away)', holecards: { card1: 'Ah', card2: 'Kd' }, info: { rake: 1 } });
  // Players who folded get no entry. The 22 is what the summary line says, and equals the 20 and 2
  // collected from both pots.
  expect(hand!.summary).toEqual([
    { player: 'ann b', type: 'muck', card1: 'Qs', card2: 'Qd' },
    { player: '[x] (away)', type: 'showed', amount: 22, won: true, card1: 'Ah', card2: 'Kd' },
  ]);
});

// No small blind comes before hers here, so the seats decide. With the button on seat 1, "ann" in
// seat 1 counts as 101 and the big blind in seat 3 as 3: she sits behind it and owes nothing.
test('a missed small blind is dead, also when nobody owes the small one', () => {
  // The text to remove must equal the line in LATE_BLINDS, as `replace` changes nothing when it
  // finds no match.
  const [hand] = parseHands(LATE_BLINDS.replace('ann b: posts small blind $1\n', '')).parsedHands;
  expect(hand!.posts.map(({ player, type }) => [player, type])).toContainEqual(['ann', 'dead']);
});

// Seat 2 comes before the big blind in seat 3, so this post stays a small blind although it is
// read second.
test('who owes the small blind may post it last', () => {
  const [small, big] = ['ann b: posts small blind $1\n', 'ann b: folds: posts big blind $2\n'] as const;
  // Both lines must stand next to each other in LATE_BLINDS. The "$1" and "$2" of the new text
  // stay as written, because a plain string pattern has no groups to fill in.
  const [hand] = parseHands(LATE_BLINDS.replace(small + big, big + small)).parsedHands;
  expect(hand!.posts.slice(0, 2).map(({ player, type }) => [player, type])).toEqual([
    ['ann b: folds', 'bb'],
    ['ann b', 'sb'],
  ]);
});

// The header names bets of 3 and 6, but the blinds posted are 1 and 3. The small blind must be
// known as 1 before "ann" posts her 4: it splits into 1 dead and 3 live, whereas a small blind of
// 3 would give 3 dead and 1 live.
test('a limit game is called by its bets, its blinds are smaller', () => {
  const [hand] = parseHands(`PokerStars Hand #7:  Hold'em Limit ($3/$6 USD) - 2024/03/05 18:07:09 ET
Table 'Mira' 6-max Seat #1 is the button
Seat 1: ann ($90 in chips)
Seat 2: ben ($90 in chips)
Seat 3: cleo ($90 in chips)
ben: posts small blind $1
cleo: posts big blind $3
ann: posts small & big blinds $4
*** HOLE CARDS ***
ann: raises $3 to $6
ben: folds [7h 2c]
cleo: folds
Uncalled bet ($3) returned to ann
ann collected $8 from pot
*** SUMMARY ***
Total pot $8 | Rake $0`).parsedHands;

  // An empty object matches any post, but the lengths of the lists must agree. Cards shown while
  // folding count as a show.
  expect(hand).toMatchObject({
    info: { sb: 1, bb: 3 },
    posts: [{}, {}, { type: 'dead', amount: 1 }, { type: 'bb', amount: 3 }],
    showdown: [{ player: 'ben', type: 'show', card1: '7h', card2: '2c' }, { type: 'collect' }],
  });
});
