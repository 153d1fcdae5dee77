import { useCallback, useMemo, useState } from 'react';
import { ALL_TIME, sinceDateOf } from '../../insights/hero/timeWindows';
import { PLAYERS_IN_GENERAL } from '../../insights/opponents/population';
import { useLastKnown, useLoaded } from '../kit/latest';
import { readPopulation } from '../opponents/population';

/** How the hero played in a time window. Until that is known, what was shown of another one stays. */
export function useLeaks(windowIndex: number) {
  const [tries, setTries] = useState(0);
  const hero = useLoaded(loadHero);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another try is another reading
  const load = useCallback(() => loadWindow(windowIndex), [windowIndex, tries]);
  const { data, loading, error } = useLoaded(load);
  const shown = useLastKnown(data);
  // What he does unlike the others takes a moment longer.
  const { data: found, loading: isComparing } = useLoaded(
    useMemo(
      () => shown && (async () => ({ insights: await window.ostelvan.vov.getHeroInsights(shown.since) })),
      [shown],
    ),
  );
  const compared = useLastKnown(found);
  return {
    heroName: hero.data?.player_name || 'Hero',
    player: shown?.player ?? null,
    best: shown?.headlines?.biggestWin ?? null,
    since: shown?.since ?? '',
    sinceMs: shown?.sinceMs ?? null,
    /** With whom he is compared. */
    population: shown?.population ?? PLAYERS_IN_GENERAL,
    insights: compared && (compared.insights ?? []),
    /** Without opponents to compare with nobody has a habit. */
    isCompared: compared?.insights !== null,
    isLoading: loading || isComparing,
    hasFailed: error !== null,
    retry: () => setTries(count => count + 1),
  };
}

const loadHero = () => window.ostelvan.vov.getHeroPlayerStats();

async function loadWindow(windowIndex: number) {
  const since = sinceDateOf(windowIndex, Date.now());
  const { vov } = window.ostelvan;
  const readPlayer = vov.getHeroStatsSince(since);
  const [player, population, headlines] = await Promise.all([
    readPlayer,
    readPlayer.then(readPopulation),
    vov.getDashboardHeadlines(since),
  ]);
  return {
    since,
    sinceMs: windowIndex === ALL_TIME ? null : Date.parse(since),
    player,
    population,
    headlines,
  };
}
