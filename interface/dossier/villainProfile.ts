/*
 * Loads an opponent's file over the page bridge and holds it as React state. The loader asks for
 * statistics and head-to-head results together, reports them, and only then asks for the patterns,
 * which are reshaped before they are reported. Each report is a partial change that the hook
 * merges into the data of the current name. Calling the returned function silences the loader but
 * does not cancel requests under way.
 */
import { useEffect, useState } from 'react';
import type { HeadToHeadResults } from '../../bridge/requests';
import type { PlayerStatsRow } from '../../classification/playerStatsRow';
import { type BoardSlice, EMPTY_CONTEXT, type VillainPatternsContext } from '../../insights/patternsContext';

export type BoardRow = ReturnType<typeof boardRow>;

/** All that both layouts of an opponent's file show. The statistics come first, the patterns a moment later. */
export type VillainProfileData = Omit<
  VillainPatternsContext,
  'spots' | 'boardSlices' | 'sizeSlices' | 'stackSlices'
> & {
  player: PlayerStatsRow | null;
  headToHead: HeadToHeadResults | null;
  spotBreakdown: VillainPatternsContext['spots'];
  boardBreakdown: BoardRow[];
  /** Until the statistics are there. */
  loading: boolean;
  /** The patterns can't be read. */
  error: boolean;
};

/**
 * Built while the module loads, before the boardRow constant further down has its value. That
 * works only as long as the empty context has no board slices to map.
 */
export const EMPTY_PROFILE: VillainProfileData = {
  player: null,
  headToHead: null,
  ...patternsOf({ ...EMPTY_CONTEXT, streetAggression: [], positionProfile: [] }),
  loading: false,
  error: false,
};

/** Reads an opponent's file and tells each part of it, until the function that it gives is called. */
export function loadVillainProfile(name: string, tell: (changes: Partial<VillainProfileData>) => void) {
  const { getVillainProfileSummary, getHeadToHeadResults, getVillainPatternsContext } = window.ostelvan.vov;
  let isWanted = true;
  // Checks at the moment of telling, because the file may be closed while the patterns are
  // awaited.
  const tellWanted = (changes: Partial<VillainProfileData>) => {
    if (isWanted) tell(changes);
  };
  async function load() {
    // Each read catches its own failure and becomes null, so one that fails does not take the
    // other with it.
    const [player, headToHead] = await Promise.all([
      getVillainProfileSummary(name).catch(() => null),
      getHeadToHeadResults(name).catch(() => null),
    ]);
    // Besides keeping quiet, this spares the patterns request for a file that is already closed.
    if (!isWanted) return;
    tell({ player, headToHead, loading: false });
    try {
      tellWanted(patternsOf(await getVillainPatternsContext(name, 'full')));
    } catch (error) {
      console.error('Failed to load villain profile data:', error);
      tellWanted({ error: true });
    }
  }
  void load();
  return () => {
    isWanted = false;
  };
}

/** The file of this opponent, or an empty one without a name. */
export function useVillainProfile(name: string | null): VillainProfileData {
  const [profile, setProfile] = useState({ name, data: EMPTY_PROFILE });
  useEffect(() => {
    if (!name) return;
    const start = { ...EMPTY_PROFILE, loading: true };
    setProfile({ name, data: start });
    // Merges into the latest state rather than the one captured here, so the patterns are added to
    // the statistics told earlier.
    return loadVillainProfile(name, changes => setProfile(({ data }) => ({ name, data: { ...data, ...changes } })));
  }, [name]);
  if (!name) return EMPTY_PROFILE;
  // After a change of name, one render comes before the effect resets the state. The stored name
  // still differs then, so the previous opponent's data is not shown under the new name.
  return profile.name === name ? profile.data : { ...EMPTY_PROFILE, loading: true };
}

function patternsOf(context: VillainPatternsContext) {
  const { spots, boardSlices, sizeSlices: _sizes, stackSlices: _stacks, ...patterns } = context;
  // Board slices refer to their spot by id. If two spots share an id, the later one gives the
  // name.
  const names = new Map(spots.map(spot => [spot.spotTypeId, spot]));
  return {
    ...patterns,
    spotBreakdown: spots,
    boardBreakdown: boardSlices.map(slice => boardRow(slice, names.get(slice.spotTypeId))),
  };
}

type SpotName = { displayName: string; street: string };

/**
 * The slice's own name and street win, then those of its spot, then an empty string. Calls and
 * bets or raises add up to the active share, and the result goes from hundredths of a big blind to
 * big blinds.
 */
const boardRow = (slice: BoardSlice, spot: SpotName | undefined) => ({
  spotTypeId: slice.spotTypeId,
  displayName: slice.displayName || spot?.displayName || '',
  street: slice.street || spot?.street || '',
  boardTier: slice.tier,
  texture: slice.texture,
  paired: slice.paired,
  opps: slice.opps,
  foldPct: slice.foldPct,
  callPct: slice.callPct,
  raisePct: slice.raisePct,
  activePct: slice.callPct + slice.betRaisePct,
  avgResultBb: slice.avgResultBbX100 / 100,
});
