/*
 * Keeps the builder's plan in local storage, reads the last drill from there and turns a plan into
 * what starts a drill. Stored values may be stale or damaged: readDrillPlan falls back to
 * defaults, while readLastDrill gives up with null when nothing usable is left. On the way out a
 * plan becomes either a session config for whole hands or an address for single decisions, both
 * drawing their concepts from defaultDrillPool. A filter at "all" is sent as null in the config
 * and left out of the address.
 */
import type { DrillPlaySessionConfig } from '../../../bridge/service';
import { DRILL_CONCEPTS, type DrillMode, defaultDrillPool } from '../../../drills/concepts';
import { dealOfSignature } from '../../../drills/planSignature';
import type { DrillSignature } from '../../../drills/trainingPlan';
import { LAST_DRILL_KEY, type LastDrill } from '../../drillPlay';
import { readLocal, writeLocal } from '../../kit/localStore';
import { type DrillFilters, FILTER_KEYS, FORMATS, NO_DRILL_FILTERS } from './drillFilters';

/** What the player has put together: it is there again when he comes back. */
export type DrillPlan = { mode: DrillMode; format: string; picked: string[]; filters: DrillFilters };

const MODE_KEY = 'drill-mode';
const FORMAT_KEY = 'drill-format';
const PICKED_KEY = 'drill-selected-concepts';

/**
 * Filter values are taken as stored, without a check; fittingFilters later sets aside those that
 * no menu offers. The picks go through inMode, so a stored slug marked as not ready for whole
 * hands drops out in that mode.
 */
export const readDrillPlan = (): DrillPlan =>
  inMode(readLocal(MODE_KEY) === 'full-hand' ? 'full-hand' : 'spot-trainer', {
    format: FORMATS.find(({ value }) => value === readLocal(FORMAT_KEY))?.value ?? 'all',
    picked: textsIn(readJson(PICKED_KEY)),
    filters: Object.fromEntries(
      FILTER_KEYS.map(key => [key, readLocal(`drill-${key}`) || NO_DRILL_FILTERS[key]]),
    ) as DrillFilters,
  });

/** Not everything can be played to the end of the hand. */
export const inMode = (mode: DrillMode, plan: Omit<DrillPlan, 'mode'>): DrillPlan => ({
  ...plan,
  mode,
  picked: plan.picked.filter(slug => mode !== 'full-hand' || DRILL_CONCEPTS.get(slug)?.fullHandReady !== false),
});

export function writeDrillPlan({ mode, format, picked, filters }: DrillPlan) {
  writeLocal(MODE_KEY, mode);
  writeLocal(FORMAT_KEY, format);
  writeLocal(PICKED_KEY, JSON.stringify(picked));
  for (const key of FILTER_KEYS) writeLocal(`drill-${key}`, filters[key]);
}

/** Null when there is none, or when nothing of it can be drilled any more. */
export function readLastDrill(): LastDrill | null {
  const { mode, conceptIds, format, at, signature } = (readJson(LAST_DRILL_KEY) ?? {}) as Record<string, unknown>;
  if (mode !== 'spot-trainer' && mode !== 'full-hand') return null;
  const stored = textsIn(conceptIds);
  const known = stored.filter(slug => {
    const concept = DRILL_CONCEPTS.get(slug);
    return concept && !concept.hidden && !concept.comingSoon && (mode !== 'full-hand' || concept.fullHandReady);
  });
  // An empty stored list means a random concept and goes through. A list whose slugs have all
  // dropped out must not pass as empty too, or resuming would start a random drill in place of the
  // one he had.
  if (stored.length > 0 && known.length === 0) return null;
  if (signature && !dealOfSignature(signature)) return null;
  return {
    mode,
    conceptIds: known,
    format: typeof format === 'string' ? format : 'all',
    at: typeof at === 'number' && at ? at : undefined,
    signature: signature as DrillSignature | undefined,
  };
}

/** What a session of whole hands deals by this plan. */
export function sessionWishes({ format, picked, filters }: DrillPlan): DrillPlaySessionConfig {
  const pool = defaultDrillPool('full-hand', new Set(picked));
  // Null stands for an open filter here, so highCard "A" and heroPos "all" go out as highCard "A"
  // and heroPos null.
  const narrowed = Object.entries({ ...filters, format }).map(([key, value]) => [key, value === 'all' ? null : value]);
  return {
    ...(pool.length === 1 ? { conceptId: pool[0] } : { conceptIds: pool }),
    potType: null,
    difficulty: null,
    ...Object.fromEntries(narrowed),
  };
}

/** Where the trainer deals by this plan. */
export function drillAddress({ format, picked, filters }: Omit<DrillPlan, 'mode'>): string {
  const pool = defaultDrillPool('spot-trainer', new Set(picked));
  const query = new URLSearchParams(pool.length === 1 ? { concept: pool[0]! } : { concepts: pool.join() });
  // URLSearchParams encodes the values, so the seat UTG+1 goes as UTG%2B1; a bare plus would be
  // read back as a space.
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
