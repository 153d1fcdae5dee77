/*
 * Tests the reading of Party Poker hands in their many layouts. The titles go straight to
 * partypoker.readInfo, whole hands go through parseHands, and one goes through processHands
 * because it needs the hero's result. Much of what is expected stands nowhere in the text and has
 * to follow from the play, such as rake, returned bets or blinds without lines. A lineno counts
 * from 0 in the text as the room wrote it, even where one line holds several sentences.
 */
import { expect, test } from 'vitest';
import { parseHands } from '../parser';
import { processHands } from '../processHands';
import { partypoker } from './partypoker';

// The buy-in is price and fee together, so $5 + $0.50 is 5.5 and €0.23 + €0.02 is 0.25. Thousands
// may be parted by a blank: 1 000/2 000 are the blinds 1000 and 2000.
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
  ['3/6 TexasHTGameTable (Limit) - Wed Jan 01 13:26:26 EST 2003', { gametype: 'cashgame', pokertype: 'holdem', bb: 6 }],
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

// The title says level 1 and 75/150, but the lines below the seats say level 2 and 1,000/2,000,
// and those count.
test('a sit and go tells number, level and blinds below the seats, and the blinds nowhere else', () => {
  const sitAndGo = `***** Hand History for Game 7 *****
NL Texas Hold'em $20 Buy-in  + $2 Entry Fee Level: 1 Blinds(75/150)  -  Saturday, January 25, 13:58:52 CET 2014
Table Speed #1 (Real Money)
Seat 5 is the button
Total number of players : 5/6
Seat 5: ann ( 2,000 )
Seat 1: ben ( 60 )
Seat 3: cleo ( 3,000 )
Seat 6: dora ( 1,500 )
Seat 2: emil ( 900 )
emil is sitting out
Trny: 77 Level: 2
Blinds-Antes(1,000/2,000 -20)
** Dealing down cards **
cleo folds
ann folds
dora does not show cards.ben shows [ Ah, Kd ]high card Ace.
dora wins 960 chips from the side pot 1 with a pair.
dora wins 140 chips from the main pot with a pair.`;
  const [hand] = parseHands(sitAndGo).parsedHands;
  expect(hand).toMatchObject({
    info: { gametype: 'tournament', gameno: '77', level: '2', buyin: 22, sb: 1000, bb: 2000, ante: 20 },
    // Only players who were dealt in post an ante, and nobody posts more than he has.
    posts: [
      { player: 'ben', type: 'ante', amount: 20 },
      { player: 'cleo', type: 'ante' },
      { player: 'ann', type: 'ante' },
      { player: 'dora', type: 'ante' },
      { player: 'dora', type: 'sb', amount: 1000 },
      { player: 'ben', type: 'bb', amount: 40, allin: true, metadata: { lineno: 13 } },
    ],
    preflop: [{ type: 'fold' }, { type: 'fold', metadata: { lineno: 15, raw: 'ann folds' } }, { amount: 960 }],
    showdown: [{ type: 'show' }, { player: 'dora', type: 'collect', amount: 140 }],
  });
});

test('a tournament in which only the antes have lines: the blinds are those of the level', () => {
  const [hand] = processHands(`***** Hand History for Game 7 *****
NL Texas Hold'em $5 USD Buy-in Trny: 2 Level: 3 Blinds-Antes(50/100 -10) - Friday, August 01, 22:45:59 CEST 2014
Table Bolt (Real Money)
Seat 1 is the button
Total number of players : 3/6
Seat 1: ann ( 2,000 )
Seat 2: ben ( 2,000 )
Seat 3: cleo ( 2,000 )
ann posts ante [10]
ben posts ante [10]
cleo posts ante [10]
** Dealing down cards **
Dealt to ann [  Jh 9c ]
ann raises [300]
ben folds
cleo folds
ann does not show cards.
ann wins 480 chips from the main pot`);
  // ann wins 480 and has put in 10 + 300 = 310. The 170 that remain are 1.7 big blinds of 100.
  expect(hand!.info.heroWinningBB).toBeCloseTo(1.7);
});

// No blank parts the sentences, and one name ends like another: "joann foldsann raises" is a fold
// of joann and a raise of ann. dora plays without a seat line, and what joann says after the colon
// is chat, not an action.
test('sentences that share a line, and zero bytes before the lines', () => {
  const [hand] = parseHands(`\0***** Hand History for Game 8 *****
\0$0.25/$0.50 USD NL Texas Hold'em  -  Friday, December 30, 20:52:00 CET 2011
\0Table Bolt (Real Money)
\0Seat 1 is the button
\0Total number of players : 3/6
\0Seat 1: joann ( $33 USD )
\0Seat 2: ann ( $40 USD )
\0Seat 3: carl ( $40 USD )
\0ann posts small blind [$0.25 USD].
\0carl is sitting outdora posts big blind [$0.50 USD].
\0** Dealing down cards **
\0joann foldsann raises [$1.25 USD]
\0joann: he folds,ann wins
\0dora folds
\0ann does not show cards.ann wins $2 USD`).parsedHands;
  // ann has 0.25 + 1.25 = 1.5 in the pot and dora 0.5, so 1 goes back to ann. The $2 she wins
  // include it, which leaves 1 to collect.
  expect(hand).toMatchObject({
    posts: [{ type: 'sb' }, { player: 'dora', type: 'bb', metadata: { lineno: 9 } }],
    preflop: [
      { player: 'joann', type: 'fold' },
      { player: 'ann', type: 'raise', raiseTo: 1.5, metadata: { lineno: 11 } },
      { player: 'dora', type: 'fold' },
      { type: 'bet-returned', amount: 1 },
    ],
    showdown: [{ player: 'ann', type: 'collect', amount: 1 }],
  });
});

// The $25 of the title are not the blinds, which come from the posts. Lines with a name and a
// colon are chat, even when they speak of folds and raises. cleo has no seat line and gets seat 6.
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
watcher: everybody folds,ben folds
watcher: he folds
cleo folds
ann lee calls [$4.35 USD]
** Dealing Flop ** [ 5s, Jc, 7c ]
** Dealing Turn ** [ 2s ]
** Dealing River ** [ 2c ]
ben doesn't show [ Ah, Kd ]high card Ace.
ann lee shows [ Jh, 9c ]two pairs, Jacks and Twos.
ann lee wins $9.95 USD from the main pot with two pairs, Jacks and Twos.
Game #8 starts.`).parsedHands;

  // ben's all-in of 5 on top of his 0.10 makes 5.1, more than 0.75 and so a raise. The pot is 5.10
  // + 5.10 + 0.25 = 10.45, and 9.95 of it are won, so the rake is 0.5. Cards after "doesn't show"
  // count as mucked.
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

// Both have 10 in the pot when ben bets 0.50 and ann folds. His 19.50 are less than the 20 before
// that bet, so the winnings alone don't show that it came back. Without it he collects 19, and the
// rake is 1.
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

// cleo's blind of 0.20 is all she has, below the big blind of 0.25.
test('a blind that is all-in, and a pot that the room buys from its winner', () => {
  const [hand] = parseHands(`***** Hand History For Game 7a *****
0.10/0.25 Texas Holdem Game Table (NL) - Mon Feb 09 12:55:26 EST 2026
Table Bolt (Real Money) -- Seat 1 is the button
Total number of players : 3/6
Seat 1: ann ($30)
Seat 2: ben ($20)
Seat 3: cleo ($0.20)
ben posts small blind (0.10)
cleo posts big blind (0.20)
cleo is all-In.
** Dealing down cards **
ann raises 30 to 30
ann is all-In.
ben calls (19.90)
ben is all-In.
ben opted for cash-out
** Dealing Flop ** :  [ 5s, Jc, 7c ]
** Dealing Turn ** :  [ 2s ]
** Dealing River ** :  [ 2c ]
** Summary **
Main Pot: $0.60 Side Pot 1: $37.60 Rake: $2.0
ann balance $10, bet $30, collected $10, net -$20
ben Cashed out  balance $31, bet $20, collected $31, net +$11
cleo balance $0, lost $0.20`).parsedHands;

  // ben can match only 0.10 + 19.90 = 20 of ann's 30. The 10 she "collected" are therefore her own
  // bet, and the showdown has a single entry, the 31 that ben got for his hand.
  expect(hand).toMatchObject({
    preflop: [{ type: 'raise' }, { type: 'call' }, { player: 'ann', type: 'bet-returned', amount: 10 }],
    showdown: [{ player: 'ben', amount: 31, cashout: true }],
  });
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
ann is all-In.ben calls [$8.75].
** Dealing Flop ** [ 5s, Jc, 7c ]
** Dealing Turn ** [ 2s ]
** Dealing River ** [ 2c ]
ann shows [ Ah, Kd ] high card Ace.
ben shows [ Qs, Qc ] two pairs, Queens and Twos.
ben wins $17.10 from the main pot with two pairs, Queens and Twos.`).parsedHands;

  // ann has 9 and posted 0.25, so her all-in adds 8.75 and is a raise to 9. The pot is 9 + 9 +
  // 0.10 = 18.10, and 17.10 won leave a rake of 1. The number of players has no "/6" behind it
  // here, and the table then counts as one with 10 seats.
  expect(hand).toMatchObject({
    info: { sb: 0.1, bb: 0.25, rake: 1 },
    table: { name: 'Bolt', maxseats: 10 },
    preflop: [{ type: 'call' }, { type: 'fold' }, { type: 'raise', raiseTo: 9, allin: true }, { type: 'call' }],
  });
});
