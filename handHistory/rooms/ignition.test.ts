import { expect, test } from 'vitest';
import { parseHands } from '../parser';
import { ignition } from './ignition';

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
  expect(ignition.readInfo(`${line}\nSeat 1: Small Blind ($9 in chips)`)).toMatchObject(info);
});

test('players are told apart by their place, and only cards that the table saw are shown', () => {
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
