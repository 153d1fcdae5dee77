/*
 * Groups the drilled concepts into the bundles that can be offered together, as plain data with no
 * logic. The import is of a type alone, so the compiler checks the slugs and nothing is loaded for
 * them at run time.
 */
import type { ConceptSlug } from './conceptKinds';

/** Concepts that belong together. */
export type DrillBundle = {
  /**
   * A new bundle needs its id here first. The compiler refuses an unknown id, but not one that is
   * used twice or has no entry below.
   */
  id: 'flop-essentials' | 'barrel-lines' | 'reraised-pots' | 'pressure-defense' | 'tricky-lines' | 'bvb';
  name: string;
  blurb: string;
  /**
   * A concept may be in several bundles: 'facing-cbet' is in 'flop-essentials' and in
   * 'pressure-defense', so a slug alone doesn't tell the bundle.
   */
  concepts: ConceptSlug[];
  /**
   * Bundles share these, so an accent can't serve as a key.
   */
  accent: 'orange' | 'green' | 'gold';
};

export const DRILL_BUNDLES: DrillBundle[] = [
  {
    id: 'flop-essentials',
    name: 'Flop fundamentals',
    blurb: 'C-bet, defend, and check-raise the common flop nodes.',
    concepts: ['cbet-ip', 'cbet-oop', 'facing-cbet', 'facing-cbet-ip', 'check-raise-flop'],
    accent: 'orange',
  },
  {
    id: 'barrel-lines',
    name: 'Barrel lines',
    blurb: 'Delayed c-bets, double barrels, and river pressure.',
    concepts: ['delayed-cbet', 'double-barrel', 'triple-barrel', 'river-probe-bet'],
    accent: 'green',
  },
  {
    id: 'reraised-pots',
    name: 'Re-raised pots',
    blurb: '3-bet and 4-bet pots without the autopilot.',
    concepts: ['3bp-ip-aggressor', '3bp-oop-aggressor', '3bp-called-ip', '3bp-called-oop', '4bp-ip-aggressor'],
    accent: 'gold',
  },
  {
    id: 'pressure-defense',
    name: 'Pressure defense',
    blurb: 'Face c-bets, check-raises, barrels, and river bets.',
    concepts: ['facing-cbet', 'facing-cbet-ip', 'facing-check-raise', 'facing-double-barrel', 'facing-river-bet'],
    accent: 'green',
  },
  {
    id: 'tricky-lines',
    name: 'Tricky lines',
    blurb: 'Donks, delayed lines, and check-through turns.',
    concepts: [
      'donk-bet-flop',
      'facing-donk-flop',
      'facing-delayed-cbet',
      'turn-after-flop-check-through',
      'turn-after-xr-called',
    ],
    accent: 'gold',
  },
  {
    id: 'bvb',
    name: 'Blind battle',
    blurb: 'The widest pot in poker: SB pressure, BB defense.',
    concepts: ['bvb-postflop-sb', 'bvb-postflop-bb'],
    accent: 'orange',
  },
];
