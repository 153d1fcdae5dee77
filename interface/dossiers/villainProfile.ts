/*
 * Loads what is known of one opponent in two steps and keeps it in the state of a React hook. A
 * change of name first resets the state, then an effect starts the loading, which hands back parts
 * of the profile through a callback. The quick figures are read together and shown, and only then
 * are the patterns and insights asked for. Each part is merged over what is there, so fields that
 * have not come yet keep their empty values.
 */
import { useEffect, useState } from 'react';
import type { HeadToHeadResults } from '../../bridge/requests';
import type { PlayerStatsRow } from '../../classification/playerStatsRow';
import type { BoardRow } from '../../insights/opponents/opponentRows';
import type { VillainInsight } from '../../insights/opponents/villainInsights';
import { EMPTY_CONTEXT, type VillainPatternsContext } from '../../insights/patternsContext';
import { goOnWith } from '../kit/goOnWith';
import { type DossierPopulation, dossierPopulation, readDossierPopulation } from './case/dossierPopulation';
import { type RoomShare, readRoomShares } from './roomShares';

/** Everything that the files of an opponent show. His figures come first, the patterns a moment later. */
export type VillainProfileData = {
  player: PlayerStatsRow | null;
  rooms: RoomShare[];
  headToHead: HeadToHeadResults | null;
  /** With whom he is compared. */
  population: DossierPopulation;
  /** What he does wrong, the worst first. It comes with the patterns. */
  insights: VillainInsight[];
  spotBreakdown: VillainPatternsContext['spots'];
  boardBreakdown: (BoardRow & { avgResultBb: number })[];
  /**
   * True only until the first step is done. The patterns may still be on their way after that,
   * which hasPatterns tells.
   */
  loading: boolean;
  /** The patterns have come too. */
  hasPatterns: boolean;
  /**
   * Set when the patterns or insights can't be read. The figures of the first step stay in place
   * then.
   */
  error: boolean;
} & Pick<
  VillainPatternsContext,
  | 'positionProfile'
  | 'streetAggression'
  | 'potFamilySlices'
  | 'sizeSlices'
  | 'showdownProfile'
  | 'lineData'
  | 'showdownByLine'
>;

const patternsOf = (context: VillainPatternsContext) => ({
  spotBreakdown: context.spots,
  positionProfile: context.positionProfile,
  streetAggression: context.streetAggression,
  potFamilySlices: context.potFamilySlices,
  sizeSlices: context.sizeSlices,
  boardBreakdown: boardRows(context),
  showdownProfile: context.showdownProfile,
  lineData: context.lineData,
  showdownByLine: context.showdownByLine,
});

/**
 * This runs patternsOf while the module loads, so that constant has to stand above it.
 */
const EMPTY: VillainProfileData = {
  player: null,
  rooms: [],
  headToHead: null,
  population: dossierPopulation(null),
  insights: [],
  loading: false,
  hasPatterns: false,
  error: false,
  ...patternsOf({ ...EMPTY_CONTEXT, streetAggression: [], positionProfile: [] }),
};

/** Reads the files of whoever is named, as long as `isEnabled`. An answer about somebody else is dropped. */
export function useVillainProfile(name: string, isEnabled = true): VillainProfileData {
  const [profile, setProfile] = useState(EMPTY);
  const [profiled, setProfiled] = useState('');
  // Being disabled is treated like having no name: the profile goes back to empty and nothing is
  // read.
  const wanted = isEnabled ? name : '';
  if (wanted !== profiled) {
    // At once, so that nothing of the last player is shown under the new name.
    setProfiled(wanted);
    setProfile({ ...EMPTY, loading: wanted !== '' });
  }

  useEffect(() => {
    if (!wanted) return;
    let isWanted = true;
    // The updater form matters, as the second part has to land on top of the first and not on the
    // profile of an old render. After the cleanup the call does nothing, though the requests
    // themselves run on.
    const add = (known: Partial<VillainProfileData>) => isWanted && setProfile(profile => ({ ...profile, ...known }));
    void loadProfile(wanted, add);
    return () => {
      isWanted = false;
    };
  }, [wanted]);
  return profile;
}

async function loadProfile(name: string, add: (known: Partial<VillainProfileData>) => void) {
  const { vov } = window.ostelvan;
  // Each read has its own catch, so that one failure need not cost the other three.
  const [player, headToHead, population, rooms] = await Promise.all([
    vov.getVillainProfileSummary(name).catch(goOnWith(null, '[Dossier] No summary')),
    vov.getHeadToHeadResults(name).catch(goOnWith(null, '[Dossier] No results against the hero')),
    readDossierPopulation().catch(goOnWith(EMPTY.population, '[Dossier] No population')),
    readRoomShares(name).catch(goOnWith([], '[Dossier] No rooms')),
  ]);
  add({ player, headToHead, population, rooms, loading: false });
  try {
    // These two stand or fall together: if either fails, neither is added.
    const [context, insights] = await Promise.all([
      vov.getVillainPatternsContext(name, 'full'),
      vov.getVillainInsights(name),
    ]);
    add({ ...patternsOf(context), insights, hasPatterns: true });
  } catch (error) {
    console.error('Failed to load villain profile data:', error);
    add({ error: true });
  }
}

/** A slice without a name has that of its spot. */
function boardRows({ boardSlices, spots }: Pick<VillainPatternsContext, 'boardSlices' | 'spots'>) {
  const spotsById = new Map(spots.map(spot => [spot.spotTypeId, spot]));
  return boardSlices.map(slice => {
    const { spotTypeId, tier, texture, paired, opps, foldPct, callPct, raisePct } = slice;
    const spot = spotsById.get(spotTypeId);
    // The names use || so that an empty text also gives way to that of the spot. An average of
    // -250 hundredths becomes -2.5 bb.
    return {
      spotTypeId,
      texture,
      paired,
      opps,
      foldPct,
      callPct,
      raisePct,
      boardTier: tier,
      displayName: slice.displayName || spot?.displayName || '',
      street: slice.street || spot?.street,
      activePct: callPct + slice.betRaisePct,
      avgResultBb: slice.avgResultBbX100 / 100,
    };
  });
}
