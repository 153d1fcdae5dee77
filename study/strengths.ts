import { type Card, cardCode } from '../poker/cards';
import { rankCodes } from '../poker/ranking';
import { cardsOf } from './archetype';

/** Compares others with a hand as it stands: above 0 for one that beats it, 0 for one that splits the pot. */
export function comparedWith(combo: string, board: readonly Card[]): (other: string) => number {
  const strengthOf = (one: string) => rankCodes([...cardsOf(one), ...board].map(cardCode));
  const own = strengthOf(combo);
  return other => strengthOf(other) - own;
}
