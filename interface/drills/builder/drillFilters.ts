/*
 * Works out which filters hold for a planned drill and which options its menus offer.
 * fittingFilters copies the choices and runs one menu after another through keep, which sets a
 * choice back to "all" when its menu lacks it. The order matters: the stack is settled before the
 * dealt pairs are narrowed by it, then the hero's seat, then the villain's seat among the pairs
 * left for that hero. Lists that the service hasn't sent yet leave the seats and tournament stacks
 * unnarrowed.
 */
import type { PositionPairs, StackDepths } from '../../../bridge/service';
import type { DrillMode } from '../../../drills/concepts';
import { DRILL_STACK_BUCKETS, stackDepthMatches } from '../../../drills/spotFilters';

/** What a drill is narrowed to. "all" narrows nothing. */
export type DrillFilters = Record<(typeof FILTER_KEYS)[number], string>;
export type FilterKey = 'format' | keyof DrillFilters;
export type FilterOption = { value: string; label: string };

/**
 * These names also make the local storage keys and the query parameters in drillPlan.ts, so
 * renaming one loses the stored choice and changes the address.
 */
export const FILTER_KEYS = ['startStreet', 'stackDepth', 'boardTexture', 'highCard', 'heroPos', 'villainPos'] as const;
export const NO_DRILL_FILTERS = Object.fromEntries(FILTER_KEYS.map(key => [key, 'all'])) as DrillFilters;

/** In the order in which they stand on the screen. */
export const DRILL_FILTER_LABELS: Record<FilterKey, string> = {
  format: 'Format',
  startStreet: 'Start from',
  stackDepth: 'Stack',
  boardTexture: 'Texture',
  highCard: 'High card',
  heroPos: 'Hero pos',
  villainPos: 'Villain pos',
};

const ANY: FilterOption = { value: 'all', label: 'Any' };
const named = (...names: string[]): FilterOption[] => names.map(name => ({ value: name, label: name }));

export const FORMATS: FilterOption[] = [
  { value: 'all', label: 'All' },
  { value: 'cash', label: 'Cash' },
  { value: 'mtt', label: 'MTT' },
];
/**
 * Preflop has to stay first: for whole hands the menu drops the first entry by its place, not by
 * its name.
 */
const STREETS: FilterOption[] = ['Preflop', 'Flop', 'Turn', 'River'].map(label => ({
  value: label.toLowerCase(),
  label,
}));
const TEXTURES: FilterOption[] = ['Rainbow', 'Monotone', 'Two-tone', 'Paired'].map(label => ({
  value: label.toLowerCase(),
  label,
}));
const HIGH_CARDS = [...named('A', 'K', 'Q', 'J'), { value: 'T-low', label: 'T or lower' }];
const SEATS = named('UTG', 'UTG+1', 'LJ', 'HJ', 'CO', 'BTN', 'SB', 'BB');

/** What the service can deal. Null until it has said so. */
export type DealtLists = { depths: StackDepths | null; pairs: PositionPairs | null };
export type PlannedDrill = { mode: DrillMode; format: string; concepts: readonly string[] };

/**
 * The filters as they can hold for a drill, and what else could be chosen. A choice that the service can't deal counts as "all"
 * meanwhile: it comes back with the drill that it was made for.
 */
export function fittingFilters(chosen: DrillFilters, drill: PlannedDrill, { depths, pairs }: DealtLists) {
  const { mode, format } = drill;
  const filters = { ...chosen };
  // Changes the copy in filters and hands the options back, so a menu and its value are settled in
  // one step. What reads filters afterwards sees the settled value.
  const keep = (key: keyof DrillFilters, options: FilterOption[]) => {
    if (options.every(({ value }) => value !== filters[key])) filters[key] = 'all';
    return options;
  };
  const known = stackDepthOptions(mode, format, depths);
  // While the depths are null, a stored stack that isn't among the known options is added to them
  // instead of being reset. With cash and "40bb" chosen, known is Any and 100bb, so 40bb joins
  // them until the service's list can judge it.
  const isJudged = depths !== null || known.some(({ value }) => value === chosen.stackDepth);
  const pairsOfMode = pairs?.[listOf(mode)] ?? null;
  const options: Record<FilterKey, FilterOption[]> = {
    format: FORMATS,
    startStreet: keep('startStreet', [ANY, ...STREETS.slice(mode === 'full-hand' ? 1 : 0)]),
    stackDepth: keep('stackDepth', isJudged ? known : [...known, ...named(chosen.stackDepth)]),
    boardTexture: keep('boardTexture', [ANY, ...TEXTURES]),
    highCard: keep('highCard', [ANY, ...HIGH_CARDS]),
    heroPos: [],
    villainPos: [],
  };
  // Null while the pairs aren't there, which leaves the seats unnarrowed. Once they are, a concept
  // without an entry adds no pair, and with no pairs at all the seat menus hold just Any.
  const dealt = pairsOfMode && drill.concepts.flatMap(concept => pairsOfMode[concept] ?? []);
  const fits = dealt?.filter(
    ([, , depthBB, ofFormat]) =>
      (format === 'all' || format === ofFormat) && stackDepthMatches(depthBB, filters.stackDepth),
  );
  const seatsAmong = (seats: (string | null)[] | undefined) => [
    ANY,
    ...(seats ? SEATS.filter(({ value }) => seats.includes(value)) : SEATS),
  ];
  options.heroPos = keep('heroPos', seatsAmong(fits?.map(([hero]) => hero)));
  const againstHero = fits?.filter(([hero]) => filters.heroPos === 'all' || filters.heroPos === hero);
  options.villainPos = keep('villainPos', seatsAmong(againstHero?.map(([, villain]) => villain)));
  return { filters, options };
}

const listOf = (mode: DrillMode) => (mode === 'full-hand' ? 'fullHand' : 'spotTrainer');

/** Cash games have a few depths, tournaments any. */
function stackDepthOptions(mode: DrillMode, format: string, depths: StackDepths | null): FilterOption[] {
  const { cash = [], mtt } = depths ? (depths[listOf(mode)] ?? {}) : { cash: [100] };
  if (format === 'cash') return [ANY, ...named(...cash.map(depthBB => `${depthBB}bb`))];
  // With cash [100] and mtt [20, 40], the format "all" tests the buckets against 20, 40 and 100,
  // "mtt" against 20 and 40 alone. An undefined or empty list offers the full set of buckets.
  const dealt = mtt && [...mtt, ...(format === 'mtt' ? [] : cash)];
  const buckets = DRILL_STACK_BUCKETS.filter(
    ({ value }) => !dealt?.length || dealt.some(depthBB => stackDepthMatches(depthBB, value)),
  );
  return [ANY, ...buckets.map(({ value, label }) => ({ value, label }))];
}
