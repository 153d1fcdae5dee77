/**
 * The strength of five to seven cards, given by their codes, as one number: the larger number is the stronger hand, equal
 * ones split the pot. The category stands in the bits from 20 up, from 0 for a high card to 8 for a straight flush. Below it
 * stand the ranks that decide, four bits each, the most important first (0 is a deuce, 12 an ace).
 */
export function rankCodes(codes: ArrayLike<number>, count = codes.length): number {
  if (count !== 7) return rankByMasks(codes, count);
  return rankSeven(codes[0]!, codes[1]!, codes[2]!, codes[3]!, codes[4]!, codes[5]!, codes[6]!);
}

/** The same for exactly seven cards, for the loops that rank millions of hands and need no list for them. */
export function rankSeven(a: number, b: number, c: number, d: number, e: number, f: number, g: number): number {
  const sum =
    CARD_WEIGHTS[a]! +
    CARD_WEIGHTS[b]! +
    CARD_WEIGHTS[c]! +
    CARD_WEIGHTS[d]! +
    CARD_WEIGHTS[e]! +
    CARD_WEIGHTS[f]! +
    CARD_WEIGHTS[g]!;
  const suit = FLUSH_SUITS[sum >>> RANK_SUM_BITS]!;
  if (suit === NO_FLUSH) return strengthBySum[sum & RANK_SUM_MASK] || fillTableFor(sum & RANK_SUM_MASK);
  return strengthOfFlush(
    rankIn(suit, a) |
      rankIn(suit, b) |
      rankIn(suit, c) |
      rankIn(suit, d) |
      rankIn(suit, e) |
      rankIn(suit, f) |
      rankIn(suit, g),
  );
}

/** The category of a strength, from 0 for a high card to 8 for a straight flush. */
export const categoryOfStrength = (strength: number) => strength >> 20;

/** The suit that has five cards or more, or -1. */
export function flushSuitOf(codes: ArrayLike<number>, count = codes.length): number {
  let suitCounts = 0x3333; // four bits for each suit, starting at 3: the fifth card sets the highest of them
  for (let i = 0; i < count; i++) suitCounts += 1 << ((codes[i]! & 3) << 2);
  const flushes = suitCounts & 0x8888;
  return flushes === 0 ? NO_FLUSH : topRank(flushes) >> 2;
}

const PAIR = 1 << 20;
const TWO_PAIR = 2 << 20;
const THREE_OF_A_KIND = 3 << 20;
const STRAIGHT = 4 << 20;
const FLUSH = 5 << 20;
const FULL_HOUSE = 6 << 20;
const FOUR_OF_A_KIND = 7 << 20;
const STRAIGHT_FLUSH = 8 << 20;

const NO_FLUSH = -1;
const WHEEL = 0b1_0000_0000_1111;

/**
 * Seven cards are looked up by the sum of their weights. These are the weights of the ranks, deuce first, each the smallest
 * that gives no two sets of ranks the same sum. The bits above that sum count the diamonds, the hearts and the spades.
 */
const RANK_WEIGHTS = [0, 1, 5, 22, 98, 453, 2031, 8698, 22854, 83661, 262349, 636345, 1479181];
const RANK_SUM_BITS = 23;
const RANK_SUM_MASK = (1 << RANK_SUM_BITS) - 1;
const SUIT_WEIGHTS = [0, 1, 8, 64];

const CARD_WEIGHTS = Int32Array.from(
  { length: 52 },
  (_, code) => RANK_WEIGHTS[code >> 2]! + (SUIT_WEIGHTS[code & 3]! << RANK_SUM_BITS),
);

const FLUSH_SUITS = Int8Array.from({ length: 512 }, (_, suitSum) => {
  const [diamonds, hearts, spades] = [suitSum & 7, (suitSum >> 3) & 7, suitSum >> 6];
  return [7 - diamonds - hearts - spades, diamonds, hearts, spades].findIndex(cards => cards >= 5);
});

// The 49,205 sums lie close together, so that the system hands out only 13 of these 32 MB.
const strengthBySum = new Int32Array(RANK_SUM_MASK + 1);
let isTableFilled = false;

/** No strength is 0, so a look-up that finds one is the first. Filling takes 10 ms, which many threads never have to pay. */
function fillTableFor(sum: number): number {
  if (!isTableFilled) addRank(0, 7, 0, 0, 0, 0, 0);
  isTableFilled = true;
  return strengthBySum[sum]!;
}

/** Enters every set of seven ranks that begins with the ranks chosen so far. */
function addRank(
  rank: number,
  cardsLeft: number,
  sum: number,
  held: number,
  pairs: number,
  trips: number,
  quads: number,
) {
  if (cardsLeft === 0) strengthBySum[sum] = strengthOfRanks(held, pairs, trips, quads);
  if (cardsLeft === 0 || rank === RANK_WEIGHTS.length) return;
  const bit = 1 << rank;
  for (let copies = 0; copies <= Math.min(4, cardsLeft); copies++) {
    addRank(rank + 1, cardsLeft - copies, sum, held, pairs, trips, quads);
    sum += RANK_WEIGHTS[rank]!;
    quads |= trips & bit;
    trips |= pairs & bit;
    pairs |= held & bit;
    held |= bit;
  }
}

function rankByMasks(codes: ArrayLike<number>, count: number): number {
  const flushSuit = flushSuitOf(codes, count);
  if (flushSuit !== NO_FLUSH) {
    let ranks = 0;
    for (let i = 0; i < count; i++) ranks |= rankIn(flushSuit, codes[i]!);
    return strengthOfFlush(ranks);
  }

  let [held, pairs, trips, quads] = [0, 0, 0, 0];
  for (let i = 0; i < count; i++) {
    const bit = 1 << (codes[i]! >> 2);
    quads |= trips & bit;
    trips |= pairs & bit;
    pairs |= held & bit;
    held |= bit;
  }
  return strengthOfRanks(held, pairs, trips, quads);
}

/** The bit of a card's rank, or 0 for a card of another suit. */
const rankIn = (suit: number, code: number) => ((code & 3) === suit ? 1 << (code >> 2) : 0);

function strengthOfFlush(ranks: number): number {
  const straightHigh = straightHighOf(ranks);
  return straightHigh >= 0 ? STRAIGHT_FLUSH | straightHigh : FLUSH | topRanks(ranks, 5);
}

/** The strength without a flush. Each argument has a bit for every rank held at least once, twice, three and four times. */
function strengthOfRanks(held: number, pairs: number, trips: number, quads: number): number {
  if (quads !== 0) return FOUR_OF_A_KIND | (topRank(quads) << 4) | topRank(held & ~quads);
  if (trips !== 0) {
    const trip = topRank(trips);
    const otherPairs = pairs & ~(1 << trip);
    if (otherPairs !== 0) return FULL_HOUSE | (trip << 4) | topRank(otherPairs);
  }
  const straightHigh = straightHighOf(held);
  if (straightHigh >= 0) return STRAIGHT | straightHigh;
  if (trips !== 0) return THREE_OF_A_KIND | (topRank(trips) << 8) | topRanks(held & ~trips, 2);
  if (pairs === 0) return topRanks(held, 5);

  const pair = topRank(pairs);
  const lowerPairs = pairs & ~(1 << pair);
  if (lowerPairs === 0) return PAIR | (pair << 12) | topRanks(held & ~pairs, 3);
  const secondPair = topRank(lowerPairs);
  return TWO_PAIR | (pair << 8) | (secondPair << 4) | topRank(held & ~(1 << pair) & ~(1 << secondPair));
}

/** The highest rank of the best straight, or -1. */
function straightHighOf(ranks: number): number {
  const highs = ranks & (ranks << 1) & (ranks << 2) & (ranks << 3) & (ranks << 4);
  if (highs !== 0) return topRank(highs);
  return (ranks & WHEEL) === WHEEL ? 3 : -1;
}

const topRank = (ranks: number) => 31 - Math.clz32(ranks);

/** The highest ranks, four bits each. */
function topRanks(ranks: number, count: number): number {
  let packed = 0;
  let left = ranks;
  for (let i = 0; i < count; i++) {
    const rank = topRank(left);
    packed = (packed << 4) | rank;
    left ^= 1 << rank;
  }
  return packed;
}
