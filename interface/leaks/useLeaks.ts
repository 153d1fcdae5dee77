/*
 * Loads the file in two steps: first the figures of a window, then the insights for the starting
 * day that came with them. Both steps keep their last known result, so the screen isn't emptied
 * between two windows.
 */
import { type RefObject, useMemo } from 'react';
import type { LeakInsightSummary } from '../../insights/hero/leakInsights';
import { ALL_TIME, HERO_TIME_WINDOWS, sinceDateOf } from '../../insights/hero/timeWindows';
import { AFTER_CLASSIFICATION } from '../caseFiles';
import { dossierPopulation, readDossierPopulation } from '../dossiers/case/dossierPopulation';
import { useHeldValue } from '../kit/heldPlace';
import { useLastKnown, useLoaded } from '../kit/latest';
import { createLive, useLive } from '../kit/live';
import type { InWindow } from './leakStats';

/**
 * The hero's figures of all time, and what he did in a time window. Until that is known, what was shown of another one stays. After
 * an import no habit changes its place while the pointer is `around`.
 */
export function useLeaks(windowIndex: number, around: RefObject<HTMLElement | null>) {
  // The memo keeps one live source per window; without it each render would create another.
  const { data, hasFailed, reread } = useLive(useMemo(() => windowOf(windowIndex), [windowIndex]));
  const shown = useLastKnown(data);
  // His habits take a moment longer.
  const { data: found, loading: isLooking } = useLoaded(
    useMemo(
      () =>
        shown &&
        (async () => ({ since: shown.since, insights: await window.ostelvan.vov.getHeroInsights(shown.since) })),
      [shown],
    ),
  );
  // `found` carries its own `since`, by which `hasMoved` tells a reordering within one window from
  // a change of window.
  const held = useHeldValue(useLastKnown(found), { around, comesByItself: hasMoved });
  // `hasFailed` is told only while there is no data; a failed reread behind existing data stays
  // silent.
  return {
    player: shown?.player ?? null,
    inWindow: shown?.inWindow ?? NOTHING_YET,
    since: shown?.since ?? '',
    sinceMs: shown?.sinceMs ?? null,
    /** With whom he is compared. */
    population: shown?.population ?? dossierPopulation(null),
    insights: held?.insights ?? null,
    isLoading: (data === null && !hasFailed) || isLooking,
    hasFailed: hasFailed && data === null,
    retry: reread,
  };
}

const NOTHING_YET: InWindow = { name: null, hands: 0, best: null };

type Found = { since: string; insights: LeakInsightSummary[] };
/**
 * Compares keys in their order: a, b and b, a differ, but new figures under the same keys don't
 * count as a move.
 */
const placesOf = ({ insights }: Found) => insights.map(({ key }) => key).join('\n');
const hasMoved = (shown: Found, next: Found) => shown.since === next.since && placesOf(shown) !== placesOf(next);

const windowOf = (windowIndex: number) =>
  createLive({
    failure: 'Failed to load your leaks',
    // A function, so that every reread works out the starting day from the present time.
    read: () => loadWindow(windowIndex),
    ...AFTER_CLASSIFICATION,
  });

async function loadWindow(windowIndex: number) {
  // Taken once, so both queries and the returned `since` share the same day.
  const since = sinceDateOf(windowIndex, Date.now());
  const { vov } = window.ostelvan;
  // The four run side by side, and if one fails the whole read fails.
  const [player, playerThen, population, headlines] = await Promise.all([
    vov.getHeroPlayerStats(),
    vov.getHeroStatsSince(since),
    readDossierPopulation(),
    vov.getDashboardHeadlines(since),
  ]);
  // All time has a real `since` as well, so `sinceMs` and `name` are set to null by the index and
  // not by the date.
  return {
    since,
    sinceMs: windowIndex === ALL_TIME ? null : Date.parse(since),
    player,
    population,
    inWindow: {
      name: windowIndex === ALL_TIME ? null : HERO_TIME_WINDOWS[windowIndex]!.short,
      hands: playerThen?.total_hands ?? 0,
      best: headlines.biggestWin,
    },
  };
}
