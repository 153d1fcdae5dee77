/*
 * Picks the bluffs out of a betting range by weight: the hands without a pair, or, where these are
 * too few to count, whatever falls short of value.
 */
import type { StreetNode } from '../../../solver/street';
import { handArchetypeOf, isValueArchetype } from '../../archetype';
import { type WeighedHand, weigh } from '../makeUp';
import { PRACTICALLY_NEVER } from '../mix';

/** Where everybody has a pair by the end, the weak ones are the bluffs. */
export function bluffsIn(bets: readonly WeighedHand[], board: StreetNode['board']) {
  const isPlayed = (some: readonly WeighedHand[]) => weigh(some) / weigh(bets) >= PRACTICALLY_NEVER;
  const unpaired = bets.filter(({ combo }) => handArchetypeOf(combo, board).madeTier === 'HighCard');
  if (isPlayed(unpaired)) return { bluffs: unpaired, isOfPairs: false };
  const weak = bets.filter(({ combo }) => !isValueArchetype(handArchetypeOf(combo, board)));
  // Even with no bluffs found isOfPairs is true, so check the list first.
  return { bluffs: isPlayed(weak) ? weak : [], isOfPairs: true };
}
