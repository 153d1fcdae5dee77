/*
 * Joins stored JSON figures with personas written here to show how kinds of players behave. A card
 * starts from a name: persona, pack and portrait are looked up under it, and the pack's figures
 * are filled into the portrait. Fold rates come from a separate table of lines, searched either by
 * pot, street and facing or by the name of a kind. The JSON is cast at import, so its shape is not
 * checked at run time, and no function here changes the tables.
 */
import { fillText } from '../../words/fillText';
import type { PlayerArchetype } from '../opponents/archetype';
import lines from './data/archetypeLines.json';
import packs from './data/archetypePacks.json';
import portraits from './data/personas.json';

/** How the eight kinds of players play in a large pool. Every rate here is a percentage, and null where nothing is known. */
export type ArchetypePack = {
  player_share: number;
  confidence: 'high' | 'medium' | 'low';
  style: Record<StyleFigure, number | null>;
  /**
   * `rfi_by_pos` is partial, so a position may have no rate at all.
   */
  preflop: Record<PreflopFigure, number | null> & { rfi_by_pos: Partial<Record<string, number>> };
  /** Shares that add up to 1. */
  showdown: { composition: ShowdownComposition };
  radar: { axis: string; value: number }[];
  leaks: { title: string; stat: string; baseline: string; edge: number; exploit: string }[];
};

/**
 * Also the names under which fillText gets these figures. `three_bet` is a PreflopFigure too, and
 * buildArchetypeCard lets the one from here win.
 */
type StyleFigure =
  | 'vpip'
  | 'pfr'
  | 'cbet_flop'
  | 'barrel_turn'
  | 'barrel_river'
  | 'stab_turn'
  | 'fold_to_cbet_flop'
  | 'fold_to_cbet_turn'
  | 'fold_to_cbet_river'
  | 'af'
  | 'three_bet'
  | 'gap';
type PreflopFigure = 'rfi_overall' | 'limp' | 'three_bet' | 'cold_call' | 'four_bet' | 'fold_to_steal';
type ShowdownComposition = Record<string, number>;

export type AccentName = 'green' | 'orange' | 'red' | 'gold' | 'teal' | 'purple' | 'grey';

/** One kind of player as the screens present it. `persona` tells about it in a few sentences. */
export type ArchetypeCard = {
  name: PlayerArchetype;
  slug: string;
  accent: AccentName;
  tagline: string;
  persona: string;
  pack: ArchetypePack;
};

type Persona = Pick<ArchetypeCard, 'slug' | 'accent' | 'tagline'>;
/**
 * The keys must match those of the JSON tables to the letter: buildArchetypeCard looks up all
 * three by the same name, and archetypeFoldSpread drops kinds that have no entry here.
 */
export const ARCHETYPE_PERSONAS = new Map<PlayerArchetype, Persona>([
  ['Shark', { slug: 'shark', accent: 'green', tagline: 'Tight, aggressive, high volume' }],
  ['LAG', { slug: 'lag', accent: 'orange', tagline: 'Loose, aggressive, genuinely tough' }],
  ['Maniac', { slug: 'maniac', accent: 'red', tagline: 'Opens everything, 3bets the world' }],
  ['TAG', { slug: 'tag', accent: 'gold', tagline: 'Tight-aggressive, solid fundamentals' }],
  ['Fish', { slug: 'fish', accent: 'teal', tagline: 'Loose-passive, limps and calls' }],
  ['Calling Station', { slug: 'calling-station', accent: 'purple', tagline: 'Never folds, almost never raises' }],
  ['Nit', { slug: 'nit', accent: 'grey', tagline: 'Ultra-tight, easy to read' }],
  ['Rock', { slug: 'rock', accent: 'grey', tagline: 'Premiums only, folds everything else' }],
]);
/**
 * A Map finds its own entries only, so a name such as "constructor" gives undefined, where a plain
 * object would give an inherited function.
 */
const ARCHETYPE_PACKS: ReadonlyMap<string, ArchetypePack> = new Map(
  Object.entries(packs as Record<PlayerArchetype, ArchetypePack>),
);
const PORTRAITS = new Map(Object.entries(portraits));

/**
 * Sets the order of listArchetypeCards. A kind left out here could still be built by name but
 * would not be listed.
 */
const ARCHETYPE_ORDER: PlayerArchetype[] = ['Shark', 'LAG', 'Maniac', 'TAG', 'Fish', 'Calling Station', 'Nit', 'Rock'];

/**
 * Null for a name without a persona or a pack. Case matters: "Calling Station" gives a card,
 * "calling station" does not.
 */
export function buildArchetypeCard(name: string): ArchetypeCard | null {
  const archetype = name as PlayerArchetype;
  const [persona, pack] = [ARCHETYPE_PERSONAS.get(archetype), ARCHETYPE_PACKS.get(archetype)];
  if (!persona || !pack) return null;
  // The rates by position are an object, not a single figure, so they stay out of the values for
  // the text. The card still carries them in `pack`.
  const { rfi_by_pos, ...preflop } = pack.preflop;
  // Style is spread last, so its `three_bet` replaces the preflop one. The `!` relies on a
  // portrait for every name that has both a persona and a pack.
  const text = fillText(PORTRAITS.get(name)!, { ...preflop, ...pack.style });
  const { slug, accent, tagline } = persona;
  return { name: archetype, slug, accent, tagline, persona: text, pack };
}

/** The kinds of players that are met often enough to say how they play after the flop. */
export const listArchetypeCards = () =>
  ARCHETYPE_ORDER.flatMap(name => buildArchetypeCard(name) ?? []).filter(({ pack }) => pack.style.cbet_flop !== null);

type ArchetypeLineResponse = {
  pot_type: string;
  street: string;
  facing: string;
  field_fold: number;
  spread: number;
  /** `delta`: against all of them together, in points. */
  archetypes: { archetype: string; fold: number; delta: number; reliable: boolean }[];
};
const ARCHETYPE_LINE_RESPONSES = lines as ArchetypeLineResponse[];

/** How often each kind of player folds on a line, the highest rate first. */
export type ArchetypeSpread = {
  field: number;
  spread: number;
  items: (Persona & { name: PlayerArchetype; fold: number; delta: number; reliable: boolean })[];
};

/** With a smaller spread, kinds of players hardly differ. */
const ARCHETYPE_MIN_SPREAD = 8;
const MIN_ARCHETYPES = 3;

/**
 * Null where the line is not in the table, the spread is too small or too few kinds are known.
 * topArchetypeLeaks turns that null into an empty list.
 */
export function archetypeFoldSpread(line: { potType: string; street: string; facing: string }): ArchetypeSpread | null {
  const found = ARCHETYPE_LINE_RESPONSES.find(
    ({ pot_type, street, facing }) => pot_type === line.potType && street === line.street && facing === line.facing,
  );
  // A spread of exactly 8 still counts.
  if (!found || found.spread < ARCHETYPE_MIN_SPREAD) return null;
  const items = found.archetypes.flatMap(({ archetype, fold, delta, reliable }) => {
    const name = archetype as PlayerArchetype;
    const persona = ARCHETYPE_PERSONAS.get(name);
    return persona ? [{ ...persona, name, fold, delta, reliable }] : [];
  });
  // Counted after unknown kinds are dropped but with unreliable ones included, so three items need
  // not be three reliable rates.
  if (items.length < MIN_ARCHETYPES) return null;
  return { field: found.field_fold, spread: found.spread, items: items.toSorted((a, b) => b.fold - a.fold) };
}

/** Who differs most from the others on a line. */
export const topArchetypeLeaks = (line: Parameters<typeof archetypeFoldSpread>[0], count = 2) =>
  (archetypeFoldSpread(line)?.items ?? [])
    .filter(({ reliable }) => reliable)
    .toSorted((a, b) => Math.abs(b.delta) - Math.abs(a.delta))
    .slice(0, count);

/**
 * A code without an entry is shown as it is stored.
 */
const TOP_LINE_FACING_LABELS = new Map([
  ['vs_cbet', 'Flop c-bet'],
  ['vs_barrel_turn', 'Turn barrel'],
  ['vs_barrel_river', 'River barrel'],
  ['vs_donk', 'Donk lead'],
  ['vs_checkraise', 'Check-raise'],
]);
const TOP_LINE_POT_LABELS = new Map([
  ['SRP', 'SRP'],
  ['3BP', '3-bet'],
  ['4BP', '4-bet'],
  ['limped', 'Limped'],
]);
const MOST_TOP_LINES = 6;

/** Where a kind of player folds most. */
export const archetypeTopLines = (name: string, count = MOST_TOP_LINES) =>
  ARCHETYPE_LINE_RESPONSES.flatMap(({ facing, pot_type, street, archetypes }) => {
    // Unreliable rates are passed over, so a kind may end up with no lines, as does an unknown
    // name.
    const entry = archetypes.find(({ archetype, reliable }) => archetype === name && reliable);
    const label = TOP_LINE_FACING_LABELS.get(facing) ?? facing;
    const pot = TOP_LINE_POT_LABELS.get(pot_type) ?? pot_type;
    return entry ? [{ label, pot, street, fold: entry.fold, delta: entry.delta }] : [];
  })
    .toSorted((a, b) => b.fold - a.fold)
    .slice(0, count);
