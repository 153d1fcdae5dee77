/*
 * Turns a text and the facts known about it into a row of words and pointers, each pointer the
 * index of the sign where the text says that fact. The text is cut into signs once; then blinds,
 * board, own cards, bet sizes and stacks are looked for in this order. Signs found for one are
 * marked as used, so that later searches prefer or need others. Cards, sizes and stacks are chosen
 * by cost, the cheapest reading winning, while blinds take the first that fits. What can't be
 * found goes into a list of losses, and the row goes on without it.
 */
import type { LineWord } from '../../handHistory/told/reader/lineWords';
import { COLOURS, cardsOf, suitOf } from '../../reading/cardsOf';
import { amountAt, type FigureUnit } from '../../reading/figures';
import { readSigns, type Sign } from '../../reading/signs';
import { sharesLeft, shareTold } from './sharesTold';

/** A size is in big blinds; "33%" is a share of the pot and "3x" a multiple of the bet before, where the text says no more. */
export type Move = string | [seat: string, action: string, size?: number | `${number}%` | `${number}x`];
/**
 * Stacks count in big blinds, the blinds themselves in money. A seat of "?" is unknown, and a move
 * that is a plain string begins a street.
 */
export type Fact = {
  text: string;
  table: { type: 'cash' | 'tournament'; blinds: [number, number] | null; players: number | null };
  hero: string;
  cards: string;
  board: string;
  actions: Move[];
  stacks: Record<string, number> | null;
  question: string | null;
  asks?: string;
};

/** A word of the line, a sign that it points at, or either of two words. */
export type Said = LineWord | { sign: number } | { either: [LineWord, LineWord] };
export type Example = { signs: Sign[]; said: Said[]; lost: string[] };

/** Finds where the text says each fact, and writes the line of play with pointers there. */
export function align(fact: Fact): Example {
  const signs = readSigns(fact.text);
  const said: Said[] = [];
  const lost: string[] = [];
  const used = new Set<number>();
  const bb = fact.table.blinds?.[1] ?? null;

  said.push(fact.table.type);
  if (fact.table.players) said.push(`players${fact.table.players}` as LineWord);
  if (fact.table.blinds) {
    const blinds = findBlinds(signs, fact.table.blinds);
    if (blinds) {
      said.push(...blinds.said);
      for (const at of blinds.at) used.add(at);
    } else lost.push('blinds');
  }
  if (fact.hero !== '?') said.push('seat', seat(fact.hero));

  const board = fact.board.split(' ').filter(Boolean);
  const streets: Record<string, Said[]> = {};
  // Each street is looked for behind the one before. A lost street leaves `from` where it was, and
  // gets its word below without pointers.
  let from = 0;
  for (const [i, cards] of board.entries()) {
    const street = ['flop', 'turn', 'river'][i]!;
    const found = findCards(signs, parseCards(cards), used, from, i > 0);
    if (!found) {
      lost.push(street);
      continue;
    }
    streets[street] = found.map(sign => ({ sign }));
    for (const at of found) used.add(at);
    from = Math.max(...found) + 1;
  }
  // "AKs" loses its last letter here, or it would be read as the king of spades. "AhKs" is longer
  // and keeps it.
  const holding = parseCards(fact.cards.replace(/[so]$/, match => (/^..[so]$/.test(fact.cards) ? '' : match)));
  const isSuited = /^..s$/.test(fact.cards) ? true : /^..o$/.test(fact.cards) ? false : null;
  // The board had first choice. If nothing else names his cards, a sign that is already used will
  // do.
  const own = findCards(signs, holding, used, 0, false) ?? findCards(signs, holding, new Set(), 0, false);
  said.push('cards');
  if (own) {
    own.push(...suitsBehind(signs, holding, own, used));
    said.push(...own.map(sign => ({ sign })));
    for (const at of own) used.add(at);
    const isTold =
      own.some(at => cardsOf(signs[at]!)?.isSuited != null || suitOf(signs[at]!)) ||
      own.some(at => cardsOf(signs[at]!)?.cards.some(card => card.suit));
    const same =
      isSuited ??
      (holding.length === 2 && holding.every(card => card.suit) ? holding[0]!.suit === holding[1]!.suit : null);
    // The signs found show no suit, so a word has to say it; a pair needs none. "suited" asks for
    // a suit nearby or a word like it in the text, while "offsuit" also goes in without one when
    // the facts end in "o".
    if (!isTold && same !== null && holding[0]!.rank !== holding[1]!.rank) {
      const words = fact.text.toLowerCase();
      const suitAt = same && holding[0]!.suit ? suitNear(signs, holding[0]!.suit, own, used) : undefined;
      if (suitAt !== undefined) said.push('suited', { sign: suitAt });
      else if (same && /suited|\bsuit\b|\bso+t|suted/.test(words)) said.push('suited');
      else if (!same && (isSuited === false || /off|unsuited/.test(words))) said.push('offsuit');
    }
  } else if (fact.cards) lost.push('cards');

  const firstCards = board.map((_, i) => {
    const [card] = streets[['flop', 'turn', 'river'][i]!] ?? [];
    return card && typeof card !== 'string' && 'sign' in card ? card.sign : null;
  });
  const wanted = sizesOf(fact);
  const found = findSizes(signs, wanted, bb, used, firstCards);
  const pointed = new Set([...used, ...found.flatMap(one => (one ? [one.sign] : []))]);
  // Which bet it belongs to is unclear.
  if (found.includes(null) && sharesLeft(signs, at => pointed.has(at)).length > 0) lost.push('a size');
  said.push(...findStacks(signs, fact, bb, pointed, lost));

  said.push('preflop');
  // `found` has one entry for each size in `wanted`, so this may move on just for the moves that
  // sizesOf has put there: bets, raises and others with an amount, but no calls. One step too many
  // and the later bets point at their neighbours' numbers.
  let size = 0;
  for (const move of fact.actions) {
    if (typeof move === 'string') {
      said.push(move as LineWord, ...(streets[move] ?? []));
      continue;
    }
    const [who, action, amount] = move;
    // With both unknown he may be the hero himself, so either word is right.
    if (who === '?' && fact.hero === '?') said.push({ either: ['hero', 'somebody'] });
    else said.push(who === fact.hero ? 'hero' : who === '?' ? 'somebody' : seat(who));
    said.push(action as LineWord);
    if (amount ? action !== 'call' : isSized(action)) {
      const told = found[size++];
      if (told) said.push(told.unit, { sign: told.sign });
      else if (amount) lost.push(`${action} ${amount}`);
    }
  }
  said.push(fact.question ? 'asks' : 'over', 'end');
  return { signs, said, lost };
}

const seat = (name: string) => (name === 'BTN' ? 'BU' : name === 'UTG+3' ? 'LJ' : name) as LineWord;

type Card = { rank: string; suit: string | null };
/**
 * Ten has to be a "T": "10h" gives no card at all.
 */
const parseCards = (text: string): Card[] =>
  [...text.matchAll(/([2-9TJQKA])([cdhs])?/g)].map(([, rank, suit]) => ({ rank: rank!, suit: suit ?? null }));

/**
 * These may stand between two cards without counting among the three other signs that are allowed
 * there.
 */
const isFiller = (sign: Sign) =>
  /^(?:[,\-/–—(&.]|and|of|a|an|the|with|then|,|plus|comes|is|\+|pair|two|"|“|[{}[\]:)]|cards?|suit)$/.test(sign.text);

/** The signs that name just these cards, as near together as can be. */
function findCards(signs: Sign[], wanted: Card[], used: Set<number>, from: number, isOne: boolean): number[] | null {
  if (wanted.length === 0) return null;
  let best: { signs: number[]; cost: number } | null = null;
  // Each start is tried for itself and has to be a card. From there the cards are gathered within
  // 24 signs, and a start that leaves one over is given up.
  for (let start = 0; start < signs.length; start++) {
    const left = wanted.map(card => ({ ...card }));
    const taken: number[] = [];
    let gap = 0;
    let open: Card[] = [];
    let at = start;
    for (; at < signs.length && at < start + 24; at++) {
      const sign = signs[at]!;
      const suit = taken.length > 0 ? suitOf(sign) : null;
      if (suit && open.length > 0 && open[0]!.suit === suit) {
        taken.push(at);
        // One suit word serves all open cards, as in "ace king of hearts", unless another follows
        // within three signs. Then it belongs to the first open card alone.
        open = open.every(card => card.suit === suit) && !isNextSuit(signs, at) ? [] : open.slice(1);
        continue;
      }
      // All cards are there, but their suit may still come: up to two small words may stand before
      // it.
      if (left.length === 0) {
        if (/^(?:of|,|and|the|both|in|\(|-|one|a)$/.test(sign.text) && at - taken.at(-1)! < 3) continue;
        break;
      }
      // "6s" for a pair of sixes is a plural, not the six of spades.
      const isPair =
        left.length === 2 &&
        left[0]!.rank === left[1]!.rank &&
        /^(?:10|[2-9tjqka])['’]?s$/.test(sign.text) &&
        !isSameRank(sign, nextCard(signs, at)); // not in "6s 6c"
      // Signs that name no card here: used ones, counts, and an "a" at the start that is an
      // article, as in "a king".
      const cards =
        used.has(at) ||
        isCount(signs, at, isOne) ||
        (sign.text === 'a' &&
          taken.length === 0 &&
          wanted.length > 1 &&
          signs[at + 1]?.kind === 'word' &&
          signs[at + 1]!.text !== 'a')
          ? null
          : isPair
            ? left.map(card => ({ rank: cardsOf(sign)!.cards[0]!.rank === card.rank ? card.rank : '', suit: null }))
            : cardsOf(sign)?.cards;
      // A sign counts when all its cards are wanted; one that names a foreign card too is not
      // taken in part.
      const rest = cards && takeOff(left, cards);
      if (rest) {
        for (const card of rest) if (!card.isSuitTold) open.push(card);
        taken.push(at);
        gap = 0;
      } else if (taken.length === 0 || !(isFiller(sign) || ++gap <= 3)) break;
    }
    if (left.length > 0) continue;
    // A pair of both red or both black suits may have its colour in front, as in "red nines"; that
    // one word tells both suits.
    const colour =
      wanted.length === 2 &&
      wanted[0]!.rank === wanted[1]!.rank &&
      ['red', 'black'].find(word => COLOURS[word]!.every(suit => wanted.some(card => card.suit === suit)));
    const colourAt = colour
      ? [1, 2, 3].map(step => taken[0]! - step).find(at => signs[at]?.text === colour)
      : undefined;
    if (colourAt !== undefined) {
      taken.unshift(colourAt);
      open = [];
    }
    const span = taken.at(-1)! - taken[0]!;
    const first = signs[taken[0]!]!;
    const isWeak =
      first.kind === 'figure' ||
      first.text === 'a' ||
      /^(?:two|three|four|five|six|seven|eight|nine|ten|one|at|as|ad|ah)$/.test(first.text);
    // Near together is good, and each suit that the facts have and the text doesn't tell costs 2.
    // With `from` at 20, a turn card at sign 30 costs 1 for the way, and one at sign 5 costs 6 for
    // standing before the flop's end. On a tie the earlier start stays.
    const cost =
      span * 0.5 +
      (isWeak ? 1.5 : 0) +
      2 * open.filter(card => card.suit).length +
      (taken[0]! < from ? 6 : 0) +
      (isOne ? 0.1 * Math.max(0, taken[0]! - from) : 0.01 * taken[0]!) +
      (isOne && first.kind === 'cards' && (cardsOf(first)?.cards.length ?? 1) > 1 ? 4 : 0);
    if (!best || cost < best.cost) best = { signs: taken, cost };
  }
  return best?.signs ?? null;
}

/** "Two clubs" are no deuce, "2/3 pot" no trey, and "9 bb" on the turn is no nine. */
function isCount(signs: Sign[], at: number, isOne: boolean): boolean {
  const textAt = (place: number) => signs[place]?.text ?? '';
  const isFraction = (place: number) =>
    textAt(place) === '/' && /\d/.test(textAt(place - 1)) && /\d/.test(textAt(place + 1));
  if (isFraction(at - 1) || isFraction(at + 1)) return true;
  if (/^(?:two|three)$/.test(textAt(at)) && /^(?:spade|heart|diamond|club)s$/.test(textAt(at + 1))) return true;
  return isOne && /^(?:bbs?|bigs?|%|percent)$/.test(textAt(at + 1));
}

/** "Nines. One spade, one club", "kings, the black ones": where a pair gets its suits a little later. */
function suitsBehind(signs: Sign[], holding: Card[], cards: number[], used: Set<number>): number[] {
  const isPair = holding.length === 2 && holding[0]!.rank === holding[1]!.rank && holding.every(({ suit }) => suit);
  if (
    !isPair ||
    cards.some(at => suitOf(signs[at]!) || signs[at]!.text in COLOURS || cardsOf(signs[at]!)?.cards[0]?.suit)
  )
    return [];
  const near = signs.map((_, at) => at).slice(cards.at(-1)! + 1, cards.at(-1)! + 12);
  // With no used sign ahead findIndex gives -1, which >>> 0 makes 4294967295, so the slice keeps
  // all. Else it ends before the first used sign, where something else is told.
  const free = near.slice(0, near.findIndex(at => used.has(at)) >>> 0);
  const colour = free.find(at => COLOURS[signs[at]!.text]?.every(suit => holding.some(card => card.suit === suit)));
  if (colour !== undefined) return [colour];
  const found = holding.map(({ suit }) => free.find(at => suitOf(signs[at]!) === suit && !cardsOf(signs[at]!)));
  return found.includes(undefined) ? [] : (found as number[]).toSorted((a, b) => a - b);
}

/** "Ace, five in the big blind (hearts)" */
function suitNear(signs: Sign[], suit: string, cards: number[], used: Set<number>): number | undefined {
  const distance = (at: number) => Math.min(...cards.map(card => Math.abs(card - at)));
  // A word like "both" or "mine" beside the suit lets it stand at any distance; without one it
  // must be less than ten signs from a card.
  const isBoth = (at: number) =>
    signs.slice(Math.max(0, at - 3), at + 3).some(({ text }) => /^(?:both|suited|my|mine|have)$/.test(text));
  return signs
    .flatMap((sign, at) => (suitOf(sign) === suit && !used.has(at) && (distance(at) < 10 || isBoth(at)) ? [at] : []))
    .sort((a, b) => distance(a) - distance(b))[0];
}

/** "Qs-Qd", "{Q-Spades}{Q-Diamonds}": a dash or so may stand between two cards. */
const nextCard = (signs: Sign[], at: number) =>
  signs.slice(at + 1, at + 5).find(({ kind, text }) => kind !== 'mark' || text === '\n' || text === '.');

const isSameRank = (one: Sign, other: Sign | undefined) =>
  other !== undefined &&
  cardsOf(other)?.cards.length === 1 &&
  cardsOf(other)!.cards[0]!.rank === cardsOf(one)!.cards[0]!.rank;

const isNextSuit = (signs: Sign[], at: number) => [1, 2, 3].some(step => signs[at + step] && suitOf(signs[at + step]!));

/**
 * Takes all the cards off or none. It works on a copy, so a failed try leaves `left` as it was,
 * and a good one changes the caller's own array. A suit that either side doesn't know is no
 * hindrance.
 */
function takeOff(left: Card[], cards: { rank: string | null; suit: string | null }[]) {
  const copy = [...left];
  const taken: (Card & { isSuitTold: boolean })[] = [];
  for (const card of cards) {
    const at = copy.findIndex(one => one.rank === card.rank && (!card.suit || !one.suit || one.suit === card.suit));
    if (at < 0) return null;
    taken.push({ ...copy[at]!, isSuitTold: card.suit !== null });
    copy.splice(at, 1);
  }
  left.splice(0, left.length, ...copy);
  return taken;
}

/**
 * The share is of the larger of the two: 100 and 103 are near, as 3 is less than 3.09.
 */
const isNear = (a: number, b: number, share = 0.03) => Math.abs(a - b) <= share * Math.max(a, b);

function findBlinds(signs: Sign[], [sb, bb]: [number, number]): { said: Said[]; at: number[] } | null {
  // Money is tried over the whole text before cents and thousands, so these can't win by standing
  // earlier.
  for (const unit of ['money', 'cents', 'thousands'] as const) {
    for (let i = 0; i < signs.length; i++) {
      const small = amountAt(signs, i, unit);
      if (small === null || !isNear(small, sb)) continue;
      for (let k = i + 1; k < Math.min(signs.length, i + 8); k++) {
        const big = amountAt(signs, k, unit);
        if (
          big === null ||
          !isNear(big, bb) ||
          !/[/\-–,]|and|to|blind|small|cent|\$/.test(signs[k - 1]!.text + signs[i + 1]!.text)
        )
          continue;
        return { said: ['blinds', unit, { sign: i }, { sign: k }], at: [i, k] };
      }
    }
  }
  // "800/400"
  for (let i = 0; i + 2 < signs.length; i++) {
    const [big, small] = [amountAt(signs, i, 'money'), amountAt(signs, i + 2, 'money')];
    if (big && small && isNear(big, bb) && isNear(small, sb) && /[/\-–]/.test(signs[i + 1]!.text))
      return { said: ['blinds', 'money', { sign: i + 2 }, { sign: i }], at: [i, i + 2] };
  }
  for (let i = 0; i < signs.length; i++) {
    const around = [signs[i - 1]?.text, signs[i]!.text, signs[i + 1]?.text].join(' ');
    const stake = amountAt(signs, i, 'money');
    // A stake is named by its buy-in of 100 big blinds: with a big blind of 2, "nl 200" fits.
    if (stake && /nl|zoom|buy|plo/.test(around) && isNear(stake, bb * 100))
      return { said: ['stake', { sign: i }], at: [i] };
  }
  for (let i = 0; i < signs.length; i++) {
    const big = amountAt(signs, i, 'money');
    if (big && isNear(big, bb) && (signs[i]!.kind === 'figure' || big > 12))
      return { said: ['bigBlind', 'money', { sign: i }], at: [i] };
    const isCents = signs.slice(i + 1, i + 3).some(({ text }) => /^cents?$/.test(text));
    if (isCents && isNear(amountAt(signs, i, 'cents') ?? 0, bb))
      return { said: ['bigBlind', 'cents', { sign: i }], at: [i] };
  }
  return null;
}

type Size = {
  /** Null where the facts name no size. The text may still say one that they can't count. */
  amount: number | null;
  isRaise: boolean;
  street: number;
  /**
   * His call of the bet before is already in it, so a share of this pot goes on top of that bet.
   */
  pot: number;
  before: number;
  /** The facts have it as it is told. */
  isShare: boolean;
  isTimes: boolean;
};

const isSized = (action: string) => action === 'bet' || action === 'raise';

/** Each size with the pot and the bet before it, as far as the facts know them. */
function sizesOf(fact: Fact): Size[] {
  const out: Size[] = [];
  let dead = fact.table.type === 'tournament' ? 1 : 0;
  let inFront: Record<string, number> = { SB: 0.5, BB: 1 };
  let unnamed = 0;
  let bet = 1;
  let street = 0;
  for (const move of fact.actions) {
    if (typeof move === 'string') {
      dead += Object.values(inFront).reduce((sum, one) => sum + one, 0);
      inFront = {};
      bet = 0;
      street += 1;
      continue;
    }
    const [who, action, told] = move;
    // Callers without a seat of their own get a number each, so two of them put in two bets. Their
    // bets and raises share one key.
    const key = who === '?' || who === 'EP' || who === 'MP' ? `${who}${action === 'call' ? ++unnamed : 0}` : who;
    // After a raise to 3 from CO in a cash game the pot for BTN is 0.5 + 1 + 3 in front and 3 for
    // his call, 7.5 in all.
    const pot = dead + Object.values(inFront).reduce((sum, one) => sum + one, 0) + bet - (inFront[key] ?? 0);
    const amount = toldBb(told, pot, bet);
    if (action === 'call') inFront[key] = bet;
    else if (amount !== null || isSized(action)) {
      const isShare = typeof told === 'string' && told.endsWith('%');
      const isTimes = typeof told === 'string' && told.endsWith('x');
      out.push({ amount, isRaise: action === 'raise', street, pot, before: bet, isShare, isTimes });
      // Where no size is known, three times the bet is put in its place, or 0.6 of the pot if
      // there is no bet. Later pots are then estimates too.
      bet = amount ?? (bet ? bet * 3 : pot * 0.6);
      inFront[key] = bet;
    } else if (action === 'all-in') {
      bet = bet ? bet * 3 : pot * 0.6;
      inFront[key] = bet;
    }
  }
  return out;
}

/** `pot` is there once he has called. */
function toldBb(size: number | string | undefined, pot: number, bet: number): number | null {
  // With a pot of 7.5 and a bet of 3, "50%" gives 3 + 3.75 = 6.75 and "3x" gives 9. A plain number
  // is in big blinds already.
  if (typeof size !== 'string') return size ?? null;
  const amount = Number.parseFloat(size);
  return size.endsWith('%') ? bet + (pot * amount) / 100 : bet * amount;
}

/** What a player has put in when all but the all-ins are, or null where the facts leave it open. */
function stakedIn({ actions, hero }: Fact, asked: string): number | null {
  const who = asked === 'all' ? hero : asked;
  let staked = 0;
  let bet = 1;
  let inFront = who === 'BB' ? 1 : who === 'SB' ? 0.5 : 0;
  for (const move of actions) {
    if (typeof move === 'string') {
      staked += inFront;
      [bet, inFront] = [0, 0];
      continue;
    }
    const [seat, action, amount] = move;
    if (action === 'all-in') break;
    if (action === 'bet' || action === 'raise') {
      if (typeof amount !== 'number') return null;
      bet = amount;
    }
    // Within a street his new amount replaces the one before, as a raise is told by what it comes
    // to. CO raises to 3 and bets 5 on the flop: 3 + 5 = 8.
    if (seat === who && action !== 'check' && action !== 'fold') inFront = bet;
  }
  return staked + inFront;
}

/**
 * What a unit costs before the fit is known: where two fit alike, the cheaper is taken.
 */
const UNIT_COST: Record<FigureUnit, number> = {
  money: 0,
  bb: 0.2,
  cents: 0.8,
  thousands: 1.2,
  pot: 0.7,
  times: 0.9,
  more: 1.6,
};

function readingsOf(
  signs: Sign[],
  at: number,
  { amount, pot, before, isShare: isToldShare, isTimes: isToldTimes }: Size & { amount: number },
  bb: number | null,
) {
  const out: { unit: FigureUnit; cost: number }[] = [];
  // A size that the facts give as "33%" may be read as a share alone, and "3x" as a multiple
  // alone.
  const isOnly = (unit: FigureUnit) => (isToldShare ? unit === 'pot' : !isToldTimes || unit === 'times');
  const sign = signs[at]!;
  const next = signs[at + 1]?.text ?? '';
  const isBb = /bb|big/.test(sign.text) || /^(?:bbs?|bigs?|blinds?|big)$/.test(next);
  const isMoney =
    /[$€£]/.test(sign.text + (signs[at - 1]?.text ?? '')) || /^(?:dollars?|bucks?|euros?|chips)$/.test(next);
  const isShare = /%/.test(sign.text + next) || /^(?:pot|percent|\/|thirds?|quarters?)$/.test(next);
  const isTimes = /x$|^min/.test(sign.text) || /^(?:x|times)$/.test(next);
  const isCount = COUNTED.test(next);
  const add = (unit: FigureUnit, said: number | null, isFit: boolean, isOther: boolean) => {
    // Shares of the pot may miss by 12 percent, other units by 4.5. Within that, each percent of
    // error costs 0.1, a hint of the same unit takes off 0.6, and one of another unit or of a
    // count adds 2.5.
    if (said === null || !isOnly(unit) || !isNear(said, amount, unit === 'pot' ? 0.12 : 0.045)) return;
    const error = Math.abs(said - amount) / amount;
    out.push({ unit, cost: UNIT_COST[unit] + error * 10 + (isFit ? -0.6 : 0) + (isOther || isCount ? 2.5 : 0) });
  };
  const whole = amountAt(signs, at, 'money');
  if (bb && whole) {
    add('money', whole / bb, isMoney, isBb || isShare || isTimes);
    if (bb >= 100) add('thousands', (whole * 1000) / bb, false, isBb || isShare || isTimes || /k/.test(sign.text));
    add(
      'cents',
      amountAt(signs, at, 'cents')! / bb,
      /c$|cent/.test(sign.text + next),
      isBb || isShare || isTimes || isMoney,
    );
    if (before)
      add('more', whole / bb + before, /more|top/.test(next + (signs[at + 2]?.text ?? '')), isBb || isShare || isTimes);
  }
  if (!whole && bb) add('cents', (amountAt(signs, at, 'cents') ?? 0) / bb, true, false);
  // Before the first raise the bet is 1, so "3x" and 3 big blinds are the same and the x is no
  // objection.
  if (whole) add('bb', whole, isBb, isMoney || isShare || (isTimes && before !== 1));
  if (whole && !bb && before)
    add('more', whole + before, /more|top/.test(next + (signs[at + 2]?.text ?? '')), isShare || isTimes);
  const share = amountAt(signs, at, 'pot');
  // "22" is seldom a share of the pot.
  if (share)
    add('pot', before + share * pot, isShare, isMoney || isBb || isTimes || (!isShare && /^[\d.]+$/.test(sign.text)));
  const factor = amountAt(signs, at, 'times');
  if (factor && before) add('times', factor * before, isTimes, isMoney || isBb || isShare);
  return out.sort((a, b) => a.cost - b.cost)[0] ?? null;
}

/** "Two callers", "3 hearts" */
const COUNTED =
  /^(?:callers?|limpers?|players?|people|others|opponents?|ways?|handed|left|(?:heart|spade|club|diamond)s?|overs?|streets?|times|hands?|hours?|minutes?|months?|years?|days?|pairs?)$/;

/** The sizes come in the order of the play nearly always, so the whole row is chosen at once. */
function findSizes(
  signs: Sign[],
  wanted: Size[],
  bb: number | null,
  used: Set<number>,
  /** Where each street begins that has cards. */
  streets: readonly (number | null)[],
) {
  type Way = { cost: number; row: ({ sign: number; unit: FigureUnit } | null)[]; last: number };
  const ofUntold = ({ isRaise, street }: Size) =>
    signs.flatMap((_, at) => {
      const told = used.has(at) || street === 0 ? null : shareTold(signs, at);
      // Street 1 is the flop: it runs from its own first card to that of the turn, or to the end
      // of the text where no turn was found.
      const [from, to] = [streets[street - 1] ?? 0, streets[street] ?? signs.length];
      const isOther = (told?.deed === 'raise') !== isRaise;
      return !told || at < from || at > to || (isOther && told.unit === 'times')
        ? []
        : [{ at, unit: told.unit as FigureUnit, cost: isOther ? 1 : 0 }];
    });
  let ways: Way[] = [{ cost: 0, row: [], last: -1 }];
  // Each way so far goes on with the size left out and with each sign that fits it. The 30
  // cheapest are kept, so a dear start can still win while the number of ways stays bounded.
  for (const size of wanted) {
    const { amount } = size;
    const next: Way[] = [];
    const options =
      amount === null
        ? ofUntold(size)
        : signs.flatMap((_, at) => {
            const reading = used.has(at) ? null : readingsOf(signs, at, { ...size, amount }, bb);
            return reading ? [{ at, ...reading }] : [];
          });
    for (const way of ways) {
      const isTaken = (at: number) => amount === null && way.row.some(one => one?.sign === at);
      next.push({ cost: way.cost + (amount === null ? UNTOLD : SKIP), row: [...way.row, null], last: way.last });
      // Ten signs further on costs 0.2 and going back 2.5, which is still less than leaving a
      // named size out for 4.
      for (const { at, unit, cost } of options.filter(one => !isTaken(one.at)))
        next.push({
          // The play may begin anywhere in the text.
          cost:
            way.cost +
            cost +
            (way.last < 0 ? 0.002 * at : at > way.last ? 0.02 * (at - way.last) : at === way.last ? 0.8 : 2.5),
          row: [...way.row, { sign: at, unit }],
          last: at,
        });
    }
    ways = next.sort((a, b) => a.cost - b.cost).slice(0, 30);
  }
  return ways[0]!.row;
}
/**
 * Leaving out a named size costs more than an unnamed one, which the text may not tell at all. It
 * also sets how bad a reading may be before none is better.
 */
const SKIP = 4;
const UNTOLD = 1.5;

function findStacks(signs: Sign[], fact: Fact, bb: number | null, used: Set<number>, lost: string[]): Said[] {
  const stacks = Object.entries(fact.stacks ?? {});
  if (stacks.length === 0) return [];
  const find = (amount: number) => {
    const options = signs.flatMap((sign, at) => {
      const whole = used.has(at) ? null : amountAt(signs, at, 'money');
      if (!whole) return [];
      const around = [signs[at + 1], signs[at + 2], signs[at - 1], signs[at - 2]].map(one => one?.text).join(' ');
      // Words like "deep" or "behind" within two signs save 1, and "bb" at the number saves
      // another 1 when it is read as big blinds.
      const isTold = /eff|deep|stack|have|has|left|behind|with|cover|start|bb|big/.test(`${sign.text} ${around}`)
        ? 0
        : 1;
      const inMoney = bb && isNear(whole / bb, amount, 0.02) ? [{ at, unit: 'money' as const, cost: isTold }] : [];
      const isBb = /bb|big/.test(sign.text) || /^(?:bbs?|bigs?|blinds?|big)$/.test(signs[at + 1]?.text ?? '');
      const inBb = isNear(whole, amount, 0.02) ? [{ at, unit: 'bb' as const, cost: isTold + (isBb ? -0.5 : 0.5) }] : [];
      const isThousands = bb && bb >= 1000 && !/k/.test(sign.text) && isNear((whole * 1000) / bb, amount, 0.02);
      const inThousands = isThousands ? [{ at, unit: 'thousands' as const, cost: isTold + 1 }] : [];
      return [...inMoney, ...inBb, ...inThousands];
    });
    return options.sort((a, b) => a.cost - b.cost)[0] ?? null;
  };
  // Equal stacks make one entry under "all", so one number in the text is enough for them.
  const isSame = stacks.length > 1 && new Set(stacks.map(([, stack]) => stack)).size === 1;
  const rows = isSame ? [['all', stacks[0]![1]] as const] : stacks;
  const out: { at: number; said: Said[] }[] = [];
  for (const [who, amount] of rows) {
    // An all-in says it already.
    if (
      fact.actions.some(
        move =>
          typeof move !== 'string' &&
          move[0] === who &&
          move[1] === 'all-in' &&
          typeof move[2] === 'number' &&
          isNear(move[2], amount, 0.02),
      )
    )
      continue;
    const told = find(amount);
    if (!told) {
      // The text may tell what is left after the bets: of a stack of 100 with 8 put in, 92 is
      // looked for and marked as left.
      const stakedBb = stakedIn(fact, who);
      const left = stakedBb !== null && amount - stakedBb > 0.5 ? find(amount - stakedBb) : null;
      if (left) {
        const of = who === 'all' ? 'all' : who === fact.hero || who === '?' ? 'hero' : seat(who);
        out.push({ at: left.at, said: ['stack', of, 'left', left.unit, { sign: left.at }] });
      } else lost.push(`stack ${who} ${amount}`);
      continue;
    }
    const of = who === 'all' ? 'all' : who === fact.hero || who === '?' ? 'hero' : seat(who);
    out.push({ at: told.at, said: ['stack', of, told.unit, { sign: told.at }] });
  }
  // In the order of the text, whatever order the facts have.
  return out.sort((a, b) => a.at - b.at).flatMap(({ said }) => said);
}
