/*
 * Runs whole hand texts through `processHands` and checks the records that come out: pots, stacks,
 * positions, the hero's summary and the order of hands. Most tests give stacks and a play to
 * `recordOf`, which wraps them in a full text with `handText` and takes the first record. The
 * expected amounts follow from the play lines, as the summary of each text states a pot of $0.
 */
import { afterEach, expect, test, vi } from 'vitest';
import type { HandRecord, ScriptAction } from './handRecord';
import { processHands } from './processHands';

/** A PokerStars hand at $1/$2. The button sits in seat 1; stacks are given by name in the order of the seats. */
function handText({
  stacks = {},
  play = '',
  id = 1,
  game = "Hold'em No Limit",
  second = 9,
}: {
  stacks?: Record<string, number>;
  play?: string;
  id?: number;
  game?: string;
  /**
   * One digit, 0 to 9: the template writes a 0 in front of it, so 10 would give "18:07:010".
   */
  second?: number;
}): string {
  const seats = Object.entries(stacks).map(([name, chips], index) => `Seat ${index + 1}: ${name} ($${chips} in chips)`);
  // Tests indent their play to suit the code around it; the replace takes those spaces off, so
  // that each line starts as in a real file.
  return `PokerStars Hand #${id}: ${game} ($1/$2 USD) - 2024/03/05 18:07:0${second} ET
Table 'Ariel' 6-max Seat #1 is the button
${seats.join('\n')}
${play.trim().replace(/^ +/gm, '')}
*** SUMMARY ***
Total pot $0 | Rake $0`;
}

/**
 * When the hand is skipped this is undefined, and the test fails at its first look into the
 * record.
 */
const recordOf = (stacks: Record<string, number>, play: string) => processHands(handText({ stacks, play }))[0]!;

/** The actions of one player: "raise 8" and so on. */
const actionsOf = ({ actionScript, playerChips }: HandRecord, name: string) =>
  actionScript
    .filter((entry): entry is ScriptAction => !entry.isNewStreet && playerChips[entry.playerIndex]!.name === name)
    .map(({ action }) => action);

// Gives `console.warn` back even after a failed test, so that later tests don't run with a silent
// one.
afterEach(() => vi.restoreAllMocks());

test('every action knows pot, stacks, size and level', () => {
  const record = recordOf(
    { ann: 100, Hero: 100, bob: 100, eve: 0.5 },
    `Hero: posts small blind $1
     bob: posts big blind $2
     *** HOLE CARDS ***
     Dealt to Hero [8c 9h]
     ann: raises $4 to $6
     Hero: folds
     bob: raises $12 to $18
     ann: calls $12
     *** FLOP *** [Ah Kh Kd]
     bob: bets $18.50
     ann: raises $37 to $55.50
     bob: folds
     Uncalled bet ($37) returned to ann
     ann collected $74 from pot`,
  );
  // eve sits out: she is no player of this hand, but the text had her.
  expect(record.playerChips.map(({ name, pos, winLoss }) => [name, pos, winLoss])).toEqual([
    ['Hero', 'SB', -1],
    ['bob', 'BB', -36.5],
    ['ann', 'BU', 37.5],
  ]);
  expect(record.raw.seats).toHaveLength(4);
  // Each pot is the one at the start of its street. Preflop 1 + 2 = 3 grows by 6, 16 and 12 to 37;
  // on the flop 18.50 and 55.50 come in and 37 goes back, which leaves 74.
  expect(record.header.pots).toEqual({ preflop: 3, flop: 37, turn: 74, river: 74, showdown: 74 });

  // Bob has 2 in front and raises to 18, so he pays 16: the pot goes from 9 to 25 and his stack
  // from 98 to 82. The ratio is 18 to the last bet of 6, and the level is 3 because the big blind
  // counts as 1.
  const [threeBet, flopBet] = actionsOf(record, 'bob');
  expect(threeBet).toEqual({
    type: 'raise',
    ratio: 3,
    allin: false,
    amount: 16,
    pot: 9,
    potAfter: 25,
    chips: 98,
    chipsAfter: 82,
    bet: 3,
    chipsInFront: 18,
  });
  // The level starts at 1 again on each street. A bet is measured against the pot, 18.50 / 37, but
  // a raise against the last bet, 55.50 / 18.50.
  expect(flopBet).toMatchObject({ ratio: 0.5, bet: 1 });
  expect(actionsOf(record, 'ann')[2]).toMatchObject({ type: 'raise', amount: 55.5, ratio: 3, bet: 2, chips: 82 });

  // Dealt as 8c 9h: the higher card is put first.
  expect(record.preflopSummary).toEqual({ cards: { card1: '9h', card2: '8c' }, pos: 'SB', heroPreflopSummary: 'F' });
  expect(record.info).toMatchObject({
    potType: '3bp',
    effStack: 50,
    isHero3BOpp: true,
    isHero3B: false,
    isTwoTones: true,
    isPaired: true,
    isBroadway: true,
    highestCard: 'A',
    sawFlop: false,
    sawShowdown: false,
  });
});

test('who is all-in by posting keeps his cards, his position and his winnings, and made no decision', () => {
  const record = recordOf(
    { ann: 100, bob: 100, Hero: 1.5 },
    `bob: posts small blind $1
     Hero: posts big blind $1.50 and is all-in
     *** HOLE CARDS ***
     Dealt to Hero [Ah Ac]
     ann: folds
     bob: calls $0.50
     *** SHOW DOWN ***
     bob: shows [Kd Ks] (a pair of Kings)
     Hero: shows [Ah Ac] (a pair of Aces)
     Hero collected $3 from pot`,
  );
  // He has no preflop action, so his place comes from the seats and the posted blind, not from an
  // order of play.
  expect(record.preflopSummary).toEqual({ cards: { card1: 'Ah', card2: 'Ac' }, pos: 'BB', heroPreflopSummary: '' });
  expect(record.info).toMatchObject({ heroWinning: 1.5, isVPIP: false, sawShowdown: true });
  // Posts are no actions of the script, so the collect is his only one. It takes the whole pot of
  // 3, hence `winall`.
  expect(actionsOf(record, 'Hero')).toMatchObject([
    { type: 'collect', amount: 3, chips: 0, chipsAfter: 3, winall: true },
  ]);
});

test('a hand without any decision is kept', () => {
  const record = recordOf(
    { Hero: 1, bob: 1 },
    `Hero: posts small blind $1 and is all-in
     bob: posts big blind $1 and is all-in
     *** HOLE CARDS ***
     Dealt to Hero [Ah Ac]
     *** SHOW DOWN ***
     Hero: shows [Ah Ac] (a pair of Aces)
     bob: shows [Kd Ks] (a pair of Kings)
     Hero collected $2 from pot`,
  );
  expect(record.preflopSummary.heroPreflopSummary).toBe('');
  // Between two players the big blind is listed first, as he acts first after the flop.
  expect(record.playerChips.map(({ name, pos, winLoss }) => [name, pos, winLoss])).toEqual([
    ['bob', 'BB', -1],
    ['Hero', 'SB', 1],
  ]);
});

// Both cases start with 3 from the regular blinds. With both blinds ann has paid 3, but only 2
// count: raising to 6 costs 4. With the straddle she pays 12 - 4 = 8, while the amount shown is
// the full 12.
test.each([
  {
    name: 'both blinds of a late player: the small one is dead, the big one counts',
    posts: 'ann: posts small & big blinds $3',
    play: 'ann: raises $4 to $6',
    raise: { amount: 4, chips: 97, chipsAfter: 93, pot: 6, potAfter: 10, chipsInFront: 6 },
    lost: -7,
  },
  {
    name: 'a straddle does not count as in front, and is paid only once',
    posts: 'ann: posts straddle $4',
    play: 'ann: raises $8 to $12',
    raise: { amount: 12, chips: 96, chipsAfter: 88, pot: 7, potAfter: 15, chipsInFront: 12 },
    lost: -12,
  },
])('$name', ({ posts, play, raise, lost }) => {
  const record = recordOf(
    { Hero: 100, bob: 100, eve: 100, ann: 100 },
    `bob: posts small blind $1
     eve: posts big blind $2
     ${posts}
     *** HOLE CARDS ***
     ${play}
     Hero: raises $20 to $40
     bob: folds
     eve: folds
     ann: folds
     Uncalled bet ($28) returned to Hero
     Hero collected $20 from pot`,
  );
  expect(actionsOf(record, 'ann')[0]).toMatchObject(raise);
  // She folds later, so she loses all she put in: 3 + 4 = 7, or 4 + 8 = 12.
  expect(record.playerChips.find(({ name }) => name === 'ann')).toMatchObject({ winLoss: lost, pos: 'CO' });
  expect(record.actionScript[0]).toEqual({ isNewStreet: true, street: 'posts' });
});

/**
 * Without a "Dealt to" line, so that a test can add one and make Hero the hero, or leave him a
 * stranger.
 */
const WALK = `bob: posts small blind $1
  Hero: posts big blind $2
  *** HOLE CARDS ***
  ann: folds
  bob: folds
  Uncalled bet ($1) returned to Hero
  Hero collected $2 from pot`;

test('a walk is no decision and no showdown', () => {
  const { info, preflopSummary, totalPot } = recordOf(
    { ann: 100, bob: 100, Hero: 100 },
    `${WALK}\nDealt to Hero [2c 7d]`,
  );
  expect(preflopSummary).toMatchObject({ pos: 'BB', heroPreflopSummary: 'W' });
  // Hero posts 2, gets 1 back and collects 2: he wins 1, half a big blind.
  expect(info).toMatchObject({
    potType: 'walk',
    isVPIP: false,
    sawShowdown: false,
    heroWinning: 1,
    heroWinningBB: 0.5,
  });
  // Both blinds, 1 + 2, still with the dollar that is returned.
  expect(totalPot).toEqual({ amount: 3, bb: 1.5 });
});

test('a hand that was only watched has no hero', () => {
  const { info, preflopSummary, playerChips } = recordOf({ ann: 100, bob: 100, Hero: 100 }, WALK);
  // `toEqual` passes over undefined properties, so this holds whether `cards` and `pos` are
  // missing or undefined.
  expect(preflopSummary).toEqual({ heroPreflopSummary: 'F' });
  expect(info).toMatchObject({ heroPos: '', heroSeatIndex: -1, effStack: 0.01, heroWinning: 0, isVPIP: false });
  expect(playerChips.some(({ hero }) => hero)).toBe(false);
});

test('a cash-out is paid by the room, beside the pot', () => {
  const record = recordOf(
    { Hero: 100, bob: 100 },
    `Hero: posts small blind $1
     bob: posts big blind $2
     *** HOLE CARDS ***
     Dealt to Hero [Ah Ac]
     Hero: raises $98 to $100 and is all-in
     bob: calls $98 and is all-in
     Hero: Receives Cashout ($150.50)
     *** SHOW DOWN ***
     Hero: shows [Ah Ac] (a pair of Aces)
     bob: shows [Kh Kc] (three of a kind, Kings)
     bob collected $200 from pot`,
  );
  // Hero wins 150.50 - 100 although bob collects the full 200, so the payouts together exceed the
  // pot. No board was dealt, so there is no highest card.
  expect(record.info).toMatchObject({ heroCashedOut: true, heroWinning: 50.5, potType: 'aipf', highestCard: '' });
});

test('hands stand in the order of time, and a bad one costs only itself', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const stacks = { ann: 100, bob: 100, Hero: 100 };
  const texts = [
    handText({ stacks, play: WALK, id: 1, second: 5 }),
    handText({ stacks, play: WALK, id: 2, game: 'Omaha Pot Limit' }),
    handText({ stacks, play: WALK, id: 3, second: 1 }),
    handText({ stacks, play: WALK, id: 4, second: 1 }),
    handText({ stacks, play: WALK, id: 5 }).replace('2024/03/05', '2024/02/31'),
  ];
  const records = processHands(texts.join('\n\n\n'));
  // The hand without a valid date comes first, hands 3 and 4 of the same second keep their order
  // in the text, and the index counts only the hands that were kept.
  expect(records.map(({ header, indexInCollection }) => [header.handid, indexInCollection])).toEqual([
    ['5', 0],
    ['3', 1],
    ['4', 2],
    ['1', 3],
  ]);
  expect(records[0]!.header.timestamp).toBeNull();
  // The 1 is the place in the text, counted from 0, and not the hand's number, which is 2. The
  // impossible date, February 31, brings no warning.
  expect(warn.mock.calls).toEqual([["[processHands] Skipping hand 1: The game is omaha, not hold'em"]]);
  expect(processHands('a shopping list')).toEqual([]);
});
