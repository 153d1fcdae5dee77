/*
 * Plays one heads-up hand through the parser and checks what seats, bets and the middle of the
 * table show at chosen points of it. The tests find their positions by kind of action, not by
 * fixed numbers, and share the one parsed hand, so they must not change it.
 */
import { expect, test } from 'vitest';
import { processHands } from '../../handHistory/processHands';
import { seatBetAt } from './chips/seatBet';
import { seatView } from './seats/seat.view';
import { tableView } from './table.view';

/**
 * The big blind is $1, so amounts in dollars and in big blinds are the same figures. Villain goes
 * all-in for 91 on the flop, Hero can match only 71, and the other 20 come back.
 */
const [hand] = processHands(`PokerStars Hand #255000000001: Hold'em No Limit ($0.50/$1.00 USD) - 2026/01/07 20:15:30 ET
Table 'Ariel II' 2-max Seat #1 is the button
Seat 1: Villain ($100 in chips)
Seat 2: Hero ($80 in chips)
Villain: posts small blind $0.50
Hero: posts big blind $1
*** HOLE CARDS ***
Dealt to Hero [Ah Kd]
Villain: raises $2 to $3
Hero: raises $6 to $9
Villain: calls $6
*** FLOP *** [2c 7d Kh]
Hero: bets $10
Villain: raises $81 to $91 and is all-in
Hero: calls $61 and is all-in
Uncalled bet ($20) returned to Villain
*** TURN *** [2c 7d Kh] [4s]
*** RIVER *** [2c 7d Kh 4s] [9c]
*** SHOW DOWN ***
Hero: shows [Ah Kd] (a pair of Kings)
Villain: shows [Qs Qd] (a pair of Queens)
Hero collected $158 from pot
*** SUMMARY ***
Total pot $160 | Rake $2
Board [2c 7d Kh 4s 9c]
Seat 1: Villain (button) (small blind) showed [Qs Qd] and lost with a pair of Queens
Seat 2: Hero (big blind) showed [Ah Kd] and won ($158) with a pair of Kings`);

const HERO = hand!.playerChips.findIndex(({ hero }) => hero);
/**
 * Works because two players have the indexes 0 and 1.
 */
const VILLAIN = 1 - HERO;
/**
 * Index -1 stands before the first entry of the script, when only the blinds are in.
 */
const at = (currentActionIndex: number) => ({ hand: hand!, currentActionIndex, showBlindsPhase: true });
/**
 * Gives the script index of the nth action of a type, counted from 0. Entries that open a street
 * carry no action and are passed over. A type that does not occur gives undefined in spite of the
 * `!`.
 */
const indexOf = (type: string, nth = 0) =>
  hand!.actionScript.flatMap((entry, i) => (!entry.isNewStreet && entry.action.type === type ? i : []))[nth]!;
const look = { displayAsBB: true, showPlayerNames: true };

test('a seat shows who sits there, what he did on this street and what he has left', () => {
  expect(seatView(at(-1), HERO, look)).toMatchObject({ seatLabel: 'BB · YOU', actionLabel: 'POST', currentStack: 79 });
  expect(seatView(at(-1), VILLAIN, look)).toMatchObject({ seatLabel: 'SB', nameLabel: null, isNextAction: false });
  // The third raise is Villain's all-in. Hero has put in 9 before the flop and 10 on it, so 61 of
  // his 80 are left.
  const allIn = at(indexOf('raise', 2));
  expect(seatView(allIn, VILLAIN, look)).toMatchObject({
    actionLabel: 'ALL IN',
    playerState: 'aggressive',
    currentStack: 0,
  });
  expect(seatView(allIn, HERO, look)).toMatchObject({ isNextAction: true, playerState: 'nextToAct', currentStack: 61 });
  // The entry before the first bet opens the flop, which clears the labels of the street before.
  expect(seatView(at(indexOf('bet') - 1), VILLAIN, look).actionLabel).toBe(''); // a new street
  const paid = at(indexOf('collect'));
  // For the winner the figure is his gain: 158 collected less the 80 he put in. Villain keeps the
  // 20 that were returned.
  expect(seatView(paid, HERO, look)).toMatchObject({ isWinner: true, actionLabel: 'WIN', currentStack: 78 });
  expect(seatView(paid, VILLAIN, look)).toMatchObject({ isWinner: false, cards: ['Qs', 'Qd'], currentStack: 20 });
});

test('chips lie in front of a seat until the street ends, and go to the winner', () => {
  const betsAt = (index: number) => [VILLAIN, HERO].map(seat => seatBetAt(at(index), seat, true));
  expect(betsAt(-1)).toEqual([0.5, 1]);
  expect(betsAt(indexOf('call'))).toEqual([9, 9]);
  expect(betsAt(indexOf('bet') - 1)).toEqual([0, 0]);
  // Villain's 91 less the returned 20 equals Hero's 10 plus 61.
  expect(betsAt(indexOf('bet-returned'))).toEqual([71, 71]);
  expect(betsAt(indexOf('collect'))).toEqual([0, 158]);
});

test('who is all-in with less than his blind has no more than that in front of him', () => {
  // A copy with only Hero's post lowered, so that the shared hand stays as it was.
  const short = {
    ...hand!,
    posts: hand!.posts!.map(post => ({ ...post, amount: post.playerIndex === HERO ? 0.6 : post.amount })),
  };
  // Looks both before the script starts and at its first preflop entry, as the short post has to
  // hold in both places.
  const bets = [-1, short.actionScript!.findIndex(entry => entry.street === 'preflop')].map(currentActionIndex =>
    seatBetAt({ ...at(currentActionIndex), hand: short }, HERO, false),
  );
  expect(bets).toEqual([0.6, 0.6]);
});

test('the middle of the table, with the button at the small blind of two players', () => {
  expect(tableView(at(-1), true).pot).toEqual({ amount: 1.5, prefix: '', suffix: 'BB' });
  // Both players put in 9 before the flop, and Hero's bet of 10 makes it 28.
  expect(tableView(at(indexOf('bet')), false)).toMatchObject({
    pot: { amount: 28, prefix: '$' },
    board: ['2c', '7d', 'Kh'],
    dealer: { playerIndex: VILLAIN, isDimmed: false },
  });
  // Once the pot has been collected its amount is 0, which the view turns into null.
  expect(tableView(at(indexOf('collect')), false)).toMatchObject({ pot: null, isShowdown: true });
});
