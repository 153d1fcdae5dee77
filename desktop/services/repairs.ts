import type { preparePreferences } from './queries/preferences';
import type { prepareSchema } from './queries/schema';

/** A repair of stored data that runs once for each database file. */
export type Repair = {
  /** The preference that remembers it, and the value that means done. */
  key: string;
  version: string;
  needsSittings?: boolean;
  /** Does the work and answers the line for the log. */
  run: () => string;
  /** What the log says before the error. */
  failure: string;
};

type Markers = Pick<ReturnType<typeof preparePreferences>, 'getPreference' | 'setPreference'>;

/** Runs what this file still needs, in order. A repair that fails is tried again at the next start. */
export function runRepairs(
  repairs: Repair[],
  { getPreference, setPreference }: Markers,
  { tableExists }: Pick<ReturnType<typeof prepareSchema>, 'tableExists'>,
) {
  for (const { key, version, needsSittings, run, failure } of repairs) {
    if (needsSittings && !tableExists('sittings')) continue;
    try {
      if (getPreference(key) === version) continue;
      const line = run();
      setPreference(key, version);
      console.info(line);
    } catch (error) {
      console.warn(failure, error);
    }
  }
}
