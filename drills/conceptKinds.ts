/*
 * Sorts each concept into a category, gives it a picture and sets the flags that decide where it
 * is offered. The slugs are the keys of the JSON texts, taken as a type alone. DRILL_CONCEPTS
 * joins each entry with its texts and its readiness, and the default pool and the bundles then
 * filter by the flags.
 */
import type conceptTexts from './data/drillConcepts.json';

/** The name of a concept in the code, in addresses and in whatever is stored. */
export type ConceptSlug = keyof typeof conceptTexts;

export type ConceptKind = {
  /**
   * Concepts of the category "meta" stay out of the default pool.
   */
  category: 'meta' | 'preflop' | 'initiative' | 'defense' | '3bet-pots' | 'bvb';
  /** The name of a picture. The page knows them all. */
  icon: string;
  /** Never offered by itself. */
  hidden?: boolean;
  /**
   * Keeps a concept out of the default pool, but the bundles don't look at it. One that must stay
   * out of those too needs `hidden` as well, as "facing-overbet" has.
   */
  comingSoon?: boolean;
  /**
   * Takes the concept out of the default pool of the spot trainer. It doesn't make it ready for
   * full hands: that hangs on there being no reason in NOT_READY_REASONS.
   */
  fullHandOnly?: boolean;
  /**
   * Neither the default pool nor the bundles depend on it.
   */
  isNew?: boolean;
};

/**
 * A slug that is in the texts but not here fails to compile, and so does an entry without texts.
 * The order here has no effect on lists, which follow the texts.
 */
export const CONCEPT_KINDS = {
  random: { category: 'meta', icon: 'Aperture' },
  all: { category: 'meta', icon: 'Layers' },
  'preflop-rfi-open': { category: 'preflop', icon: 'Flag', isNew: true },
  'preflop-sb-vs-bb': { category: 'preflop', icon: 'Crosshair', hidden: true, isNew: true },
  'preflop-3bet-vs-open': { category: 'preflop', icon: 'ArrowUpRight', isNew: true },
  'preflop-flat-vs-open': { category: 'preflop', icon: 'Minus', isNew: true },
  'preflop-4bet-vs-3bet': { category: 'preflop', icon: 'ChevronsUp', isNew: true },
  'preflop-facing-4bet': { category: 'preflop', icon: 'Shield', hidden: true, isNew: true },
  'preflop-shove': { category: 'preflop', icon: 'Zap', isNew: true },
  'preflop-reshove-vs-open': { category: 'preflop', icon: 'Flame', isNew: true },
  'cbet-ip': { category: 'initiative', icon: 'Target' },
  'cbet-oop': { category: 'initiative', icon: 'Target' },
  'donk-bet-flop': { category: 'initiative', icon: 'Rocket', isNew: true },
  'river-probe-bet': { category: 'initiative', icon: 'Compass', isNew: true },
  'check-raise-flop': { category: 'initiative', icon: 'Zap' },
  'double-barrel': { category: 'initiative', icon: 'TrendingUp' },
  'delayed-cbet': { category: 'initiative', icon: 'Layers' },
  'triple-barrel': { category: 'initiative', icon: 'Flame' },
  'turn-after-xr-called': { category: 'initiative', icon: 'Zap' },
  'facing-cbet': { category: 'defense', icon: 'Shield' },
  'facing-cbet-ip': { category: 'defense', icon: 'Shield' },
  'facing-check-raise': { category: 'defense', icon: 'Zap' },
  'facing-raise-monotone': { category: 'defense', icon: 'Droplet', hidden: true, isNew: true },
  'facing-raise-rainbow': { category: 'defense', icon: 'Palette', hidden: true, isNew: true },
  'facing-double-barrel': { category: 'defense', icon: 'Shield' },
  'facing-delayed-cbet': { category: 'defense', icon: 'Shield' },
  'facing-donk-flop': { category: 'defense', icon: 'Shield', isNew: true },
  'facing-river-bet': { category: 'defense', icon: 'Eye' },
  'turn-after-cbet-called': { category: 'defense', icon: 'ArrowRight' },
  'turn-after-flop-check-through': { category: 'defense', icon: 'Layers' },
  'facing-overbet': { category: 'defense', icon: 'Shield', hidden: true, comingSoon: true },
  '3bp-oop-aggressor': { category: '3bet-pots', icon: 'TrendingUp' },
  '3bp-ip-aggressor': { category: '3bet-pots', icon: 'TrendingUp' },
  '3bp-called-oop': { category: '3bet-pots', icon: 'Shield' },
  '3bp-called-ip': { category: '3bet-pots', icon: 'Shield' },
  '4bp-ip-aggressor': { category: '3bet-pots', icon: 'ChevronsUp', fullHandOnly: true, isNew: true },
  'flop-3bet-pot-oop': { category: '3bet-pots', icon: 'TrendingUp', hidden: true },
  'flop-3bet-pot-ip': { category: '3bet-pots', icon: 'TrendingUp', hidden: true },
  'bvb-postflop-sb': { category: 'bvb', icon: 'Target', isNew: true },
  'bvb-postflop-bb': { category: 'bvb', icon: 'Shield', isNew: true },
} as const satisfies Record<ConceptSlug, ConceptKind>;

/**
 * Works because `as const` keeps each icon as a literal; with plain strings this would be just
 * `string`.
 */
export type ConceptIcon = (typeof CONCEPT_KINDS)[ConceptSlug]['icon'];
