import { expect, test } from 'vitest';
import { parseHands } from '../parser';
import { partypoker } from './partypoker';

test.each([
  [
    "$0.50/$1 USD NL Texas Hold'em - Wednesday,August 31, 01:41:34 MESZ 2016",
    { handid: '12a', gametype: 'cashgame', pokertype: 'holdem', limit: 'nolimit', sb: 0.5, month: '08', sec: '34' },
  ],
  [
    "NL Texas Hold'em $5 + $0.50 USD Buy-in Trny:34 Level:3  Blinds-Antes(1 000/2 000 -250) - Friday, May 06, 09:00:01 CET 2011",
    { gametype: 'tournament', gameno: '34', buyin: 5.5, currency: '$', level: '3', sb: 1000, bb: 2000, year: '2011' },
  ],
  [
    "NL Texas Hold'em $10 Buy-in + $1 Entry Fee Trny:34 Level:1  Blinds(15/30) - Thursday, June 08, 15:41:00 EDT 2006",
    { gametype: 'tournament', buyin: 11, bb: 30 },
  ],
  [
    '20/40 Tourney Omaha Hi-Lo Game Table (PL) (SNG Tournament #34) (Buyin €0.23 + €0.02) - Thu Dec 05 18:57:46 EST 2019',
    {
      gametype: 'tournament',
      pokertype: 'omahahilo',
      limit: 'potlimit',
      buyin: 0.25,
      currency: '€',
      bb: 40,
      day: '05',
    },
  ],
])('%s', (title, info) => {
  expect(partypoker.readInfo(`***** Hand History for Game 12a *****\n${title}\nTable Bolt (Real Money)`)).toMatchObject(
    info,
  );
});

test('an older hand: stakes, rake and uncalled bets follow from the play, also of who has just come', () => {
  const [hand] = parseHands(`#Game No : 7
***** Hand History for Game 7 *****
$25 USD NL Texas Hold'em - Friday, December 30, 9:52:00 CET 2011
Table Table  18 (Real Money)
Seat 4 is the button
Total number of players : 3/6
seat 4: ann lee ( $33.40 USD )
seat 5: ben ( $5.10 USD )
cleo has joined the table.
ben posts small blind [$0.10 USD].
cleo posts big blind [$0.25 USD].
** Dealing down cards **
Dealt to ann lee [  Jh 9c ]
ann lee raises [$0.75 USD]
ben is all-In  [$5 USD]
ben: raises and bets, all day
cleo folds
ann lee calls [$4.35 USD]
** Dealing Flop ** [ 5s, Jc, 7c ]
** Dealing Turn ** [ 2s ]
** Dealing River ** [ 2c ]
ben doesn't show [ Ah, Kd ]high card Ace.
ann lee shows [ Jh, 9c ]two pairs, Jacks and Twos.
ann lee wins $9.95 USD from the main pot with two pairs, Jacks and Twos.
Game #8 starts.`).parsedHands;

  expect(hand).toMatchObject({
    info: { sb: 0.1, bb: 0.25, currency: '$', rake: 0.5 },
    table: { button: 4, maxseats: 6 },
    seats: [{ player: 'ann lee', metadata: { lineno: 6, raw: 'seat 4: ann lee ( $33.40 USD )' } }, {}, { seatno: 6 }],
    preflop: [
      { player: 'ann lee', type: 'raise', raiseTo: 0.75 },
      { player: 'ben', type: 'raise', raiseTo: 5.1, allin: true },
      { player: 'cleo', type: 'fold' },
      { player: 'ann lee', type: 'call', amount: 4.35 },
    ],
    showdown: [{ type: 'muck', card1: 'Ah' }, { type: 'show' }, { type: 'collect', amount: 9.95 }],
  });
});

test.each([
  ['older', 'ben wins $19.50 USD'],
  ['newer', '** Summary **\nMain Pot: $19.00 Rake: $1\nben balance $49.50, bet $10.50, collected $19.50, net +$9'],
])('a bet that nobody called is taken off the winnings, even when the rake hides it: %s', (_layout, result) => {
  const [hand] = parseHands(`***** Hand History for Game 7 *****
$25 USD NL Texas Hold'em - Friday, December 30, 20:52:00 CET 2011
Table Bolt (Real Money)
Seat 1 is the button
Total number of players : 2/2
Seat 1: ann ( $33 USD )
Seat 2: ben ( $40 USD )
ann posts small blind [$0.10 USD].
ben posts big blind [$0.25 USD].
** Dealing down cards **
ann raises [$9.90 USD]
ben calls [$9.75 USD]
** Dealing Flop ** [ 5s, Jc, 7c ]
ben bets [$0.50 USD]
ann folds
${result}`).parsedHands;

  expect(hand!.flop.at(-1)).toMatchObject({ player: 'ben', type: 'bet-returned', amount: 0.5 });
  expect(hand!.showdown).toMatchObject([{ player: 'ben', type: 'collect', amount: 19 }]);
});

test('the first hands end sentences with a dot, and name no amount for an all-in', () => {
  const [hand] = parseHands(`***** Hand History for Game 7 *****
$25 NL Texas Hold'em - Friday, July 08, 15:36:39 EDT 2005
Table Bolt (Real Money)
Seat 2 is the button
Total number of players : 3
Seat 1: ann ( $9 )
Seat 2: ben ( $40 )
Seat 3: cleo ( $40 )
cleo posts small blind [$0.10].
ann posts big blind [$0.25].
** Dealing down cards **
ben calls [$0.25].
cleo folds.
ann is all-In.
ben calls [$8.75].
** Dealing Flop ** [ 5s, Jc, 7c ]
** Dealing Turn ** [ 2s ]
** Dealing River ** [ 2c ]
ann shows [ Ah, Kd ] high card Ace.
ben shows [ Qs, Qc ] two pairs, Queens and Twos.
ben wins $17.10 from the main pot with two pairs, Queens and Twos.`).parsedHands;

  expect(hand).toMatchObject({
    info: { sb: 0.1, bb: 0.25, rake: 1 },
    table: { name: 'Bolt', maxseats: 10 },
    preflop: [{ type: 'call' }, { type: 'fold' }, { type: 'raise', raiseTo: 9, allin: true }, { type: 'call' }],
  });
});
