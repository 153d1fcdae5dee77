/*
 * Checks generated hands against the rules of poker, worked out here a second time and in a
 * simpler way. One pool of difficult hands is built when the module loads and shared by the tests
 * of chips, betting, pots and coverage. Those that look for errors collect the offending hands or
 * messages and expect an empty list, so a failure prints what went wrong. The last tests generate
 * their own hands, to check seeds and the habits of the players.
 */
import { expect, test } from 'vitest';
import { sum } from '../../figures/sums';
import { cardCode } from '../../poker/cards';
import { rankCodes } from '../../poker/ranking';
import { generateLibrary } from './library';
import type { PlayedHand } from './playedHand';
import { generateSession } from './sessions';

/**
 * For each table size this asks for 1000 cash hands and four tournaments of 200, 9000 hands in
 * all. The seeds are fixed, so a failing hand comes back on the next run.
 */
const nastyHands = [2, 3, 6, 9, 10].flatMap(seats => [
  ...generateSession({ seed: seats, seats, hands: 1000, isNasty: true }).hands,
  ...[1, 2, 3, 4].flatMap(
    seed => generateSession({ seed, seats, hands: 200, isNasty: true, isTournament: true }).hands,
  ),
]);

test('no chip is lost or made, and nobody loses more than he has', () => {
  const wrong = nastyHands.filter(({ players, rake }) => {
    // The rake is the only chip sink: with a loser at -100, a winner at +95 and a rake of 5 the
    // sum is 0.
    return sum(players.map(({ net }) => net)) + rake !== 0 || players.some(({ net, chips }) => net < -chips);
  });
  expect(wrong).toEqual([]);
});

test('every bet is legal, and the betting goes on until everybody has answered', () => {
  expect(nastyHands.map(findIllegalAction).filter(Boolean)).toEqual([]);
});

test('every pot goes to the best hands that paid for it', () => {
  // `dealOutChipByChip` ranks hands on the first board alone and needs a showdown to find its
  // winners.
  const hands = nastyHands.filter(({ boards, showdown }) => boards.length === 1 && showdown.length > 0);
  const wrong = hands.filter(hand => {
    const won = dealOutChipByChip(hand);
    // The rake is taken from every pot, and odd chips can't be shared.
    const tolerance = hand.rake + 2 * hand.pots.length;
    // Net plus stake is what a player got from the pots. If two put in 100 each and the rake is 5,
    // the winner has 95 + 100 = 195 against 200 dealt out: off by 5, within the tolerance of 5 +
    // 2.
    return hand.players.some(({ seat, net }) => Math.abs(net + putIn(hand, seat) - (won.get(seat) ?? 0)) > tolerance);
  });
  expect(wrong).toEqual([]);
});

// Guards the tests above, which would pass without proving much if the generator stopped making
// the rare cases.
test.each<[string, (hand: PlayedHand) => boolean]>([
  ['two side pots', ({ pots }) => pots.length > 2],
  ['a split pot', ({ pots, boards }) => boards.length === 1 && pots.some(({ shares }) => shares.length > 1)],
  ['a board run twice', ({ boards }) => boards.length > 1],
  ['a straddle', ({ posts }) => posts.some(({ type }) => type === 'straddle')],
  ['a dead blind', ({ posts }) => posts.some(({ type }) => type === 'dead')],
  ['no small blind', ({ posts }) => !posts.some(({ type }) => type === 'sb')],
  ['all-in by an ante', ({ posts }) => posts.some(({ type, isAllIn }) => type === 'ante' && isAllIn)],
  ['all-in by the big blind', ({ posts }) => posts.some(({ type, isAllIn }) => type === 'bb' && isAllIn)],
  ['a walk', ({ actions }) => actions.every(({ type }) => type === 'fold' || type === 'bet-returned')],
  ['a hidden hand', ({ showdown }) => showdown.some(({ isMucked }) => isMucked)],
  ['a player who sits out', ({ players }) => players.some(({ isSittingOut }) => isSittingOut)],
  ['a knock-out with a bounty', ({ finishes }) => finishes.some(({ eliminatedBy }) => eliminatedBy)],
])('nasty hands have %s', (_name, isFound) => {
  expect(nastyHands.filter(isFound).length).toBeGreaterThan(5);
});

test('the same seed gives the same text, another one another', () => {
  const [first, again, other] = [1, 1, 2].map(seed => generateSession({ seed, hands: 50 }).text);
  expect(again).toBe(first);
  expect(other).not.toBe(first);
});

test('a library has every hand and every file once, and its players are neither stones nor fools', () => {
  const files = [...generateLibrary({ seed: 1, hands: 5000, rooms: ['pokerstars'] })];
  const hands = files.flatMap(file => file.hands);
  expect(hands).toHaveLength(5000);
  expect(new Set(hands.map(({ id }) => id)).size).toBe(5000);
  expect(new Set(files.map(({ name }) => name)).size).toBe(files.length);

  const shareOf = (isMeant: (hand: PlayedHand) => boolean) => hands.filter(isMeant).length / hands.length;
  // Counts a hand once, however often the hero acted before the flop.
  const heroDid = (types: string[]) =>
    shareOf(({ actions, hero }) =>
      actions.some(({ street, seat, type }) => street === 'preflop' && seat === hero && types.includes(type)),
    );
  // One digit of precision allows a difference below 0.05, so about 0.21 to 0.31 passes here.
  expect(heroDid(['call', 'raise'])).toBeCloseTo(0.26, 1);
  expect(heroDid(['raise'])).toBeCloseTo(0.18, 1);
  expect(shareOf(({ showdown }) => showdown.length > 0)).toBeCloseTo(0.18, 1);
});

const putIn = ({ posts, actions }: PlayedHand, seat: number) =>
  sum(
    [...posts, ...actions]
      .filter(entry => entry.seat === seat)
      .map(({ type, amount }) => (type === 'bet-returned' ? -amount : amount)),
  );

/** Each chip of a stake is played for by all who put in as many. Dead money belongs to the first chip. */
function dealOutChipByChip(hand: PlayedHand): Map<number, number> {
  // Without a seat it adds up everybody's dead money. A seat of 0 would count as none given, so
  // seats must start at 1.
  const deadOf = (seat?: number) =>
    sum(hand.posts.filter(post => post.type === 'dead' && (!seat || post.seat === seat)).map(({ amount }) => amount));
  // Includes those who folded: their chips are in the pots, though they can't win them.
  const stakes = hand.players.map(({ seat }) => ({ seat, chips: putIn(hand, seat) - deadOf(seat) }));
  const rivals = hand.showdown.map(({ seat }) => {
    const cards = [...hand.players.find(player => player.seat === seat)!.cards!, ...hand.boards[0]!];
    return { seat, strength: rankCodes(cards.map(cardCode)), chips: stakes.find(stake => stake.seat === seat)!.chips };
  });
  const won = new Map<number, number>();
  // With stakes of 50, 100 and 100, chips 1 to 50 are worth 3 each and chips 51 to 100 are worth
  // 2. So the short stack can win 150 at most, and side pots need no code of their own.
  for (let chip = 1; chip <= Math.max(...rivals.map(({ chips }) => chips)); chip++) {
    const playing = rivals.filter(({ chips }) => chips >= chip);
    const best = Math.max(...playing.map(({ strength }) => strength));
    const winners = playing.filter(({ strength }) => strength === best);
    const pot = stakes.filter(({ chips }) => chips >= chip).length + (chip === 1 ? deadOf() : 0);
    for (const { seat } of winners) won.set(seat, (won.get(seat) ?? 0) + pot / winners.length);
  }
  return won;
}

/** Replays the betting with nothing but the rules in mind. */
function findIllegalAction({ id, table, players, posts, actions }: PlayedHand): string | null {
  const stacks = new Map(players.map(({ seat, chips }) => [seat, chips]));
  const folded = new Set<number>();
  const take = (seat: number, amount: number) => stacks.set(seat, stacks.get(seat)! - amount);
  // Antes and dead money leave the stack too, though they don't count towards the bet below.
  for (const { seat, amount } of posts) take(seat, amount);

  for (const street of ['preflop', 'flop', 'turn', 'river']) {
    const inFront = new Map<number, number>();
    for (const { seat, type, amount } of street === 'preflop' ? posts : []) {
      if (type !== 'ante' && type !== 'dead') inFront.set(seat, (inFront.get(seat) ?? 0) + amount);
    }
    const hasStraddle = posts.some(({ type }) => type === 'straddle');
    // Taken from the table and not from the posts: a big blind who is all-in for less doesn't
    // lower the price for the others.
    let bet = street === 'preflop' ? table.bigBlind * (hasStraddle ? 2 : 1) : 0;
    let minRaise = Math.max(bet, table.bigBlind);
    for (const { seat, type, amount, raiseTo } of actions.filter(action => action.street === street)) {
      const place = `hand ${id}, ${street}: seat ${seat} ${type}`;
      if (type === 'bet-returned') {
        // Only the stack gets the chips back. `inFront` and `bet` stay as they were, so the check
        // at the end of the street still sees the full bet.
        stacks.set(seat, stacks.get(seat)! + amount);
        continue;
      }
      const front = inFront.get(seat) ?? 0;
      take(seat, amount);
      const left = stacks.get(seat)!;
      const total = front + amount;
      if (left < 0 || folded.has(seat)) return `${place} has no chips or cards`;
      if (type === 'fold') folded.add(seat);
      if (type === 'fold' && front >= bet) return `${place}s without a bet`;
      if (type === 'check' && front < bet) return `${place}s a bet`;
      // A call must reach the bet exactly, unless it takes the last chip.
      if (type === 'call' && total !== bet && left > 0) return `${place}s another amount`;
      if (type === 'bet' || type === 'raise') {
        if (total - bet < minRaise && left > 0) return `${place}s too little`;
        if (type === 'raise' && raiseTo !== total) return `${place}s to a wrong total`;
        // With a bet of 10 and a raise to 30 the step becomes 20, so the next raise must reach 50.
        // An all-in for less lifts the bet but leaves the step alone.
        minRaise = Math.max(minRaise, total - bet);
        bet = total;
      }
      inFront.set(seat, total);
    }
    const silent = [...inFront].find(([seat, front]) => front < bet && !folded.has(seat) && stacks.get(seat)! > 0);
    const others = players.filter(({ seat, cards }) => cards && !folded.has(seat));
    // Nobody has to answer once all others have folded. Nor is an answer due when no player has
    // the full bet in front of him, as when the big blind was all-in for less and the small blind
    // has put in less than a full blind.
    if (silent && others.length > 1 && bet === Math.max(...inFront.values()))
      return `hand ${id}, ${street}: seat ${silent[0]} did not answer`;
  }
  return null;
}
