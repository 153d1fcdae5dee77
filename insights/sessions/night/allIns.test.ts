/*
 * Checks hand analyses against exact results: all-in equity, what an all-in was worth, clashes at
 * showdown and bluffs on the river. For all-ins and collisions, players are described in short
 * form and recordOf turns them into the raw JSON that the readers take, so reading the record is
 * tested along with the sums. The other tests hand cards or bets straight to the functions. Most
 * expected numbers can be worked out by hand, but the simulated equities hang on the seed.
 */
import { describe, expect, test } from 'vitest';
import type { HandRecord } from '../../../handHistory/handRecord';
import { simulateAllInEquity } from './allInEquity';
import { computeHandAllInEv } from './allInEv';
import { isPureAir, type RiverBet, summarizeBluffs } from './bluffSuccess';
import { pickCollision, readCollision } from './showdownCollision';

/** Worked out by another program from the same rules: the order of the deck and of the draws fixes every digit. */
test('the same seed gives the same equity for ever', () => {
  // This is 1621.5 shares in 2000 runs: a pot split by two counts half, so the sum need not be
  // whole.
  expect(simulateAllInEquity(['Ah', 'Ad'], [['Kh', 'Kd']], [], 1, 2000)).toBe(0.81075);
  const others = [
    ['As', 'Kd'],
    ['Qs', 'Jc'],
  ];
  // The seed counts modulo 2^32.
  const multiway = simulateAllInEquity(['Qh', 'Jh'], others, ['Ah', '7h', '3c'], 2 ** 32 + 3, 3000);
  expect(multiway).toBe(1113.5 / 3000);
  // A card that stands there twice makes the set of codes smaller than the list, and Xd has no
  // code. Both give null before a board is drawn.
  expect(simulateAllInEquity(['Ah', 'Ah'], [['Kh', 'Kd']], [], 1)).toBe(null);
  expect(simulateAllInEquity(['Ah', 'Xd'], [['Kh', 'Kd']], [], 1)).toBe(null);
});

/**
 * The first player of a list becomes the hero, and chips left out mean 100. Who doesn't fold is
 * recorded as a call; `allin` marks the action whose street decides how much of the board counts
 * as known.
 */
type Player = { name: string; chips?: number; paid: number; cards?: string; folds?: boolean; allin?: boolean };

/** A record with what these analyses read. Chips are big blinds, and everybody acts once, on the street that is named. */
function recordOf(players: Player[], { pot, street = 'flop', board = 'Ks7d2c5h9s', won = 0 }: RecordOptions): string {
  const cardsOf = (text = '') => ({ card1: text.slice(0, 2), card2: text.slice(2) });
  const record = {
    players: players.map(({ name, cards }) => ({ name, pos: name, ...(cards && { cards: cardsOf(cards) }) })),
    playerChips: players.map(({ name, chips = 100, paid }, place) => ({
      name,
      chips,
      bb: chips,
      chipsAfter: chips - paid,
      hero: place === 0,
      winLoss: won,
    })),
    spoilers: [],
    actionScript: [
      { isNewStreet: true, street },
      ...players.map(({ chips = 100, paid, folds, allin }, playerIndex) => ({
        playerIndex,
        action: { type: folds ? 'fold' : 'call', allin, chipsAfter: chips - paid },
      })),
    ],
    board: Object.fromEntries((board.match(/../g) ?? []).map((card, place) => [`card${place + 1}`, card])),
    totalPot: { amount: pot, bb: pot },
  };
  // `satisfies` ties the keys to those of HandRecord but leaves the values free, so a misspelt
  // field fails the type check.
  return JSON.stringify(record satisfies { [Key in keyof HandRecord]?: unknown });
}
type RecordOptions = { pot: number; street?: string; board?: string; won?: number };

describe('what an all-in was worth', () => {
  // Aces against a hand that is drawing dead, so that every pot he is in for is his.
  const hero = { name: 'Hero', paid: 100, cards: 'AhAd', allin: true };
  // On the flop AsAc2d the hero has four aces, which no turn and river can beat for QcJd. The
  // equity is exactly 1, whatever the seed draws.
  const drawingDead = { name: 'Short', chips: 40, paid: 40, cards: 'QcJd', allin: true };
  const options = { board: 'AsAc2d3h4s', street: 'flop', won: 80 };

  test('a rest that nobody called comes back, and folded chips are won alone', () => {
    const folder = { name: 'Folder', paid: 80, folds: true };
    // Paid are 100, 40 and 80, which is 20 above the pot, so the hero's payment shrinks to 80. The
    // main pot takes 40 from each, 120 in all; the remaining 80 is his alone. That makes 120 + 80
    // - 80 = 120.
    const ev = computeHandAllInEv(7, recordOf([hero, drawingDead, folder], { ...options, pot: 200 }));
    expect(ev).toEqual({ actualBb: 80, evBb: 120, equity: 1 });
  });

  test('who folded has no part in the pot, although the room tells his cards', () => {
    const folder = { name: 'Folder', paid: 5, folds: true, cards: '7c7h' };
    const known = recordOf([{ ...hero, paid: 40 }, drawingDead, folder], { ...options, pot: 85 });
    const unknown = recordOf([{ ...hero, paid: 40 }, drawingDead, { ...folder, cards: '' }], { ...options, pot: 85 });
    expect(computeHandAllInEv(7, known)).toEqual(computeHandAllInEv(7, unknown));
    // One pot of 40 + 40 + 5 = 85, less the 40 he paid. The folder's chips count, but his cards
    // don't.
    expect(computeHandAllInEv(7, known)?.evBb).toBe(45);
  });

  // Each row breaks one condition. The river pot of 140 equals 100 + 40, so only the street rules
  // it out; a pot of 170 is 30 more than was paid, far beyond the tolerance of 3.4.
  test.each([
    ['unknown cards', recordOf([hero, { name: 'Short', paid: 100 }], { ...options, pot: 200 })],
    ['an all-in on the river', recordOf([hero, drawingDead], { ...options, street: 'river', pot: 140 })],
    ['chips that do not add up', recordOf([hero, drawingDead], { ...options, pot: 170 })],
    ['a damaged record', '{'],
  ])('%s leave the hand out', (_name, record) => expect(computeHandAllInEv(7, record)).toBe(null));
});

describe('collisions', () => {
  // A board left undefined falls back to the default of recordOf, Ks7d2c5h9s, on which sevens and
  // kings both make a set.
  const met = (hero: string, villain: string, bb: number, board?: string) =>
    readCollision(1, bb, recordOf([{ name: 'Hero', paid: 20, cards: hero }, ...others(villain)], { pot: 40, board }));
  // The third player folded the best hand.
  const others = (cards: string) => [
    { name: 'Villain', paid: 20, cards },
    { name: 'Folder', paid: 0, folds: true, cards: 'KhKd' },
  ];

  test('set over set, queens that are cracked, and queens that were behind all along', () => {
    expect(met('7h7c', 'KcKd', -20)).toMatchObject({ clashWord: 'set', lost: true, premiumPair: null, rarity: 52 });
    expect(met('QhQc', '7h7c', -10)).toMatchObject({
      heroHand: 'queens',
      villainHand: 'a set',
      premiumPair: 'cracked',
    });
    // Queens count as cracked when the sevens overtake them on the board, but as behind when they
    // met aces from the start.
    expect(met('QhQc', 'AhAc', -10)).toMatchObject({ heroHand: 'queens', villainHand: 'aces', premiumPair: 'behind' });
    expect(pickCollision([met('QhQc', '7h7c', -200)!, met('7h7c', 'KcKd', -20)!])?.heroHand).toBe('queens');
  });

  // The loss of 9.9 lies just under the 10 that is told above. In the last row both players hold
  // the same straight from nine to king.
  test.each([
    ['a small loss', 'QhQc', '7h7c', -9.9, undefined],
    ['a won boat over a flush', 'KcKd', 'As3s', 150, 'Ks7s7dTs2c'],
    ['two pair that loses', 'Kc7c', '2d2h', -50, undefined],
    ['a tie', 'QhJh', 'QcJc', 0, 'KsTd9c2h3s'],
  ])('%s is nothing to tell', (_name, hero, villain, bb, board) => expect(met(hero, villain, bb, board)).toBe(null));
});

test('a bluff has nothing but the board', () => {
  const board = (text: string) => text.match(/../g)!;
  expect(isPureAir(['As', 'Qs'], board('Kh7d2c5h9s'))).toBe(true);
  // The board alone has two pair here, so the answer is false although neither hole card pairs.
  expect(isPureAir(['As', 'Qs'], board('KhKd7c7h2s'))).toBe(false);
  expect(isPureAir(['As', '9c'], board('Kh7d2c5h9s'))).toBe(false);
  expect(isPureAir(['As', 'As'], board('Kh7d2c5h9s'))).toBe(null);
});

test('it takes six river bets or two bluff shoves', () => {
  const bet: RiverBet = { handId: 1, heroCards: ['As', 'Qs'], gotThrough: true, isShove: false, isBluff: true };
  const shove = { ...bet, isShove: true };
  const called = { ...shove, handId: 2, gotThrough: false };
  // Five bets with one shove miss both thresholds. The two shoves below suffice by themselves, and
  // the called one is the example.
  expect(summarizeBluffs([bet, bet, bet, bet, shove])).toBe(null);
  expect(summarizeBluffs([shove, called])).toMatchObject({
    riverBets: 2,
    shoveBluffs: 2,
    shoveBluffsThrough: 1,
    called: 1,
    example: { handId: 2, gotThrough: false, isShove: true },
  });
});
