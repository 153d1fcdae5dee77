/*
 * Runs one whole CoinPoker hand through `parseHands` to check how the room's own words for posts,
 * all-ins and returned chips become typed entries.
 */
import { expect, test } from 'vitest';
import { parseHands } from '../parser';

test('"ALLIN" is a call or a raise, and an automatic blind is a blind', () => {
  const [hand] = parseHands(`CoinPoker Hand #7: NLH (₮0.02/₮0.05) 2026/07/20 12:01:00 CEST
Table '100003' 6-max Seat #2 is the button
Seat 1: d84fcdca (₮0.72 in chips)
Seat 2: 906069ec (₮4.16 in chips)
Seat 3: Hero (₮0.50 in chips)
SPLASH dropped ₮0.40
Hero: posts small blind ₮0.02
d84fcdca: posts big blind ₮0.05
906069ec: posts auto big blind ₮0.05
*** HOLE CARDS ***
Dealt to d84fcdca
Dealt to Hero [Qd 4h]
906069ec: checks
Hero: ALLIN ₮0.48
d84fcdca: ALLIN ₮0.67
906069ec: folds
d84fcdca: RETURN ₮0.22
*** FLOP *** [7d Js 5s]
*** TURN *** [7d Js 5s] [4d]
*** RIVER *** [7d Js 5s 4d] [Ad]
*** SHOWDOWN ***
d84fcdca: shows [As Ac] (Three Of A Kind)
d84fcdca collected ₮1 from pot
*** SUMMARY ***
Total pot ₮1.05 | Rake ₮0.05
Board [ 7d Js 5s 4d Ad ]
Seat 1: d84fcdca showed [As Ac] and won (₮1) with Three Of A Kind`).parsedHands;

  // The splash is nobody's post, so three posts remain. Hero's 0.02 and 0.48 make 0.50, over the
  // blind of 0.05; the other all-in makes 0.72, over that 0.50, so both are raises. The 0.22
  // between them goes back.
  expect(hand).toMatchObject({
    info: { room: 'coinpoker', currency: '₮', year: '2026' },
    posts: [{ type: 'sb' }, { type: 'bb' }, { player: '906069ec', type: 'bb' }],
    preflop: [
      { type: 'check' },
      { player: 'Hero', type: 'raise', amount: 0.48, raiseTo: 0.5, allin: true },
      { player: 'd84fcdca', type: 'raise', amount: 0.67, raiseTo: 0.72, allin: true },
      { type: 'fold' },
      { type: 'bet-returned', amount: 0.22 },
    ],
  });
});
