import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import { actionPct } from '../findings/actionRates';
import { weightedMean } from '../findings/byOpps';
import type { ActionShares, PositionSlice, SpotRow } from '../patternsContext';

/** How somebody acts in a spot: in all, with or without initiative, or in or out of position. */
export type SpotProfile = ActionShares & {
  spotTypeId: number;
  /** Null for both. */
  hasInitiative: boolean | null;
  isIP: boolean | null;
  opps: number;
  /** Always that of the whole spot. */
  avgResultBbX100: number;
};

export type SpotProfileIndex = ReturnType<typeof buildSpotProfileIndex>;

/**
 * Finds the profiles of a player. A spot or side of which nothing is known has none. Each spot is read when somebody asks for it: of
 * many players few spots are asked for.
 */
export function buildSpotProfileIndex(spots: SpotRow[]) {
  const rows = new Map(spots.map(spot => [spot.spotTypeId, spot]));
  const read = new Map<number, SpotProfile[]>();
  function find(spotTypeId: number, hasInitiative: boolean | null, isIP: boolean | null) {
    const row = rows.get(spotTypeId);
    const profiles = read.get(spotTypeId) ?? (row ? profilesOf(row) : []);
    read.set(spotTypeId, profiles);
    return profiles.find(side => side.hasInitiative === hasInitiative && side.isIP === isIP);
  }
  return {
    get: (spotTypeId: number) => find(spotTypeId, null, null),
    getByInitiative: (spotTypeId: number, hasInitiative: boolean) => find(spotTypeId, hasInitiative, null),
    getByPosition: (spotTypeId: number, isIP: boolean) => find(spotTypeId, null, isIP),
  };
}

function profilesOf({ spotTypeId, opps, avgResultBbX100, actions, positionSlices = [] }: SpotRow): SpotProfile[] {
  const [betPct, raisePct] = [actionPct(actions, 'BET'), actionPct(actions, 'RAISE')];
  const mergeBy = (side: 'hasInitiative' | 'isIP') =>
    [...groupBy(positionSlices, slice => slice[side])].map(([value, slices]) => ({
      spotTypeId,
      hasInitiative: null,
      isIP: null,
      [side]: value,
      avgResultBbX100,
      ...mergeProfileSlices(slices),
    }));
  return [
    {
      spotTypeId,
      hasInitiative: null,
      isIP: null,
      opps,
      avgResultBbX100,
      // An all-in is none of these here, while the slices count it as a raise.
      foldPct: actionPct(actions, 'FOLD'),
      callPct: actionPct(actions, 'CALL'),
      checkPct: actionPct(actions, 'CHECK'),
      betPct,
      raisePct,
      betRaisePct: betPct + raisePct,
    },
    ...mergeBy('hasInitiative'),
    ...mergeBy('isIP'),
  ];
}

function mergeProfileSlices(slices: PositionSlice[]): ActionShares & { opps: number } {
  const mean = (share: keyof ActionShares) => weightedMean(slices, slice => slice[share]);
  return {
    opps: sumOf(slices, ({ opps }) => opps),
    foldPct: mean('foldPct'),
    callPct: mean('callPct'),
    checkPct: mean('checkPct'),
    betPct: mean('betPct'),
    raisePct: mean('raisePct'),
    betRaisePct: mean('betRaisePct'),
  };
}
