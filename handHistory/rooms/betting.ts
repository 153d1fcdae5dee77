import { roundChips } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import type {
  BettingActionType,
  ParsedAction,
  ParsedHand,
  ParsedPost,
  ParsedShowdownEntry,
  PostType,
  SourceLine,
} from '../parsedHand';

/**
 * Follows the chips of everybody while the posts and actions of a hand are read in order, and completes what many rooms
 * leave out: the total of a raise, who is all-in, and the part of a bet that nobody called.
 */
export function followBets(seats: Iterable<{ player: string; chips: number }>, bigBlind: number) {
  const stacks = new Map<string, number>();
  for (const { player, chips } of seats) stacks.set(player, chips);
  const inFront = new Map<string, number>();
  const antes = new Map<string, number>();
  // A big blind that was too short for the full amount is still called with the full amount.
  let toCall = bigBlind;
  let lastSource: SourceLine = { lineno: 0, raw: '' };

  /** Whether this was the player's last chip. A player without a seat line never counts as all-in. */
  const pay = (player: string, amount: number, metadata: SourceLine) => {
    const left = roundChips((stacks.get(player) ?? Number.POSITIVE_INFINITY) - amount);
    stacks.set(player, left);
    lastSource = metadata;
    return left <= 0 && amount > 0;
  };
  const frontOf = (player: string) => inFront.get(player) ?? 0;
  const putInFront = (player: string, total: number) => {
    inFront.set(player, total);
    toCall = Math.max(toCall, total);
  };

  return {
    frontOf,

    /** The rest of his stack, for rooms that say "all-in" without an amount. */
    leftOf: (player: string) => stacks.get(player) ?? 0,

    post(player: string, type: PostType, amount: number, metadata: SourceLine): ParsedPost {
      if (type === 'ante') antes.set(player, amount);
      else if (type !== 'dead') putInFront(player, roundChips(frontOf(player) + amount));
      const post: ParsedPost = { player, type, amount, metadata };
      if (pay(player, amount, metadata)) post.allin = true;
      return post;
    },

    /** Chips added by a call, bet or raise. Without a type, as in "all-in", it follows from the bets before. */
    add(player: string, amount: number, metadata: SourceLine, type?: BettingActionType): ParsedAction {
      const total = roundChips(frontOf(player) + amount);
      const known = type ?? (total <= toCall ? 'call' : toCall === 0 ? 'bet' : 'raise');
      putInFront(player, total);
      const action: ParsedAction = { player, type: known, amount: roundChips(amount), metadata };
      if (known === 'raise') action.raiseTo = total;
      if (pay(player, amount, metadata)) action.allin = true;
      return action;
    },

    /** Chips handed back by a line of the room's own. */
    giveBack(player: string, amount: number, metadata: SourceLine): ParsedAction {
      inFront.set(player, roundChips(frontOf(player) - amount));
      return { player, type: 'bet-returned', amount, metadata };
    },

    /** Clears the bets. What nobody called goes back, as an action of its own unless the room has told it. */
    endStreet(): ParsedAction[] {
      // Who is all-in for a part of his ante plays for as much of the others'. A single ante is paid for the whole table.
      if (antes.size > 1) for (const [player, ante] of antes) inFront.set(player, frontOf(player) + ante);
      antes.clear();
      let [bettor, highest, second] = ['', 0, 0];
      for (const [player, chips] of inFront) {
        if (chips > highest) [bettor, highest, second] = [player, chips, highest];
        else if (chips > second) second = chips;
      }
      const uncalled = roundChips(highest - second);
      inFront.clear();
      toCall = 0;
      return uncalled > 0 ? [{ player: bettor, type: 'bet-returned', amount: uncalled, metadata: lastSource }] : [];
    },
  };
}

type Chips = Pick<ParsedHand, 'posts' | 'preflop' | 'flop' | 'turn' | 'river' | 'showdown'>;

/** The chips that lay in the middle at the end, before the rake. */
export function potOf({ posts, preflop, flop, turn, river }: Chips): number {
  let pot = 0;
  for (const { amount } of posts) pot += amount;
  for (const { type, amount = 0 } of [...preflop, ...flop, ...turn, ...river]) {
    pot += type === 'bet-returned' ? -amount : amount;
  }
  return roundChips(pot);
}

/** What the pot paid out. A cash-out is paid by the room. */
export const collectedOf = ({ showdown }: Chips) =>
  sumOf(showdown, ({ type, cashout, amount = 0 }) => (type === 'collect' && !cashout ? amount : 0));

/**
 * Whether the room counts a bet that nobody called among the winnings, although it went back. Without a rake in the text the
 * winnings stay below the pot; with one they match it, up to a cent that was rounded.
 */
export function countsReturnedBet(hand: ParsedHand, silentlyReturned: number): boolean {
  const { rake } = hand.info;
  const excess = roundChips(collectedOf(hand) + (rake ?? 0) - potOf(hand));
  return silentlyReturned > 0 && excess > (rake === undefined ? 0 : silentlyReturned / 2);
}

/**
 * For rooms that count an uncalled bet among its owner's winnings, some as a side pot of his own: the collects without
 * it, since it went back already.
 */
export function collectsWithoutReturned({ preflop, flop, turn, river, showdown }: Chips): ParsedShowdownEntry[] {
  const returned = [...preflop, ...flop, ...turn, ...river].findLast(({ type }) => type === 'bet-returned');
  if (!returned) return showdown;

  const collects = showdown.filter(({ type, player }) => type === 'collect' && player === returned.player);
  const ownPot = collects.find(({ amount }) => amount === returned.amount);
  const largest = collects.sort((a, b) => (b.amount ?? 0) - (a.amount ?? 0))[0];
  if (ownPot || !largest) return showdown.filter(entry => entry !== ownPot);
  const amount = roundChips((largest.amount ?? 0) - (returned.amount ?? 0));
  return showdown.map(entry => (entry === largest ? { ...entry, amount } : entry));
}
