/*
 * Plays hands of betting from posts and choices, then compares what the next player may do, the
 * chips left and the pots with worked-out numbers. The fixed cases go through `playOn`, which
 * chains `startBetting`, `move` and `endStreet`, handing the betting from one to the next. Pots
 * are made only after a street has ended, since the uncalled bet must be back first. The last test
 * plays random openings and checks rules that hold whatever is chosen.
 */
import { expect, test } from 'vitest';
import { createRandom, type Random } from '../testing/hands/random';
import { type Betting, type Choice, endStreet, legalMoves, move, type Opening, startBetting } from './betting';
import { makePots, potSize, sharePot, uncalledBet } from './pots';

type Post = Opening['posts'][number];
const post = (player: number, type: Post['type'], amount: number): Post => ({ player, type, amount });
/**
 * The highest place has the button: with three players place 2 opens before the flop, and place 0
 * begins after it.
 */
const BLINDS = [post(0, 'sb', 5), post(1, 'bb', 10)];
/** Between two the small blind has the button, so he comes last. */
const TWO_BLINDS = [post(1, 'sb', 5), post(0, 'bb', 10)];

/**
 * Ends a street as soon as nobody is left to act, so one list of choices may run over several
 * streets. The check before the loop is for posts that leave nobody to act: with stacks 3 and 1000
 * and antes of 5, the hand is over before any choice.
 */
function playOn(stacks: number[], posts: Post[], choices: Choice[]): Betting {
  let { betting } = startBetting({ stacks, bigBlind: 10, posts });
  if (betting.toAct.length === 0) betting = endStreet(betting).betting;
  for (const choice of choices) {
    betting = move(betting, choice).betting;
    if (betting.toAct.length === 0) betting = endStreet(betting).betting;
  }
  return betting;
}

const A = 1000;
const LIMPED: Choice[] = ['call', 'call', 'call'];

// Two short all-ins, traced: the raise to 30 tops the blind by 20, so 20 stays the least raise.
// The all-ins to 42 and 52 top the bet by only 12 and 10, but the first raiser, who answered 30,
// now faces 22 more. That is at least 20, so he may raise again, to 52 + 20 = 72 or more.
test.each<[string, number[], Post[], Choice[], next: number, call: number, raiseTo: [number, number] | null]>([
  ['the player behind the big blind opens', [A, A, A, A], BLINDS, [], 2, 10, [20, A]],
  ['the big blind may raise who only called', [A, A, A], BLINDS, ['call', 'call'], 1, 0, [20, A]],
  [
    'the flop begins left of the button, with small bets again',
    [A, A, A],
    BLINDS,
    [30, 'call', 'call'],
    0,
    0,
    [10, 970],
  ],
  ['of two players the button opens', [A, A], TWO_BLINDS, [], 1, 5, [20, A]],
  ['of two players the button acts last on the flop', [A, A], TWO_BLINDS, ['call', 'call'], 0, 0, [10, 990]],
  ['a raise tops the bet by as much as the one before', [A, A, A], BLINDS, [35], 0, 30, [60, A]],
  ['the least raise is all that he has', [50, A, A], BLINDS, [35], 0, 30, [50, 50]],
  ['a short all-in opens nothing for who has raised', [A, 45, A], BLINDS, [30, 'call', 45], 2, 15, null],
  ['nor for who has called', [A, 45, A], BLINDS, [30, 'call', 45, 'call'], 0, 15, null],
  ['who has not acted may raise a short all-in', [45, A, A], BLINDS, [30, 45], 1, 35, [65, A]],
  ['two short all-ins together open it', [52, A, A, 42], BLINDS, [30, 42, 52, 'call'], 2, 22, [72, A]],
  ['a short bet is topped by a whole big blind', [A, 17, A], BLINDS, [...LIMPED, 'call', 7], 2, 7, [17, 990]],
  ['and opens nothing for who has checked', [A, 17, A], BLINDS, [...LIMPED, 'call', 7, 'call'], 0, 7, null],
  ['a short big blind costs the whole one', [A, 6, A], BLINDS, [], 2, 10, [20, A]],
  ['nobody raises who is alone with all-ins', [A, 6, A], BLINDS, ['fold'], 0, 5, null],
  ['a straddle is the bet to raise', [A, A, A, A], [...BLINDS, post(2, 'straddle', 20)], [], 3, 20, [40, A]],
  ['who straddles from a blind adds to it', [A, A, A, A], [...BLINDS, post(1, 'straddle', 10)], [], 2, 20, [40, A]],
  [
    'a late player posts both blinds, and one of them counts',
    [A, A, A, A],
    [...BLINDS, post(3, 'dead', 5), post(3, 'bb', 10)],
    ['fold'],
    3,
    0,
    [20, 995],
  ],
  ['antes alone are no bet', [A, A, A], [0, 1, 2].map(player => post(player, 'ante', 20)), [], 0, 0, [10, 980]],
])('%s', (_name, stacks, posts, choices, next, call, raiseTo) => {
  const betting = playOn(stacks, posts, choices);
  // Null, for no raise allowed, can't be destructured. The empty list leaves both names undefined,
  // and the expectation below then passes null on.
  const [least, most] = raiseTo ?? [];
  expect(betting.toAct[0]).toBe(next);
  expect(legalMoves(betting)).toEqual({ call, raiseTo: raiseTo && { least, most } });
});

// The first case, traced: before the flop the stakes are 100, 300, 300 and 300. Place 2 bets 200
// more, place 3 folds, and the 200 goes back, which leaves place 2 with 700. The main pot takes
// 100 from each of the four, the side pot 200 from each of three, the folded player's money
// included.
test.each<[string, number[], Post[], Choice[], chips: number[], pots: [number, number[]][]]>([
  [
    'side pots keep the money of who folded, and the last bet goes back',
    [100, 300, A, A],
    BLINDS,
    [300, 'call', 'call', 'call', 200, 'fold'],
    [0, 0, 700, 700],
    [
      [400, [0, 1, 2]],
      [600, [1, 2]],
    ],
  ],
  ['all fold to the big blind', [A, A, A], BLINDS, ['fold', 'fold'], [995, 995, A], [[10, [1]]]],
  ['a call of a short big blind goes back in part', [A, 6, A], BLINDS, ['fold', 'call'], [994, 0, A], [[12, [0, 1]]]],
  [
    'who is all-in by the ante plays for the antes',
    [3, A, A],
    [...[0, 1, 2].map(player => post(player, 'ante', 5)), ...BLINDS],
    ['call', 'call'],
    [0, 985, 985],
    [
      [9, [0, 1, 2]],
      [24, [1, 2]],
    ],
  ],
  [
    'of two players one is all-in by the ante, and the rest of the other goes back',
    [3, A],
    [post(0, 'ante', 5), post(1, 'ante', 5), ...TWO_BLINDS],
    [],
    [0, 997],
    [[6, [0, 1]]],
  ],
  [
    'one ante for all belongs to the main pot, whoever paid it',
    [A, 30, A],
    [...BLINDS, post(1, 'dead', 10)],
    [100, 'call', 'call'],
    [900, 0, 900],
    [
      [70, [0, 1, 2]],
      [160, [0, 2]],
    ],
  ],
  [
    'who folds without a bet to answer leaves his money to those who stay',
    [A, 3, A],
    [...BLINDS, post(2, 'bb', 10)],
    ['fold'],
    [995, 0, 990],
    [
      [9, [0, 1]],
      [9, [0]],
    ],
  ],
])('%s', (_name, stacks, posts, choices, chips, pots) => {
  const { players } = playOn(stacks, posts, choices);
  expect(players.map(player => player.chips)).toEqual(chips);
  expect(makePots(players).map(({ amount, contenders }) => [amount, contenders])).toEqual(pots);
});

test('a size is made legal, and a wish to raise against the rules is a call', () => {
  const { betting } = startBetting({ stacks: [A, 45, A], bigBlind: 10, posts: BLINDS });
  const actionOf = (from: Betting, choice: Choice) => move(from, choice).action;
  // `move` leaves the betting it gets unchanged, so both sizes are tried from the same one. 11 is
  // below the least raise, 10 + 10, and becomes 20.
  expect(actionOf(betting, 11)).toEqual({ type: 'raise', amount: 20, raiseBy: 10, raiseTo: 20, isAllIn: false });
  expect(actionOf(betting, 5000)).toMatchObject({ raiseTo: A, isAllIn: true });
  // Place 2 raised to 30, and the all-in to 45 adds only 15 of the 20 needed to let him raise
  // again.
  const shortAllIn = playOn([A, 45, A], BLINDS, [30, 'call', 45]);
  expect(actionOf(shortAllIn, 500)).toEqual({ type: 'call', amount: 15, isAllIn: false });
  expect(actionOf(playOn([A, A, A], BLINDS, LIMPED), 3)).toEqual({ type: 'bet', amount: 10, isAllIn: false });
});

test('the best hands share a pot, and odd chips go to the first left of the button', () => {
  const pot = { amount: 101, contenders: [1, 2, 4] };
  const shares = (strengths: number[]) => sharePot(pot, strengths).map(({ player, amount }) => [player, amount]);
  // The 9s belong to places 0 and 3, which don't contend for this pot. 101 in three parts is 33
  // each with 2 left over, so the first two winners get 34.
  expect(shares([9, 5, 5, 9, 5])).toEqual([
    [1, 34],
    [2, 34],
    [4, 33],
  ]);
  expect(shares([9, 5, 6, 9, 4])).toEqual([[2, 101]]);
});

test('whatever is played, no chip gets lost, every bet is answered, and nobody acts twice without a raise', () => {
  const random = createRandom(1);
  for (let hand = 0; hand < 1000; hand++) {
    const opening = randomOpening(random);
    const chipsOf = ({ players }: Betting) => potSize(players) + players.reduce((sum, { chips }) => sum + chips, 0);
    const allChips = opening.stacks.reduce((sum, chips) => sum + chips, 0);
    let { betting } = startBetting(opening);
    for (let street = 0; street < 4; street++) {
      // The places that have acted since the last bet or raise. It is emptied before the check, so
      // the raiser himself counts as the first to have answered.
      let answered = new Set<number>();
      while (betting.toAct.length > 0) {
        const place = betting.toAct[0]!;
        const { raiseTo } = legalMoves(betting);
        // Null when no raise is allowed; the choice below then becomes a call.
        const size = raiseTo && random.pick([raiseTo.least, random.between(raiseTo.least, raiseTo.most), raiseTo.most]);
        const { betting: after, action } = move(betting, random.pick(['fold', 'call', 'call', size ?? 'call']));
        if (action.type === 'bet' || action.type === 'raise') answered = new Set();
        expect(answered.has(place)).toBe(false);
        expect(betting.players[place]).toMatchObject({ hasFolded: false });
        expect(after.players[place]!.chips).toBeGreaterThanOrEqual(0);
        expect(chipsOf(after)).toBe(allChips);
        answered.add(place);
        betting = after;
      }
      // Runs even when the hand is decided: nobody has to act then, and nothing more goes back.
      betting = endStreet(betting).betting;
      const live = betting.players.filter(({ hasFolded }) => !hasFolded);
      const most = Math.max(...live.map(({ staked }) => staked));
      // After a street, whoever stays in with less at stake than the highest must be all-in.
      expect(live.filter(({ staked, chips }) => staked < most && chips > 0)).toEqual([]);
    }
    const pots = makePots(betting.players);
    expect(uncalledBet(betting.players)).toBeNull();
    expect(pots.reduce((sum, { amount }) => sum + amount, 0)).toBe(potSize(betting.players));
    expect(pots.every(({ contenders }) => contenders.length > 0)).toBe(true);
  }
});

/** Short and deep stacks, with all that may be posted. */
function randomOpening(random: Random): Opening {
  // Stacks of 1 or 4 can't cover the larger posts, so some players are all-in before anybody acts.
  const stacks = Array.from({ length: random.between(2, 10) }, () => random.pick([1, 4, 7, 12, 30, 100, 1000]));
  const blinds = stacks.length === 2 ? TWO_BLINDS : BLINDS;
  const ante = random.pick([0, 0, 2, 5]);
  const straddle = stacks.length > 3 && random.chance(0.2) ? [post(2, 'straddle', 20)] : [];
  const late = stacks.length > 4 && random.chance(0.3) ? [post(4, 'dead', 5), post(4, 'bb', 10)] : [];
  const antes = stacks.map((_, player) => post(player, 'ante', ante));
  // The order matters: antes are taken first and may leave too little for a blind, and the late
  // big blind must follow the real one, because `startBetting` lets the action begin behind the
  // first it finds.
  return { stacks, bigBlind: 10, posts: [...antes, ...blinds, ...late, ...straddle] };
}
