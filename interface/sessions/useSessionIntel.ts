import { useCallback } from 'react';
import { useLoaded } from '../kit/latest';

/** The local report about one session or sitting. */
export function useSessionIntel(id: number | null | undefined, { sitting = false } = {}) {
  const load = useCallback(() => window.ostelvan.sessionIntel.getLocal(id!, { sitting }), [id, sitting]);
  const { data, loading } = useLoaded(id ? load : null);
  return { data, loading };
}

/** The local report about all sessions. */
export function useGlobalSessionIntel() {
  const { data, loading } = useLoaded(loadGlobal);
  return { data, loading };
}

const loadGlobal = () => window.ostelvan.sessionIntel.getGlobal();
