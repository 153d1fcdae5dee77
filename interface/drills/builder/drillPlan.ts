import { DRILL_CONCEPTS, type DrillMode, defaultDrillPool } from '../../../drills/concepts';
import { readLocal, writeLocal } from '../../kit/localStore';
import { type DrillFilters, FILTER_KEYS, FORMATS, NO_DRILL_FILTERS } from './drillFilters';

/** What the player has put together: it is there again when he comes back. */
export type DrillPlan = { format: string; picked: string[]; filters: DrillFilters };

const FORMAT_KEY = 'drill-format';
const PICKED_KEY = 'drill-selected-concepts';
const LAST_KEY = 'drill-last-session';

export const readDrillPlan = (): DrillPlan => ({
  format: FORMATS.find(({ value }) => value === readLocal(FORMAT_KEY))?.value ?? 'all',
  picked: textsIn(readJson(PICKED_KEY)),
  filters: Object.fromEntries(
    FILTER_KEYS.map(key => [key, readLocal(`drill-${key}`) || NO_DRILL_FILTERS[key]]),
  ) as DrillFilters,
});

export function writeDrillPlan({ format, picked, filters }: DrillPlan) {
  writeLocal(FORMAT_KEY, format);
  writeLocal(PICKED_KEY, JSON.stringify(picked));
  for (const key of FILTER_KEYS) writeLocal(`drill-${key}`, filters[key]);
}

/** The drill that was started last. Without concepts it dealt from all. */
export type LastDrill = { mode: DrillMode; conceptIds: string[]; format: string; at?: number };

export const writeLastDrill = (drill: LastDrill) => writeLocal(LAST_KEY, JSON.stringify(drill));

/** Null when there is none, or when nothing of it can be drilled any more. */
export function readLastDrill(): LastDrill | null {
  const { mode, conceptIds, format, at } = (readJson(LAST_KEY) ?? {}) as Record<string, unknown>;
  if (mode !== 'spot-trainer') return null;
  const stored = textsIn(conceptIds);
  const known = stored.filter(slug => {
    const concept = DRILL_CONCEPTS.get(slug);
    return concept && !concept.hidden && !concept.comingSoon;
  });
  if (stored.length > 0 && known.length === 0) return null;
  return {
    mode,
    conceptIds: known,
    format: typeof format === 'string' ? format : 'all',
    at: typeof at === 'number' && at ? at : undefined,
  };
}

/** Where the trainer deals by this plan. */
export function drillAddress({ format, picked, filters }: DrillPlan): string {
  const pool = defaultDrillPool('spot-trainer', new Set(picked));
  const query = new URLSearchParams(pool.length === 1 ? { concept: pool[0]! } : { concepts: pool.join() });
  for (const [key, value] of Object.entries({ format, ...filters })) if (value !== 'all') query.set(key, value);
  return `/drill?${query}`;
}

function readJson(key: string): unknown {
  try {
    return JSON.parse(readLocal(key) ?? 'null');
  } catch {
    return null; // damaged
  }
}

const textsIn = (value: unknown): string[] =>
  Array.isArray(value) ? value.filter(entry => typeof entry === 'string') : [];
