/*
 * Tests header lines through `readInfo` and one whole tournament hand through `parseHands`. The
 * headers cover a cash game, a buy-in with a fee and a ticket, the hand a bet that is returned
 * without a line that says so.
 */
import { expect, test } from 'vitest';
import { parseHands } from '../parser';
import { winamax } from './winamax';

// The second name holds quotes and " - " itself, which must not end it early. Three stakes start
// with an ante, two have none.
test.each([
  [
    'Winamax Poker - Go Fast "Colorado" - HandId: #1-2-3 - Holdem no limit (0.02€/0.05€) - 2024/10/08 17:34:46 UTC',
    { handid: '1-2-3', gametype: 'cashgame', pokertype: 'holdem', limit: 'nolimit', currency: '€', bb: 0.05 },
  ],
  [
    'Winamax Poker - Tournament "A - "B"" buyIn: 4.50€ + 0.50€ level: 11 - HandId: #1-2-3 - Holdem no limit (140/600/1200) - 2022/05/23 17:10:11 UTC',
    { gametype: 'tournament', gameno: '548', buyin: 5, currency: '€', level: '11', ante: 140, sb: 600, bb: 1200 },
  ],
  [
    'Winamax Poker - Tournament "Sat" buyIn: Ticket level: 8 - HandId: #1-2-3 - Omaha pot limit (75/150) - 2010/10/26 21:14:50 UTC',
    { gametype: 'tournament', buyin: undefined, pokertype: 'omaha', ante: undefined },
  ],
])('%s', (line, info) => {
  // `toMatchObject` wants a key to exist even where undefined is expected, so the defaults come
  // first and `readInfo` overwrites what it knows. The table line supplies the number 548, not the
  // "(late)" of the name.
  expect({
    buyin: undefined,
    ante: undefined,
    ...winamax.readInfo(`${line}\nTable: 'Tea (late)(548)#0037' 6-max`),
  }).toMatchObject(info);
});

// Élan bets 7780, but ann has only 7410.50, so 369.50 goes back. Of the side pot of 370 that
// leaves 0.50, less than a whole chip, and his collect is dropped. The main pot is 2 × 7410.50 +
// 75 = 14896.
test('a bet that nobody called comes back, although the room shows it as a side pot in whole chips', () => {
  const [hand] =
    parseHands(`Winamax Poker - Tournament "KING" buyIn: Ticket level: 8 - HandId: #1-2-3 - Holdem no limit (75/150) - 2010/10/26 21:14:50 UTC
Table: 'KING(146)#118' 9-max (real money) Seat 0000003 is the button
Seat 1: Élan (7780)
Seat 3: ann (7410.50, 9€ bounty)
Seat 4: ben (3820)
*** ANTE/BLINDS ***
ben posts small blind 75
Élan posts big blind 150
Dealt to ben [3s 5d]
*** PRE-FLOP ***
ann raises 450 to 600
ben folds
Élan raises 7180 to 7780 and is all-in
ann calls 6810.50 and is all-in
*** FLOP *** [Td 6c 4c]
*** TURN *** [Td 6c 4c][8c]
*** RIVER *** [Td 6c 4c 8c][Kh]
*** SHOW DOWN ***
ann shows [6d 6s] (Trips of 6)
Élan shows [Jd Jc] (One pair : Jacks)
Élan collected 370 from side pot 1
ann collected 14896 from main pot
*** SUMMARY ***
Total pot 15.26k | No rake
Board: [Td 6c 4c 8c Kh]
Seat 1: Élan (big blind) showed [Jd Jc] and won 370 with One pair : Jacks
Seat 3: ann (button) showed [6d 6s] and won 14896 with Trips of 6`).parsedHands;

  expect(hand!.table.button).toBe(3);
  // The returned bet closes the street on which it was made, hence the last entry before the flop.
  expect(hand!.preflop.at(-1)).toMatchObject({ player: 'Élan', type: 'bet-returned', amount: 369.5 });
  expect(hand!.showdown.filter(({ type }) => type === 'collect')).toMatchObject([{ player: 'ann', amount: 14896 }]);
});
