/*
 * Reads the hero's own figures and his leaks, as two live sources that don't wait for each other.
 * Each hook makes its source once per mounted component and turns data and failure into what the
 * caller can show.
 */
import { useMemo } from 'react';
import type { HeroPlayerStats } from '../../../bridge/requests';
import { heroTopLeaks, stripSizeFromSpotLabel } from '../../../insights/hero/leakInsights';
import { DEFAULT_TIME_WINDOW, sinceDateOf } from '../../../insights/hero/timeWindows';
import { AFTER_CLASSIFICATION } from '../../caseFiles';
import { goOnWith } from '../../kit/goOnWith';
import { createLive, useLive } from '../../kit/live';

export type HeroFile = { stats: HeroPlayerStats; hasCashOuts: boolean };

/** The hero's own figures. There are none for somebody who never played. */
export function useHeroFile() {
  const { data, hasFailed } = useLive(useMemo(createHeroFile, []));
  return { data: data?.file ?? null, loading: data === null && !hasFailed };
}

const createHeroFile = () =>
  createLive({
    failure: 'Failed to load your file',
    // The wrapping object tells "read, but no stats" from "not read yet": with { file: null }
    // loading ends, with null data it goes on.
    read: async () => ({ file: await loadHeroFile() }),
    ...AFTER_CLASSIFICATION,
  });

async function loadHeroFile(): Promise<HeroFile | null> {
  const { vov, db } = window.ostelvan;
  // Only the cash-outs have a catch. If the stats can't be read, the whole load fails.
  const [stats, cashOutNames] = await Promise.all([
    vov.getHeroPlayerStats(),
    db.getCashoutHeroes().catch(goOnWith<string[]>([], '[HeroFile] No cash-outs')),
  ]);
  if (!stats) return null;
  return {
    stats,
    hasCashOuts: stats.screen_names.some(name => cashOutNames.includes(name)),
  };
}

export type HeroLeaks = { leaks: string[]; hands: number };

/** What costs him most lately, in a few words each, and in how many hands it was looked for. Null while it is. */
export function useHeroLeaks(): HeroLeaks | null {
  const { data, hasFailed } = useLive(useMemo(createHeroLeaks, []));
  // Data once read wins over a failure. Without any, a failure ends the waiting with no leaks in 0
  // hands.
  return data ?? (hasFailed ? { leaks: [], hands: 0 } : null);
}

const createHeroLeaks = () =>
  createLive({ failure: 'Failed to load your leaks', read: loadHeroLeaks, ...AFTER_CLASSIFICATION });

async function loadHeroLeaks(): Promise<HeroLeaks> {
  // One start for both reads, so that the hands cover the same window as the leaks.
  const since = sinceDateOf(DEFAULT_TIME_WINDOW, Date.now());
  const { vov } = window.ostelvan;
  const [insights, player] = await Promise.all([vov.getHeroInsights(since), vov.getHeroStatsSince(since)]);
  return {
    leaks: heroTopLeaks(insights).map(({ headline }) => stripSizeFromSpotLabel(headline)),
    hands: player?.total_hands ?? 0,
  };
}
