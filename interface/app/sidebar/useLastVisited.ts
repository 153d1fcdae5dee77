import { useEffect, useState } from 'react';
import { useLocation } from 'react-router';

/** What a screen stored when it was open last. It does so as it likes, so that is read again on every change of the path. */
export function useLastVisited(preference: string): string | null {
  const { pathname } = useLocation();
  const [visited, setVisited] = useState<string | null>(null);

  // biome-ignore lint/correctness/useExhaustiveDependencies: see above
  useEffect(() => {
    let isWanted = true;
    window.ostelvan.db.getPreference(preference).then(
      stored => isWanted && stored && setVisited(stored),
      () => {}, // the one from before stays
    );
    return () => {
      isWanted = false;
    };
  }, [pathname, preference]);
  return visited;
}
