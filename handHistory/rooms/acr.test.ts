/*
 * Tests both layouts of the Winning network. Header lines of the newer one go straight to
 * `readInfo`, while whole hands go through `parseHands`, which has to tell the layouts apart by
 * how a hand starts. The older layout is tried with a cash game and a tournament in one text, so
 * the split between two hands is covered too.
 */
import { expect, test } from 'vitest';
import { parseHands } from '../parser';
import { acr } from './acr';

// An amount in a tournament's name is not always its price: "$5,000 GTD" gives no buyin, a
// freeroll costs 0 whatever it pays, and of "$5 Million GTD, $55" only the 55 counts.
test.each([
  [
    'Hand #12 - Holdem(No Limit) - $0.05/$0.10 - 2019/06/28 02:38:17 UTC',
    { handid: '12', gametype: 'cashgame', pokertype: 'holdem', currency: '$', bb: 0.1, hour: '02' },
  ],
  [
    'Game Hand #12 - $5,000 GTD Tournament #34 - Holdem(No Limit) - Level 10 (3000.00/6000.00)- 2022/07/11 01:11:44 UTC',
    { gametype: 'tournament', gameno: '34', buyin: undefined, level: '10', sb: 3000, bb: 6000 },
  ],
  [
    'Game Hand #12 - $50 Freeroll Tournament #34 - Holdem(No Limit) - Level 1 (10.00/20.00)- 2022/07/11 01:11:44 UTC',
    { buyin: 0 },
  ],
  [
    'Game Hand #12 - Satellite to $5 Million GTD, $55 Tournament #34 - Holdem(No Limit) - Level 1 (10.00/20.00)- 2022/07/11 01:11:44 UTC',
    { buyin: 55 },
  ],
  ['Hand #12 - Omaha H/L(Pot Limit) - $3.00/$6.00 - 2021/04/16 19:14:14 UTC', { pokertype: 'omahahilo' }],
])('%s', (line, info) => {
  // The default keeps the key `buyin` in place for the row that expects it to be undefined;
  // without the key `toMatchObject` would fail.
  expect({ buyin: undefined, ...acr.readInfo(`${line}\n`) }).toMatchObject(info);
});

test('the layout of the years before 2019', () => {
  const [cash, tournament] = parseHands(`Game started at: 2014/3/25 20:35:20
Game ID: 11 0.10/0.25 Cristal (JP) - CAP - 6-Max (Hold'em)
Seat 5 is the button
Seat 1: ann (30.02).
Seat 2: ben b (28).
Seat 5: cleo [x] (7.92).
Player ann has small blind (0.10)
Player ben b has big blind (0.25)
Player cleo [x] posts (0.35)
Player ann received card: [Ah]
Player ann received card: [Kd]
Player ben b received a card.
Player cleo [x] checks
Player ann raises (0.90)
Player ben b is timed out.
Player ben b folds
Player cleo [x] allin (7.57)
Player ann calls (6.82)
*** FLOP ***: [3d 9d 6c]
*** TURN ***: [3d 9d 6c] [2s]
*** RIVER ***: [3d 9d 6c 2s] [Kh]
------ Summary ------
Pot: 15.50. Rake 0.49
Board: [3d 9d 6c 2s Kh]
*Player ann shows: One pair of Ks [Ah Kd]. Bets: 7.82. Collects: 15.50. Wins: 7.68.
Player ben b does not show cards.Bets: 0.25. Collects: 0. Loses: 0.25.
Player cleo [x] shows: High card [Qs Jd]. Bets: 7.92. Collects: 0. Loses: 7.92.
Game ended at: 2014/3/25 20:36:30

Game started at: 2019/1/18 15:20:50
Game ID: 12 30/60  (Hold'em)
Seat 1 is the button
Seat 1: ann (1115).
Seat 2: ben b (1500).
Player ann has small blind (30)
Player ben b has big blind (60)
Player ann folds
Uncalled bet (30) returned to ben b
Player ben b mucks cards
------ Summary ------
Pot: 60
Player ann does not show cards. Bets: 30. Collects: 0. Loses: 30.
*Player ben b mucks (does not show cards). Bets: 30. Collects: 60. Wins: 30.
Game ended at: 2019/1/18 15:21:16`).parsedHands;

  // cleo's late post of 0.35 is a big blind of 0.25 and 0.10 of dead money, and only the 0.25
  // counts towards the bets. So the all-in of 7.57 makes 7.82, a raise over ann's 1, and ann's
  // 6.82 calls it exactly. The chips add up to 15.99: the 15.50 collected and the rake of 0.49.
  expect(cash).toMatchObject({
    info: { handid: '11', gametype: 'cashgame', currency: '$', rake: 0.49, month: '3' },
    table: { name: 'Cristal (JP) - CAP - 6-Max', button: 5, maxseats: 6 },
    hero: 'ann',
    holecards: { card1: 'Ah', card2: 'Kd' },
    posts: [{ type: 'sb' }, { type: 'bb' }, { type: 'dead', amount: 0.1 }, { type: 'bb', amount: 0.25 }],
    preflop: [
      { player: 'cleo [x]', type: 'check' },
      { player: 'ann', type: 'raise', amount: 0.9, raiseTo: 1 },
      { player: 'ben b', type: 'fold' },
      { player: 'cleo [x]', type: 'raise', amount: 7.57, raiseTo: 7.82, allin: true },
      { player: 'ann', type: 'call', amount: 6.82 },
    ],
    showdown: [{ type: 'show' }, { player: 'ann', type: 'collect', amount: 15.5 }, { type: 'show', card1: 'Qs' }],
  });
  // The blank where a table name would stand makes this a tournament. ann collects 0, which gives
  // no entry, so only ben's muck and his 60 remain: 30 and 60 posted, less the 30 that went back.
  expect(tournament).toMatchObject({
    info: { handid: '12', gametype: 'tournament' },
    showdown: [{ type: 'muck' }, { player: 'ben b', type: 'collect', amount: 60 }],
  });
});

test('the last raise of a limit game has a word of its own', () => {
  const [hand] = parseHands(`Hand #12 - Holdem(Limit) - $1.00/$2.00 - 2019/06/28 02:38:17 UTC
Cali 6-max Seat #1 is the button
Seat 1: ann ($50.00)
Seat 2: ben ($50.00)
ann posts the small blind $0.50
ben posts the big blind $1.00
*** HOLE CARDS ***
ann raises $1.50 to $2.00
ben raises $2.00 to $3.00
ann caps $2
ben folds
Uncalled bet ($1.00) returned to ann
*** SUMMARY ***
Total pot $6.00
Seat 1: ann did not show and won $6.00`).parsedHands;
  // ann has 2 in front and adds 2, so the cap makes 4. Against ben's 3 that leaves the 1 that is
  // returned.
  expect(hand!.preflop[2]).toMatchObject({ player: 'ann', type: 'raise', amount: 2, raiseTo: 4 });
});
