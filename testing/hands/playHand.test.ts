/*
 * Checks generated hands against rules of the money rather than fixed results. Both tests share
 * one batch of sessions, made once when the module loads. The second rebuilds each player's
 * winnings from posts, actions and cards, and takes from the recorded pots only their number.
 */
import { expect, test } from 'vitest';
import { cardCode } from '../../poker/cards';
import { rankCodes } from '../../poker/ranking';
import { generateSession } from './sessions';

const nasty = [2, 3, 6, 9, 10].flatMap(
  seats => generateSession({ seed: seats, seats, hands: 2000, isNasty: true, bigBlindCents: 25 }).hands,
);

test('no chip is lost or made: the results add up to minus the rake, and nobody loses more than he has', () => {
  for (const hand of nasty) {
    expect(sumOf(hand.players.map(({ net }) => net)) + hand.rake, `hand ${hand.id}`).toBe(0);
    expect(
      hand.players.every(({ net, chips }) => net >= -chips),
      `hand ${hand.id}`,
    ).toBe(true);
  }
});

/** Deals the pot out chip by chip: each goes to the best hand among those who also put in that many. */
test('every pot goes to the best hand that paid for it', () => {
  // Winnings are rebuilt from the first board alone, so hands run twice are left out.
  const wrong = nasty
    .filter(hand => hand.boards.length === 1 && hand.showdown.length > 0)
    .filter(hand => {
      const staked = new Map(hand.players.map(({ seat }) => [seat, 0]));
      const dead = sumOf(hand.posts.filter(({ type }) => type === 'dead').map(({ amount }) => amount));
      for (const { seat, type, amount } of [...hand.posts, ...hand.actions]) {
        // Returned chips come off again, so only matched ones count.
        if (type !== 'dead') staked.set(seat, staked.get(seat)! + (type === 'bet-returned' ? -amount : amount));
      }
      const won = new Map<number, number>();
      // Those who mucked are in here too, as they could still win.
      const live = hand.showdown.map(({ seat }) => seat);
      const score = (seat: number) =>
        rankCodes([...hand.players.find(player => player.seat === seat)!.cards!, ...hand.boards[0]!].map(cardCode));
      for (let chip = 1; chip <= Math.max(...staked.values()); chip++) {
        const rivals = live.filter(seat => staked.get(seat)! >= chip);
        const best = Math.max(...rivals.map(score));
        const winners = rivals.filter(seat => score(seat) === best);
        // With stakes of 5, 10 and 10, chips 1 to 5 bring 3 each and 6 to 10 bring 2, so the short
        // stack can win 15. Dead money goes with the first chip.
        const chips = [...staked.values()].filter(amount => amount >= chip).length + (chip === 1 ? dead : 0);
        for (const seat of winners) won.set(seat, (won.get(seat) ?? 0) + chips / winners.length);
      }
      // The rake and odd chips may take a little from each, but nothing goes to anybody else.
      return hand.players.some(({ seat, net }) => {
        const fair =
          (won.get(seat) ?? 0) -
          staked.get(seat)! -
          sumOf(hand.posts.filter(post => post.seat === seat && post.type === 'dead').map(post => post.amount));
        // With fair 100, rake 5 and two pots, a net from 93 to 102 passes.
        return net > fair + hand.pots.length || net < fair - hand.rake - hand.pots.length;
      });
    });
  expect(wrong.map(({ id }) => id)).toEqual([]);
});

const sumOf = (amounts: number[]) => amounts.reduce((total, amount) => total + amount, 0);
