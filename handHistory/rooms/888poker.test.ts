/*
 * Tests the 888poker reader at two levels: the header alone through `readInfo`, and whole hands
 * through `parseHands`. The whole hands come from one template that varies only in what ann
 * collects, so the same betting serves for the returned bet and for the text that breaks off.
 */
import { expect, test, vi } from 'vitest';
import { parseHands } from '../parser';
import { poker888 } from './888poker';

test.each([
  [
    '***** 888poker.ca-on Hand History for Game 12 *****\n$0.12/$0.25 Blinds No Limit Holdem - *** 05 06 2022 23:06:24\nTable Saguenay 6 Max (Real Money)',
    {
      handid: '12',
      gametype: 'cashgame',
      pokertype: 'holdem',
      currency: '$',
      sb: 0.12,
      day: '05',
      month: '06',
      sec: '24',
    },
  ],
  [
    '#Game No : 12\n***** 888poker Snap Hand History for Game 12 *****\n0,01 €/0,02 € Blinds Pot Limit Omaha - *** 05 06 2022 23:06:24\nTable Lugo 6 Max (Real Money)',
    { pokertype: 'omaha', currency: '€', sb: 0.01, bb: 0.02 },
  ],
  [
    '#Game No : 12\n***** 888poker Hand History for Game 12 *****\n25 000/50 000 Blinds No Limit Holdem - ***\nTournament #34 $5 + $1 - Table #1 8 Max (Real Money)',
    { gametype: 'tournament', gameno: '34', buyin: 6, sb: 25000, bb: 50000, year: undefined },
  ],
  [
    '***** 888poker Hand History for Game 12 *****\n25/50 Blinds No Limit Holdem - ***\nTournament #34 $1 000 + $50 - Table #1 8 Max (Real Money)',
    { buyin: 1050 },
  ],
])('%s', (lines, info) => {
  // `toMatchObject` wants an expected key to exist even when its value is undefined. The default
  // supplies `year` for headers without a date, and a date that was read overwrites it.
  expect({ year: undefined, ...poker888.readInfo(`${lines}\n`) }).toMatchObject(info);
});

const handText = (collected: string) => `#Game No : 7
***** 888poker Hand History for Game 7 *****
$0.50/$1 Blinds No Limit Holdem - *** 04 07 2016 02:30:27
Table Leeds 10 Max (Real Money)
Seat 6 is the button
Total number of players : 3
Seat 6: ann ( $1 200 )
Seat 8: ben ( $2 )
Seat 10: cleo ( $98.24 )
ben posts small blind [$0.50]
cleo posts big blind [$1]
ann posts dead blind [$0.50 + $1]
** Dealing down cards **
ann checks
ben raises [$1.50]
cleo folds
ann calls [$1]
** Dealing flop ** [ 4c, Tc, 6c ]
ann bets [$10]
ben folds
** Summary **
ann did not show his hand
ann collected [ $${collected} ]`;

// Without ann's flop bet of 10 the pot is 5.50: blinds of 1.50, ann's posts of 1.50, the raise of
// 1.50 and the call of 1. So 14.70 must include the 10, and both texts give 4.70.
test.each([
  ['dropped', '4.70'],
  ['counted among the winnings', '14.70'],
])('raises are chips added, and an uncalled bet is %s', (_where, collected) => {
  const [hand] = parseHands(handText(collected)).parsedHands;

  // ben's 1.50 comes on top of his blind of 0.50: that makes the total 2 and takes his last chip.
  expect(hand).toMatchObject({
    seats: [{ chips: 1200 }, {}, {}],
    posts: [{ type: 'sb' }, { type: 'bb' }, { type: 'dead', amount: 0.5 }, { type: 'bb', amount: 1 }],
    preflop: [{}, { player: 'ben', type: 'raise', amount: 1.5, raiseTo: 2, allin: true }, {}, { type: 'call' }],
    flop: [{ type: 'bet' }, { type: 'fold' }, { player: 'ann', type: 'bet-returned', amount: 10 }],
    showdown: [{ player: 'ann', type: 'collect', amount: 4.7 }],
  });
});

test('a hand that was cut off in the middle of its last amount is left out', () => {
  const log = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const text = handText('4.70');
  // The text now ends in "[ $4.", which would read as 4 instead of 4.70; the bracket left open
  // gives the cut away.
  expect(parseHands(text.slice(0, -'70 ]'.length)).parsedHands).toEqual([]);
  expect(log.mock.calls).toEqual([['[parseHands] Skipping hand 7: it ends in the middle of a line']]);
});
