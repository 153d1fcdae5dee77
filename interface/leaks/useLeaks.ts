import { useCallback, useMemo, useState } from 'react';
import { heroInsightsFromContext } from '../../insights/hero/leakInsights';
import { sinceDateOf } from '../../insights/hero/timeWindows';
import { useLoaded } from '../kit/latest';

/** The hero's figures of all time, and what he did in a time window. An answer about another window is dropped. */
export function useLeaks(windowIndex: number) {
  const [tries, setTries] = useState(0);
  const hero = useLoaded(loadHero);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another try is another reading
  const load = useCallback(() => loadWindow(windowIndex), [windowIndex, tries]);
  const { data, loading, error } = useLoaded(load);
  return {
    player: hero.data,
    headlines: data?.headlines ?? null,
    since: data?.since ?? '',
    insights: useMemo(() => data && heroInsightsFromContext(data.context), [data]),
    isLoading: loading,
    hasFailed: error !== null,
    retry: () => setTries(count => count + 1),
  };
}

const loadHero = () => window.ostelvan.vov.getHeroPlayerStats();

async function loadWindow(windowIndex: number) {
  const since = sinceDateOf(windowIndex, Date.now());
  const { vov } = window.ostelvan;
  const [headlines, context] = await Promise.all([vov.getDashboardHeadlines(since), vov.getHeroPatternsContext(since)]);
  return { since, headlines, context };
}
