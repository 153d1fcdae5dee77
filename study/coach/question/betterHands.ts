import { type Card, countBySuit, RANKS, rankOf, suitOf } from '../../../poker/cards';
import { cardsOf, handArchetypeOf } from '../../archetype';
import { comparedWith } from '../../strengths';
import type { Holding } from './holdings';

const BETTER = '(?:better|bigger|higher|stronger)';
const BEFORE = new RegExp(`\\b${BETTER} $`);
const BEHIND = new RegExp(`^ (?:(?:that )?(?:is |are )|['’]s )?${BETTER} than m(?:e|ine|y)\\b`);

/** "The better flush draw", "a set higher than mine": only those are meant that beat the player's own hand. */
export const isSaidBetter = (words: string, { index, 0: said }: RegExpExecArray): boolean =>
  BEFORE.test(words.slice(0, index)) || BEHIND.test(words.slice(index + said.length));

const THAN = ' better than ';
const MINE = 'mine';
export const betterThanMine = (kind: Holding): Holding => kind + THAN + MINE;

/** A kind of hand, and the one that is to be beaten: "a flush" and "6d7d". */
export function betterApart(holding: Holding): { kind: Holding; own: string | null } {
  const [kind, own = null] = holding.split(THAN) as [string, string?];
  return { kind, own };
}

/** Once his own cards are known. */
export const betterThanOwn = (holding: Holding, combo: string): Holding =>
  holding.endsWith(THAN + MINE) ? holding.slice(0, -MINE.length) + combo : holding;

/** As it stands, and of two draws to the same flush the one with the higher card. */
export function isBetter(kind: Holding, combo: string, own: string, board: readonly Card[]): boolean {
  const before = board.slice(0, 4); // after the river nobody draws any more
  const suit = kind.includes('draw') ? suitDrawn(combo, before) : null;
  if (!suit || handArchetypeOf(own, board).madeTier === 'Flush') return comparedWith(own, board)(combo) > 0;
  const ownSuit = suitDrawn(own, before);
  return ownSuit === null || (suit === ownSuit && highestIn(suit, combo) > highestIn(suit, own));
}

/** Before the flop: a pair first, then the higher cards. */
export function isBetterStart(handClass: string, own: string): boolean {
  const strengthOf = ([high, low]: string) =>
    (high === low ? RANKS.length ** 2 : 0) + RANKS.length * RANKS.indexOf(high!) + RANKS.indexOf(low!);
  return strengthOf(handClass) > strengthOf(own);
}

/** Null where no card, or more than one, is missing for a flush. */
function suitDrawn(combo: string, board: readonly Card[]): string | null {
  const counts = countBySuit([...cardsOf(combo), ...board]);
  return (
    cardsOf(combo)
      .map(suitOf)
      .find(suit => counts[suit] === 4) ?? null
  );
}

const highestIn = (suit: string, combo: string) =>
  Math.max(...cardsOf(combo).map(card => (suitOf(card) === suit ? rankOf(card) : 0)));
