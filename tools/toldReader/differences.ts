/*
 * Checks the told facts of a poker hand against the same hand written as JSON, and returns short
 * notes on what differs, so an empty list means that they agree. The written hand is replayed
 * action by action in big blinds, carrying along the pot, the highest bet and what each player has
 * in front of him. The replay yields one flat list of street names and deeds, which is then laid
 * beside the told actions. Sizes and stacks need only be close, and seats are matched by place.
 */
import type { Fact, Move } from './align';

type WrittenHand = {
  players: { starting_stack: number }[];
  big_blind_amount: number;
  hero_player_id: number;
  rounds: {
    street: string;
    cards?: string[];
    actions: { player_id: number; action: string; amount?: number; is_allin: boolean; cards?: string[] }[];
  }[];
};

/** `potBb` is there once he has called `betBb`. */
type Deed = { id: number; action: string; bb: number; isAllIn: boolean; potBb: number; betBb: number };

/**
 * The tolerance is 12% of the larger number, but at least 0.06. So 3 and 3.4 are near (0.4 against
 * 0.408), while 3 and 2.6 are not (0.4 against 0.36).
 */
const isNear = (a: number, b: number) => Math.abs(a - b) <= 0.12 * Math.max(a, b, 0.5);

/** Whether the player at that place, counted from the small blind, may be called so. "?" is any seat, MP and EP are several. */
function sitsAt(seat: string, place: number, players: number): boolean {
  if (seat === '?') return true;
  // With two players the button posts the small blind, yet here place 0 is the big blind and place
  // 1 answers to both BTN and SB.
  if (players === 2) return place === 0 ? seat === 'BB' : ['BTN', 'SB'].includes(seat);
  if (place < 2) return seat === ['SB', 'BB'][place];
  const fromButton = players - 1 - place;
  if (seat === 'EP') return place <= 4;
  if (seat === 'MP') return place >= 3 && fromButton >= 2;
  // A seat may be named from either end: place 3 of 6 is two before the button, so both HJ and
  // UTG+1 fit.
  return seat === ['BTN', 'CO', 'HJ', 'LJ'][fromButton] || seat === ['UTG', 'UTG+1', 'UTG+2', 'UTG+3'][place - 2];
}

/**
 * A card told without its suit fits any card of that rank. Each match is taken out of the copy, so
 * a pair needs two cards, and whatever remains at the end counts as a difference.
 */
function isSameCards(told: string, read: string[]): boolean {
  const left = [...read];
  for (const card of told.match(/[2-9TJQKA][cdhs]?/g) ?? []) {
    const at = left.findIndex(one => one.startsWith(card));
    if (at < 0) return false;
    left.splice(at, 1);
  }
  return left.length === 0;
}

/**
 * A percentage comes on top of the bet that is called first: 50% with `potBb` 10 and `betBb` 3 is
 * a raise to 8. Other text is a multiple of the bet, so "3x" over 2.5 is 7.5.
 */
function toldBb(size: number | string, { potBb, betBb }: Deed): number {
  if (typeof size === 'number') return size;
  const amount = Number.parseFloat(size);
  return size.endsWith('%') ? betBb + (potBb * amount) / 100 : betBb * amount;
}

/** What differs between the facts and a hand that was read. */
export function differences(fact: Fact, { text, openStreet }: { text: string; openStreet: string | null }): string[] {
  const hand = JSON.parse(text).ohh as WrittenHand;
  const { players, big_blind_amount: bb, hero_player_id: hero } = hand;
  const out: string[] = [];
  if (fact.table.blinds && !isNear(fact.table.blinds[1], bb)) out.push(`big blind ${bb}`);
  if (fact.table.players && fact.table.players !== players.length) out.push(`${players.length} players`);
  if (!sitsAt(fact.hero, hero, players.length)) out.push(`the hero sits at place ${hero + 1} of ${players.length}`);

  const moves: (string | Deed)[] = [];
  let potBb = 0;
  const board: string[] = [];
  const ownCards = fact.cards.replace(/^(..)[so]$/, '$1');
  for (const { street, cards, actions } of hand.rounds.filter(round => round.street !== 'Showdown')) {
    if (cards) moves.push(street.toLowerCase());
    board.push(...(cards ?? []));
    const inFront: Record<number, number> = {};
    let betBb = 0;
    for (const { player_id: id, action, amount, is_allin: isAllIn, cards: own } of actions) {
      const callBb = betBb - (inFront[id] ?? 0);
      // Taken before the amounts below are added, because a told share or multiple refers to the
      // pot and bet that the player faced.
      const before = { potBb: potBb + callBb, betBb };
      if (amount) potBb += amount / bb;
      // An ante goes into the pot but not in front of the player, or it would lower what he still
      // has to call.
      if (amount && !/ante/i.test(action)) inFront[id] = (inFront[id] ?? 0) + amount / bb;
      betBb = Math.max(betBb, inFront[id] ?? 0);
      if (own && !isSameCards(ownCards, own)) out.push(`his cards ${own.join('')}`);
      const isLeftOut = own || /Post|Straddle/.test(action) || (action === 'Fold' && id !== hero);
      if (!isLeftOut) moves.push({ id, action: action.toLowerCase(), bb: inFront[id] ?? 0, isAllIn, ...before });
    }
  }
  if (!isSameCards(fact.board, board)) out.push(`board ${board.join('')}`);

  // Folds of others say little.
  const told = fact.actions.filter(one => typeof one === 'string' || one[1] !== 'fold' || one[0] === fact.hero);
  const isSame = (one: Move | undefined, move: (typeof moves)[number] | undefined) => {
    if (typeof one === 'string' || typeof move === 'string') return one === move;
    if (!one || !move || !sitsAt(one[0], move.id, players.length)) return false;
    if (one[1] === 'all-in') return move.isAllIn;
    // A told call may have been read as a check, but not the other way round.
    if (one[1] !== move.action && !(one[1] === 'call' && move.action === 'check')) return false;
    return one[1] === 'call' || !one[2] || isNear(move.bb, toldBb(one[2], move));
  };
  // The longer list sets the length, so a deed missing at the end of either one is found too. Only
  // the first mismatch is noted, since the later ones often just follow from it.
  const length = Math.max(told.length, moves.length);
  const at = Array.from({ length }, (_, i) => i).find(i => !isSame(told[i], moves[i]));
  if (at !== undefined) out.push(`told ${JSON.stringify(told[at])}, read ${JSON.stringify(moves[at])}`);

  for (const [seat, stack] of Object.entries(fact.stacks ?? {})) {
    // For stacks "?" means the hero, whereas `sitsAt` would let it fit the first player.
    const isHis = (_: unknown, id: number) => (seat === '?' ? id === hero : sitsAt(seat, id, players.length));
    const own = (players.find(isHis)?.starting_stack ?? 0) / bb;
    if (!isNear(own, stack) && !(Math.abs(own - stack) <= 1.5)) out.push(`${seat} has ${own}bb`);
  }
  if (fact.question !== openStreet) out.push(`asks on ${openStreet}`);
  return out;
}
