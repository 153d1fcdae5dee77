import type { Runout } from './rangeEquity';

/** Two ranges on every way to complete a board. */
export type RangeMatch = {
  /** The codes of the cards of each combo that either range has, the smaller one first. */
  low: Uint8Array;
  high: Uint8Array;
  /** How much of it each range has. */
  hero: Float64Array;
  villain: Float64Array;
  /** A row for each combo and a column for each runout; -1 where a card would be there twice. */
  strengths: Int32Array;
};

/** What each combo wins on average from those of the other range that it can meet, and their weight. */
export type EquitySums = { won: Float64Array; met: Float64Array };
export type MatchSums = { hero: EquitySums; villain: EquitySums };

/**
 * Both ranges against each other, without looking at every pair. On each runout the combos are sorted by strength, and what
 * lies below a combo is known from running sums by card.
 *
 * A pair counts the runouts that neither of the two blocks, so the sums are kept by the number of blocked runouts. That takes
 * a runout twice off a pair when each blocks it with one of its cards. A second sum makes up for it, exactly for pairs that
 * share one such runout; the few that share more are counted one by one.
 *
 * Null when combos block so many runouts that a pair may have none left.
 */
export function sweepRanges(match: RangeMatch, runouts: readonly Runout[]): MatchSums | null {
  const count = runouts.length;
  const blocked = blockedBy(match, count);
  // What every combo blocks needs no sums of its own: on the turn that is all.
  const least = blocked.reduce((a, b) => Math.min(a, b), count);
  const groups = blocked.reduce((a, b) => Math.max(a, b), least) - least + 1;
  const most = count - 2 * least;
  if (most <= 2 * (groups - 1)) return null;

  const sums = { hero: metBy(match, match.villain), villain: metBy(match, match.hero) };
  const sweep: Sweep = {
    match,
    groups,
    group: blocked.map(own => own - least),
    most,
    partners: partnersOf(runouts),
    total: new Float64Array(2 * groups),
    byCard: new Float64Array(52 * 2 * groups),
    byPartner: new Float64Array(52 * 2 * groups),
    shares: Float64Array.from({ length: 2 * groups }, (_, own) => 1 / (most - own)),
    makeUps: Float64Array.from({ length: 2 * groups }, (_, own) => -1 / ((most - own) * (most - own + 1))),
  };
  const [order, spare] = [makeOrder(blocked.length), makeOrder(blocked.length)];
  for (let runout = 0; runout < count; runout++) {
    sortByStrength(match, runout, count, order, spare);
    addRunout(sweep, order, sums);
  }
  countOddPairs(sweep, count, sums);
  return sums;
}

type Sweep = {
  match: RangeMatch;
  /** How many runouts a combo blocks beyond those that every combo does, and how many such numbers there are. */
  group: Uint8Array;
  groups: number;
  /** The runouts that a pair can have left. */
  most: number;
  partners: Partners;
  // The weights below a combo, by group, the hero's and the villain's beside each other.
  total: Float64Array;
  byCard: Float64Array;
  byPartner: Float64Array;
  /** What a runout counts for a pair, by the sum of its groups, and what changes when both block one together. */
  shares: Float64Array;
  makeUps: Float64Array;
};

/** The cards with which each card makes up a runout: those of a card stand from its place in `starts` to the next one's. */
type Partners = { starts: Uint16Array; cards: Uint8Array };

function partnersOf(runouts: readonly Runout[]): Partners {
  const partners: number[][] = Array.from({ length: 52 }, () => []);
  for (const [card, other] of runouts) {
    if (card === undefined || other === undefined) continue;
    partners[card]!.push(other);
    partners[other]!.push(card);
  }
  const starts = new Uint16Array(53);
  for (let card = 0; card < 52; card++) starts[card + 1] = starts[card]! + partners[card]!.length;
  return { starts, cards: Uint8Array.from(partners.flat()) };
}

function blockedBy({ low, strengths }: RangeMatch, count: number): Uint8Array {
  const blocked = new Uint8Array(low.length);
  for (let combo = 0, place = 0; combo < low.length; combo++) {
    for (let runout = 0; runout < count; runout++) if (strengths[place++]! < 0) blocked[combo]!++;
  }
  return blocked;
}

function metBy({ low, high }: RangeMatch, others: Float64Array): EquitySums {
  const byCard = new Float64Array(52);
  let total = 0;
  for (let i = 0; i < low.length; i++) {
    total += others[i]!;
    byCard[low[i]!]! += others[i]!;
    byCard[high[i]!]! += others[i]!;
  }
  const met = others.map((twin, i) => {
    const weight = total - byCard[low[i]!]! - byCard[high[i]!]! + twin;
    return weight < total * 1e-12 ? 0 : weight; // what rounding leaves of nothing
  });
  return { won: new Float64Array(low.length), met };
}

/** The combos that can be there on one runout, weakest first, and how strong each of them is. */
type Order = { length: number; combos: Uint16Array; strengths: Int32Array };

const makeOrder = (size: number): Order => ({
  length: 0,
  combos: new Uint16Array(size),
  strengths: new Int32Array(size),
});

const DIGIT_BITS = 12; // two digits hold a strength
const DIGIT_MASK = (1 << DIGIT_BITS) - 1;
const [lowStarts, highStarts] = [new Uint16Array(DIGIT_MASK + 2), new Uint16Array(DIGIT_MASK + 2)];

/** Sorts digit by digit, which is much quicker than a sort that compares. */
function sortByStrength({ strengths, low }: RangeMatch, runout: number, count: number, order: Order, spare: Order) {
  lowStarts.fill(0);
  highStarts.fill(0);
  let length = 0;
  for (let combo = 0, place = runout; combo < low.length; combo++, place += count) {
    const strength = strengths[place]!;
    if (strength < 0) continue;
    order.combos[length] = combo;
    order.strengths[length++] = strength;
    lowStarts[(strength & DIGIT_MASK) + 1]!++;
    highStarts[(strength >> DIGIT_BITS) + 1]!++;
  }
  order.length = length;
  moveByDigit(order, spare, lowStarts, 0);
  moveByDigit(spare, order, highStarts, DIGIT_BITS);
}

/** `starts` has the number of combos with each digit, one place later. */
function moveByDigit(from: Order, to: Order, starts: Uint16Array, shift: number) {
  for (let digit = 1; digit < starts.length; digit++) starts[digit]! += starts[digit - 1]!;
  for (let i = 0; i < from.length; i++) {
    const strength = from.strengths[i]!;
    const place = starts[(strength >> shift) & DIGIT_MASK]!++;
    to.combos[place] = from.combos[i]!;
    to.strengths[place] = strength;
  }
  to.length = from.length;
}

/** Adds to each combo what it wins on one runout. */
function addRunout(sweep: Sweep, { length, combos, strengths }: Order, { hero, villain }: MatchSums) {
  const { match, group, groups, total, byCard, byPartner, shares, makeUps, partners } = sweep;
  const hasPartners = partners.cards.length > 0;
  total.fill(0);
  byCard.fill(0);
  byPartner.fill(0);
  for (let start = 0, end = 0; start < length; start = end) {
    while (end < length && strengths[end] === strengths[start]) addHalf(sweep, combos[end++]!);
    for (let i = start; i < end; i++) {
      const combo = combos[i]!;
      const low = 2 * groups * match.low[combo]!;
      const high = 2 * groups * match.high[combo]!;
      let [heroWon, villainWon] = [0, 0];
      for (let other = 0, at = 0, pair = group[combo]!; other < groups; other++, at += 2, pair++) {
        const share = shares[pair]!;
        villainWon += share * (total[at]! - byCard[low + at]! - byCard[high + at]!);
        heroWon += share * (total[at + 1]! - byCard[low + at + 1]! - byCard[high + at + 1]!);
        if (!hasPartners) continue;
        const makeUp = makeUps[pair]!;
        villainWon += makeUp * (byPartner[low + at]! + byPartner[high + at]!);
        heroWon += makeUp * (byPartner[low + at + 1]! + byPartner[high + at + 1]!);
      }
      hero.won[combo]! += heroWon;
      villain.won[combo]! += villainWon;
    }
    for (let i = start; i < end; i++) addHalf(sweep, combos[i]!);
  }
}

/** Half of a combo counts for those that it ties with, and all of it for those that beat it. */
function addHalf({ match, group, groups, total, byCard, byPartner, partners }: Sweep, combo: number) {
  const [hero, villain] = [match.hero[combo]! / 2, match.villain[combo]! / 2];
  const at = 2 * group[combo]!;
  const low = match.low[combo]!;
  const high = match.high[combo]!;
  total[at]! += hero;
  total[at + 1]! += villain;
  byCard[2 * groups * low + at]! += hero;
  byCard[2 * groups * low + at + 1]! += villain;
  byCard[2 * groups * high + at]! += hero;
  byCard[2 * groups * high + at + 1]! += villain;
  const { starts, cards } = partners;
  for (let i = starts[low]!; i < starts[low + 1]!; i++) {
    const place = 2 * groups * cards[i]! + at;
    byPartner[place]! += hero;
    byPartner[place + 1]! += villain;
  }
  for (let i = starts[high]!; i < starts[high + 1]!; i++) {
    const place = 2 * groups * cards[i]! + at;
    byPartner[place]! += hero;
    byPartner[place + 1]! += villain;
  }
}

/** Corrects the pairs for which the sums are wrong: those that hold the same card, and those that share several runouts. */
function countOddPairs(sweep: Sweep, count: number, sums: MatchSums) {
  const { match, partners } = sweep;
  const { starts, cards } = partners;
  const byCard: number[][] = Array.from({ length: 52 }, () => []);
  for (let i = 0; i < match.low.length; i++) {
    byCard[match.low[i]!]!.push(i);
    byCard[match.high[i]!]!.push(i);
  }
  const shared = new Uint8Array(52);
  for (let own = 0; own < match.low.length; own++) {
    const [low, high] = [match.low[own]!, match.high[own]!];
    shared.fill(0);
    for (let i = starts[low]!; i < starts[low + 1]!; i++) shared[cards[i]!]!++;
    for (let i = starts[high]!; i < starts[high + 1]!; i++) shared[cards[i]!]!++;
    correctPair(sweep, own, own, { count, meetings: shared[low]! + shared[high]!, held: 2 }, sums);
    for (let card = 0; cards.length > 0 && card < 52; card++) {
      if (shared[card] === 0) continue;
      const combos = byCard[card]!;
      for (let i = 0; i < combos.length; i++) {
        const other = combos[i]!;
        if (other <= own) continue; // the pair has been there the other way round
        const second = match.low[other] === card ? match.high[other]! : match.low[other]!;
        if (shared[second]! > 0 && second < card) continue; // it has come with its other card
        const meetings = shared[card]! + shared[second]!;
        const held = Number(card === low || card === high) + Number(second === low || second === high);
        if (meetings > 1 || held > 0) correctPair(sweep, own, other, { count, meetings, held }, sums);
      }
    }
  }
}

/** How many runouts two combos block together with a card each, and how many cards they both hold. */
type OddPair = { count: number; meetings: number; held: number };

/** Takes back what the sums have counted for a pair, and counts it as it is. */
function correctPair(
  { match, group, most }: Sweep,
  a: number,
  b: number,
  { count, meetings, held }: OddPair,
  { hero, villain }: MatchSums,
) {
  const left = most - group[a]! - group[b]!;
  const counted = (1 - held) / left - meetings / (left * (left + 1));
  const half = ((held === 0 ? 1 / (left + meetings) : 0) - counted) / 2;
  const { strengths } = match;
  let score = 0; // in halves
  let played = 0;
  for (let i = a * count, j = b * count, end = i + count; i < end; i++, j++) {
    const [own, other] = [strengths[i]!, strengths[j]!];
    if ((own | other) < 0) continue;
    score += own > other ? 2 : own === other ? 1 : 0;
    played += 2;
  }
  hero.won[a]! += half * match.villain[b]! * score;
  villain.won[a]! += half * match.hero[b]! * score;
  if (a === b) return;
  hero.won[b]! += half * match.villain[a]! * (played - score);
  villain.won[b]! += half * match.hero[a]! * (played - score);
}
