/** A card as a number: the rank (0 is a deuce, 12 an ace) times four, plus the suit. */
export type CardNumber = number;

export const RANKS = '23456789TJQKA';
export const CARD_TEXTS = Array.from(RANKS).flatMap(rank => Array.from('cdhs', suit => rank + suit));

/** What a hand is worth: `score >> 20` is the place in this list, the lower hexadecimal digits are the ranks that decide. */
export const HAND_KINDS = [
  'high card',
  'pair',
  'two pair',
  'three of a kind',
  'straight',
  'flush',
  'full house',
  'four of a kind',
  'straight flush',
] as const;

/** The best five of five to seven cards as one number: the higher wins, equal ones split. */
export function scoreCards(cards: readonly CardNumber[]): number {
  // Sets of ranks, a bit for each: held at least once, twice, three times, four times.
  let once = 0;
  let twice = 0;
  let thrice = 0;
  let four = 0;
  suitRanks.fill(0);
  for (const card of cards) {
    const rank = 1 << (card >> 2);
    four |= thrice & rank;
    thrice |= twice & rank;
    twice |= once & rank;
    once |= rank;
    suitRanks[card & 3]! |= rank;
  }
  const flush = suitRanks.find(hasFiveRanks) ?? 0;
  const straightFlush = straightTop(flush);
  if (straightFlush) return (8 << 20) | straightFlush;
  if (four) return (7 << 20) | (top(four) << 4) | top(once ^ four);

  const pairs = twice ^ (1 << top(thrice));
  if (thrice && pairs) return (6 << 20) | (top(thrice) << 4) | top(pairs);
  if (flush) return (5 << 20) | tops(flush, 5);
  const straight = straightTop(once);
  if (straight) return (4 << 20) | straight;
  if (thrice) return (3 << 20) | (top(thrice) << 8) | tops(once ^ thrice, 2);
  if (!twice) return tops(once, 5);

  const pair = 1 << top(twice);
  const second = twice ^ pair;
  if (!second) return (1 << 20) | (top(pair) << 12) | tops(once ^ pair, 3);
  return (2 << 20) | (top(pair) << 8) | (top(second) << 4) | top(once ^ pair ^ (1 << top(second)));
}

const suitRanks = new Uint16Array(4);

const top = (ranks: number) => 31 - Math.clz32(ranks);

function tops(ranks: number, count: number): number {
  let digits = 0;
  for (let left = ranks, i = 0; i < count; i++) {
    digits = (digits << 4) | top(left);
    left ^= 1 << top(left);
  }
  return digits;
}

function hasFiveRanks(ranks: number): boolean {
  let left = ranks;
  for (let i = 0; i < 4; i++) left &= left - 1;
  return left !== 0;
}

/** The highest rank of a straight, 0 without one. An ace also counts below the deuce. */
function straightTop(ranks: number): number {
  const withLowAce = (ranks << 1) | (ranks >> 12);
  const starts = withLowAce & (withLowAce >> 1) & (withLowAce >> 2) & (withLowAce >> 3) & (withLowAce >> 4);
  return starts ? top(starts) + 3 : 0;
}
