import type { OlderSolverData } from '../../../bridge/service';

export type SolverData = NonNullable<OlderSolverData['data']>;

/** In characters of JSON. */
const MOST_HELD = 50 * 1024 * 1024;
const LASTS_MS = 30 * 60_000;

type Entry = { data: SolverData; size: number; storedAtMs: number };

/** Holds what was read of some hands, the oldest leaving first. Of a hand that is too large for it, nothing else stays. */
export function createSolverDataCache({ mostHeld = MOST_HELD, lastsMs = LASTS_MS } = {}) {
  const entries = new Map<string, Entry>();
  let held = 0;

  function remove(handId: string) {
    held -= entries.get(handId)?.size ?? 0;
    entries.delete(handId);
  }

  return {
    get(handId: string): SolverData | null {
      const entry = entries.get(handId);
      if (entry && Date.now() - entry.storedAtMs > lastsMs) remove(handId);
      return entries.get(handId)?.data ?? null;
    },
    set(handId: string, data: SolverData) {
      remove(handId);
      const { length: size } = JSON.stringify(data);
      for (const oldest of entries.keys()) {
        if (held + size <= mostHeld) break;
        remove(oldest);
      }
      entries.set(handId, { data, size, storedAtMs: Date.now() });
      held += size;
    },
  };
}
