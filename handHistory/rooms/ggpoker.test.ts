/*
 * Checks the room's format at two depths. Single header lines go straight to readInfo, while two
 * complete hands go through parseHands, which gets nothing but the text. Expectations are partial
 * objects, so a case names the values it is about and leaves the others open.
 */
import { expect, test } from 'vitest';
import { parseHands } from '../parser';
import { ggpoker } from './ggpoker';

// Tournament names carry false leads. readGame gets the last 20 characters of the name, such as
// "GTD Hold'em No Limit", so the PLO further ahead decides nothing. Among several prices the
// buy-in has to win: $52.50 over $1M, [$15] over $150, while a $25M guarantee gives none. The
// bracket (1/2) cannot be the stakes, because no year follows the next dash.
test.each([
  [
    "Poker Hand #RC12: Hold'em No Limit ($0.1/$0.25) - 2026/10/12 14:07:40",
    { handid: 'RC12', gametype: 'cashgame', pokertype: 'holdem', currency: '$', sb: 0.1, bb: 0.25, min: '07' },
  ],
  [
    "Poker Hand #TM12: Tournament #34, L-03: $52.50 PLO & Bounty Festival, $1M GTD Hold'em No Limit - Level12(1,000/2,000(250)) - 2021/04/04 16:06:27",
    { gametype: 'tournament', gameno: '34', buyin: 52.5, pokertype: 'holdem', level: '12', sb: 1000, bb: 2000 },
  ],
  [
    "Poker Hand #TM12: Tournament #34, Sunday $25M GTD Hold'em No Limit - Level 2 (60/120) - 2021/04/04 16:06:27",
    { buyin: undefined, level: '2' },
  ],
  [
    "Poker Hand #TM12: Tournament #34, Daily $100 Freeroll Hold'em No Limit - Level 2 (60/120) - 2021/04/04 16:06:27",
    { buyin: 0 },
  ],
  [
    "Poker Hand #TM12: Tournament #34, Mega to $150 Main Event (1/2) [$15] Hold'em No Limit - Level 2 (60/120) - 2021/04/04 16:06:27",
    { buyin: 15, level: '2', sb: 60 },
  ],
  ['Poker Hand #OM12: PLO-5 ($25/$50) - 2021/04/11 03:57:00', { pokertype: 'omaha', limit: 'potlimit' }],
])('%s', (line, info) => {
  // toMatchObject wants an expected key to exist even when its value is undefined, and readInfo
  // may leave buyin out. The default in front supplies the key, and a buyin that was read
  // overwrites it.
  expect({ buyin: undefined, ...ggpoker.readInfo(`${line}\n`) }).toMatchObject(info);
});

test('a cash-out, a straddle and a board run twice', () => {
  const [hand] = parseHands(`Poker Hand #HD7: Hold'em No Limit ($1/$2) - 2026/10/12 14:07:40
Table 'NLHWhite7' 6-max Seat #1 is the button
Seat 1: 1a2b3c ($2,400 in chips)
Seat 2: Hero ($200 in chips)
Seat 4: 99887766 ($200 in chips)
Cash Drop to Pot : total $10
Hero: posts small blind $1
99887766: posts big blind $2
1a2b3c: straddle $4
*** HOLE CARDS ***
Dealt to 1a2b3c
Dealt to Hero [Ah Kd]
Dealt to 99887766
Hero: raises $196 to $200 and is all-in
99887766: calls $198 and is all-in
1a2b3c: folds
Hero: shows [Ah Kd]
99887766: shows [Qs Qd]
Hero: Chooses to EV Cashout
*** FIRST FLOP *** [2c 7d 9s]
*** FIRST TURN *** [2c 7d 9s] [Ac]
*** FIRST RIVER *** [2c 7d 9s Ac] [3h]
*** SECOND FLOP *** [4c 4d 5s]
*** SECOND TURN *** [4c 4d 5s] [6c]
*** SECOND RIVER *** [4c 4d 5s 6c] [Th]
Hero: Receives Cashout ($190)
*** FIRST SHOWDOWN ***
Hero collected $205.50 from pot
*** SECOND SHOWDOWN ***
99887766 collected $205.50 from pot
*** SUMMARY ***
Total pot $414 | Rake $2 | Jackpot $1 | Bingo $0 | Fortune $0 | Tax $0
Hand was run two times
FIRST Board [2c 7d 9s Ac 3h]
SECOND Board [4c 4d 5s 6c Th]
Seat 1: 1a2b3c (button) folded before Flop
Seat 2: Hero (small blind) showed [Ah Kd] and won ($205.50) with a pair of Aces, and lost with Ace high
Seat 4: 99887766 (big blind) showed [Qs Qd] and lost with a pair of Queens, and won ($205.50) with two pair`).parsedHands;

  expect(hand!.seats[0]!.chips).toBe(2400);
  expect(hand!.posts.at(-1)).toMatchObject({ player: '1a2b3c', type: 'straddle', amount: 4 });
  expect(hand!.board).toEqual({ card1: '2c', card2: '7d', card3: '9s', card4: 'Ac', card5: '3h' });
  // Hero appears twice: the mark keeps the 190 of the cash-out apart from the 205.50 that the
  // table pushed to him.
  expect(hand!.showdown.filter(({ type }) => type === 'collect')).toMatchObject([
    { player: 'Hero', amount: 190, cashout: true },
    { player: 'Hero', amount: 205.5 },
    { player: '99887766', amount: 205.5 },
  ]);
  // Rake and jackpot are added, 2 + 1. The pot agrees: 414 less the two collects of 205.50 leaves
  // 3.
  expect(hand!.info.rake).toBe(3);
});

test('who straddles from the big blind pays only the difference', () => {
  const [hand] = parseHands(`Poker Hand #HD8: Hold'em No Limit ($1/$2) - 2026/10/12 14:07:40
Table 'VIP7' 6-max Seat #1 is the button
Seat 1: 1a2b3c ($400 in chips)
Seat 2: Hero ($400 in chips)
Seat 4: 99887766 ($400 in chips)
Hero: posts small blind $1
99887766: posts big blind $2
99887766: straddle $4
*** HOLE CARDS ***
Dealt to Hero [Ah Kd]
1a2b3c: raises $8 to $12
Hero: calls $11
99887766: folds
*** FLOP *** [2c 7d 9s]
Hero: bets $20
1a2b3c: folds
Uncalled bet ($20) returned to Hero
*** SHOWDOWN ***
Hero collected $27 from pot
*** SUMMARY ***
Total pot $28 | Rake $1 | Jackpot $0 | Bingo $0`).parsedHands;

  // The line says $4, but 2 of it already lie in front as the big blind. Counting 4 more would
  // make the pot 12 + 12 + 6 = 30 instead of 28.
  expect(hand!.posts).toMatchObject([{ amount: 1 }, { amount: 2 }, { type: 'straddle', amount: 2 }]);
});
