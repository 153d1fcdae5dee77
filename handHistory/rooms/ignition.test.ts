/*
 * Checks how hands whose players are named by their place are turned into the common hand model.
 * Single headers go to readInfo, complete hands through parseHands, and a walk through
 * processHands. In the complete hands one line often explains another: antes tell what a short
 * all-in was, posts give the stakes that a cash header lacks, and the deal gives the cards for the
 * showdown.
 */
import { expect, test } from 'vitest';
import { parseHands } from '../parser';
import { processHands } from '../processHands';
import { ignition } from './ignition';

// The last row has "Turbo" where the limit would stand, so nolimit follows from the game being
// holdem. In the second row the game is glued to "ZonePoker" and must still be recognised.
test.each([
  [
    'Ignition Hand #12 TBL#3 HOLDEM No Limit - 2025-07-15 14:30:41',
    { handid: '12', room: 'ignition', gametype: 'cashgame', pokertype: 'holdem', currency: '$' },
  ],
  [
    'Bovada Hand #12  Zone Poker ID#3 OMAHAZonePoker Pot Limit - 2021-04-11 01:52:08',
    { room: 'bovada', pokertype: 'omaha', limit: 'potlimit', min: '52' },
  ],
  [
    'Ignition Hand #12: HOLDEM Tournament #34 TBL#8, Turbo- Level 10 (1,500/3,000) - 2021-10-13 22:15:04',
    { gametype: 'tournament', gameno: '34', limit: 'nolimit', level: '10', sb: 1500, bb: 3000 },
  ],
])('%s', (line, info) => {
  // A cash header has no stakes, so the dollar sign comes from the first stack, "($9 in chips)".
  // The tournament row has its blinds in the title and never looks at that stack.
  expect(ignition.readInfo(`${line}\nSeat 1: Small Blind ($9 in chips)`)).toMatchObject(info);
});

test('players are told apart by their place, and only cards that the table saw are shown', () => {
  // Seat numbers above 10 make parseHand renumber all seats by their order in the list. "Sit out"
  // and "Ranking" fit no known sentence and become empty lines, which keeps the line numbers of
  // the others intact.
  const [hand] =
    parseHands(`Bovada Hand #3: HOLDEM Tournament #1 TBL#18, No Limit- Level 4 (40/80) - 2015-11-25 20:07:05
Seat 103: UTG+1 [ME] (2,000 in chips)
Seat 58: Dealer (300 in chips)
Seat 61: Small Blind (5,000 in chips)
Seat 14: Big Blind (1,000 in chips)
Seat 7: UTG (900 in chips)
Dealer : Set dealer [2]
UTG+1 [ME] : Ante chip 10
Small Blind : Ante/Small blind 40
Big Blind : Big blind/Bring in 80
*** HOLE CARDS ***
UTG+1 [ME] : Card dealt to a spot [5h 5s]
Dealer : Card dealt to a spot [Ah Ac]
Small Blind : Card dealt to a spot [Js 7s]
Big Blind : Card dealt to a spot [Qd 8h]
UTG : Card dealt to a spot [Qc 9s]
UTG : Sit out
UTG : Folds(timeout)
UTG+1 [ME] : Raises 160
Dealer : All-in 300
Small Blind : Folds
Big Blind : All-in(raise) 920 to 1000
UTG+1 [ME] : Call 840
*** FLOP *** [6h As Jc]
*** TURN *** [6h As Jc] [7d]
*** RIVER *** [6h As Jc 7d] [5c]
Big Blind : Mucks [Qd 8h] (High Card)
UTG+1 [ME] : Showdown [5h 5s 5c As Jc] (Three of a kind)
Dealer : Showdown [Ah Ac As Jc 7d] (Three of a kind)
Dealer : Hand Result 950
UTG+1 [ME] : Hand Result-Side Pot 1400
UTG+1 [ME] : Ranking 3
*** SUMMARY ***
Total Pot(2350)
Seat 7:Dealer 950  with Three of a kind [Ah Ac-As Ah Ac Jc 7d]`).parsedHands;

  // A single amount after "Raises" is what lies in front afterwards, so 160 is both amount and
  // raiseTo. "All-in(raise) 920 to 1000" names both: 80 of the blind plus 920. Hero then calls
  // 1000 - 160 = 840. The metadata keeps the room's own words, and lineno counts from zero. The
  // collects make up the pot, 950 + 1400 = 2350.
  expect(hand).toMatchObject({
    info: { room: 'bovada' },
    table: { button: 2, maxseats: 6 },
    // The numbers are drawn at random; the order of the lines is that of the table.
    seats: [{ player: 'Hero', seatno: 1, chips: 2000 }, { seatno: 2 }, { seatno: 3 }, { seatno: 4 }, { seatno: 5 }],
    posts: [
      { player: 'Hero', type: 'ante' },
      { type: 'sb', amount: 40 },
      { type: 'bb', amount: 80 },
    ],
    preflop: [
      { player: 'UTG', type: 'fold' },
      { player: 'Hero', type: 'raise', amount: 160, raiseTo: 160 },
      { player: 'Dealer', type: 'raise', raiseTo: 300, allin: true },
      { player: 'Small Blind', type: 'fold' },
      { player: 'Big Blind', type: 'raise', amount: 920, raiseTo: 1000, allin: true },
      { player: 'Hero', type: 'call', amount: 840, metadata: { lineno: 22, raw: 'UTG+1 [ME] : Call 840' } },
    ],
    hero: 'Hero',
    holecards: { card1: '5h', card2: '5s' },
    showdown: [
      { player: 'Big Blind', type: 'muck', card1: 'Qd' },
      { player: 'Hero', type: 'show', card1: '5h' },
      { player: 'Dealer', type: 'show', card1: 'Ah' },
      { player: 'Dealer', type: 'collect', amount: 950 },
      { player: 'Hero', type: 'collect', amount: 1400 },
    ],
  });
});

test('who is all-in before the cards has posted what he had, and remarks in brackets change no action', () => {
  const [hand] =
    parseHands(`Ignition Hand #3: HOLDEM Tournament #1 TBL#18, Normal- Level 4 (400/800) - 2015-11-25 20:07:05
Seat 1: UTG [ME] (2,000 in chips)
Seat 2: Dealer (300 in chips)
Seat 3: Small Blind (100 in chips)
Seat 4: Big Blind (60 in chips)
Seat 5: UTG+1 (4,000 in chips)
Dealer : Set dealer [2]
UTG [ME] : Ante chip 80
Dealer : Ante chip 80
Small Blind : Ante chip 80
Big Blind : All-in 60
UTG+1 : Ante chip 80
Small Blind : All-in 20
*** HOLE CARDS ***
UTG [ME] : Card dealt to a spot [5h 5s]
UTG [ME] : All-in(raise-timeout) 1920
UTG+1 : Fold(Blind Disconnected)
Dealer : All-in(timeout) 220
UTG [ME] : Return uncalled portion of bet 1700
UTG [ME] : Hand Result 300
UTG [ME] : Hand Result-Side Pot 540
*** SUMMARY ***
Total Pot(840)`).parsedHands;
  // Big Blind has paid no ante when he goes all-in, so his 60 is a short ante. Small Blind has
  // paid his 80, so his last 20 must be the blind. After the cards the same word depends on the
  // bet: Hero's 1920 is a raise, while the dealer's 220 stays below it and is a call. That leaves
  // 1920 - 220 = 1700 to return.
  expect(hand).toMatchObject({
    posts: [
      { type: 'ante' },
      { type: 'ante' },
      { type: 'ante' },
      { player: 'Big Blind', type: 'ante', amount: 60, allin: true },
      { type: 'ante' },
      { player: 'Small Blind', type: 'sb', amount: 20, allin: true, metadata: { raw: 'Small Blind : All-in 20' } },
    ],
    preflop: [
      { player: 'Hero', type: 'raise', raiseTo: 1920, allin: true },
      { player: 'UTG+1', type: 'fold' },
      { player: 'Dealer', type: 'call', amount: 220, allin: true },
      { type: 'bet-returned', amount: 1700 },
    ],
  });
});

test('a walk without a small blind is a hand, although nobody wins anything', () => {
  // Two spaces stand before [ME] on the action lines and one on the seat line; both have to lead
  // to Hero, or his seat and his deeds would belong to two players.
  const [record] = processHands(`Bovada Hand #4  Zone Poker ID#1708 HOLDEMZonePoker No Limit - 2021-04-11 01:51:42
Seat 1: UTG ($28.45 in chips)
Seat 3: Dealer ($30.21 in chips)
Seat 5: Big Blind [ME] ($25 in chips)
Dealer : Set dealer [3]
Big Blind  [ME] : Big blind $0.25
*** HOLE CARDS ***
Big Blind  [ME] : Card dealt to a spot [4c Kh]
UTG : Folds
Dealer : Folds
Big Blind  [ME] : Return uncalled portion of bet $0.25
*** SUMMARY ***
Total Pot($0)`);
  // The blind of $0.25 comes back in full and no result line follows, so Hero neither wins nor
  // loses.
  expect(record!.info).toMatchObject({ potType: 'walk', heroPos: 'BB', heroWinning: 0 });
});

// The header leaves both blinds at 0, so parseHand reads them from the posts. With a big blind of
// $0.15 the posted amount would mislead; a small blind of 0.1 settles it, since readStakes pairs
// it with 0.25.
test.each([
  ['nobody owes the small blind', 'Big Blind : Big blind $0.25'],
  ['the big blind is all-in for less', 'Small Blind : Small Blind $0.10\nBig Blind : All-in $0.15'],
  ['only a newcomer pays in full', 'Big Blind : All-in $0.15\nUTG : Posts dead chip $0.10\nUTG : Posts chip $0.25'],
])('a table is one of $0.10/$0.25 when %s', (_case, posts) => {
  // The posts of the case stand before the all-in of UTG+1, so his $0.05 is the last post in all
  // three hands.
  const [hand] = parseHands(`Ignition Hand #5 TBL#9 HOLDEM No Limit - 2021-04-11 01:51:42
Seat 1: Dealer ($25 in chips)
Seat 2: Small Blind ($25 in chips)
Seat 3: Big Blind ($0.15 in chips)
Seat 4: UTG ($25 in chips)
Seat 5: UTG+1 ($0.05 in chips)
${posts}
UTG+1 : All-in $0.05
*** HOLE CARDS ***
Dealer : Calls $0.25
Big Blind : Hand result $0.45
*** SUMMARY ***`).parsedHands;
  expect(hand!.info).toMatchObject({ sb: 0.1, bb: 0.25 });
  // A late player's last chips are a short blind, not a dead one.
  expect(hand!.posts.at(-1)).toMatchObject({ player: 'UTG+1', type: 'bb', amount: 0.05, allin: true });
});
