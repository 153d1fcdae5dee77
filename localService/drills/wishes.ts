import type { NextSpotQuery } from '../../bridge/service';
import { CONCEPT_SPOTS } from '../../drills/conceptSpots';
import { defaultDrillPool } from '../../drills/concepts';
import { PREFLOP_PLACES, type PreflopPlace } from '../../drills/preflopSpots';
import { type FlopFilters, stackDepthMatches } from '../../drills/spotFilters';

/** What the player wants to practise. */
export type Wish = FlopFilters & {
  concepts: string[];
  format: string | null;
  heroPos: string | null;
  villainPos: string | null;
  stackDepth: string | null;
  startStreet: string | null;
  /** Boards and hands that he has just had. */
  excluded: string[];
};

/** A situation in which a concept can be dealt. Who opens the pot has no villain yet. */
export type DrillPlace = Pick<PreflopPlace, 'concept' | 'hero' | 'villain' | 'stackBb' | 'gameType'> & {
  street: 'preflop' | 'flop' | 'turn' | 'river';
  /** Before the flop alone. */
  preflop?: PreflopPlace;
};

export const DRILL_PLACES: readonly DrillPlace[] = [
  ...PREFLOP_PLACES.map((preflop): DrillPlace => {
    const { concept, hero, villain, stackBb, gameType } = preflop;
    return { concept, hero, villain, stackBb, gameType, street: 'preflop', preflop };
  }),
  ...[...CONCEPT_SPOTS].map(([concept, { hero, villain, before }]): DrillPlace => {
    const street = (['flop', 'turn', 'river'] as const)[before.length]!;
    return { concept, hero, villain, stackBb: 100, gameType: 'cash', street };
  }),
];

/** An empty choice, and "all", is none. */
export function readWish(query: URLSearchParams): Wish {
  const choice = (name: keyof NextSpotQuery) => {
    const value = query.get(name)?.trim();
    return value && value !== 'all' ? value : null;
  };
  const list = (name: keyof NextSpotQuery) => choice(name)?.split(',').filter(Boolean) ?? [];
  const named = [...list('concepts'), ...list('concept')].filter(slug => slug !== 'random');
  return {
    concepts: named.length > 0 ? [...new Set(named)] : defaultDrillPool('spot-trainer', new Set()),
    format: choice('format'),
    boardTexture: choice('boardTexture'),
    highCard: choice('highCard'),
    heroPos: choice('heroPos')?.toUpperCase() ?? null,
    villainPos: choice('villainPos')?.toUpperCase() ?? null,
    stackDepth: choice('stackDepth')?.toLowerCase() ?? null,
    startStreet: choice('startStreet')?.toLowerCase() ?? null,
    excluded: list('excludeBoards'),
  };
}

/** Where the wish can be fulfilled. A filter of the flop rules out all decisions before it. */
export function placesFor(wish: Wish): DrillPlace[] {
  const fits = (wanted: string | null, value: string | null) => wanted === null || wanted === value;
  const hasFlopFilter = wish.boardTexture !== null || wish.highCard !== null;
  return DRILL_PLACES.filter(
    ({ concept, hero, villain, stackBb, gameType, street }) =>
      wish.concepts.includes(concept) &&
      fits(wish.format, gameType) &&
      fits(wish.heroPos, hero) &&
      fits(wish.villainPos, villain) &&
      fits(wish.startStreet, street) &&
      stackDepthMatches(stackBb, wish.stackDepth ?? 'all') &&
      !(hasFlopFilter && street === 'preflop'),
  );
}
