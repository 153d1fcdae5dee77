import type { PlayerRange, PreflopRangeQuery } from '../../../bridge/service';
import type { DrillSpot } from '../../../drills/drillSpot';
import { rangeScenarioOf } from '../../../drills/preflopSizes';
import { startStackOf } from '../../../drills/seats';
import type { PlayerRangeEntry, PlayerRanges } from '../../../reads/preflop/rangeRows';

/** How the villain came to where the hero decides. His range is played against the hero, unless he opened. */
const VILLAIN_SCENARIOS: Partial<Record<string, { scenario: string; isAgainstHero?: true }>> = {
  '3BET_VS_OPEN': { scenario: 'RFI' },
  FLAT_VS_OPEN: { scenario: 'RFI' },
  SHOVE_VS_OPEN: { scenario: 'RFI' },
  FOLD_VS_OPEN: { scenario: 'RFI' },
  '4BET_VS_3BET': { scenario: '3BET_VS_OPEN', isAgainstHero: true },
  FLAT_VS_3BET: { scenario: '3BET_VS_OPEN', isAgainstHero: true },
  FOLD_VS_3BET: { scenario: '3BET_VS_OPEN', isAgainstHero: true },
  FLAT_VS_4BET: { scenario: '4BET_VS_3BET', isAgainstHero: true },
  FOLD_VS_4BET: { scenario: '4BET_VS_3BET', isAgainstHero: true },
};

type RangeQueries = { hero: PreflopRangeQuery; villain: PreflopRangeQuery | null };

/** Which ranges met before the flop. Null for every other spot. */
export function rangeQueriesOf(spot: DrillSpot): RangeQueries | null {
  const { _id, street, heroPosition, villainPosition, gameType } = spot;
  const scenario = rangeScenarioOf(spot);
  if (street !== 'PREFLOP' || !_id || !scenario || !heroPosition) return null;
  const stackBB = Math.round(startStackOf(spot));
  const game = gameType ?? (stackBB > 80 ? 'cash' : 'mtt');
  const table = { gameType: game, stackBB, players: game === 'mtt' ? 8 : 6 };
  const before = villainPosition && VILLAIN_SCENARIOS[scenario];
  return {
    hero: { scenario, ...table, position: heroPosition, versus: villainPosition ?? undefined },
    villain: before
      ? {
          scenario: before.scenario,
          ...table,
          position: villainPosition,
          versus: before.isAgainstHero && heroPosition,
        }
      : null,
  };
}

/** Both ranges as the panel of an analysed hand takes them. The hero has his row even where no chart covers the spot. */
export function spotRangesOf(
  { hero, villain }: RangeQueries,
  [own, other]: readonly (PlayerRange | null)[],
): PlayerRanges {
  const { position, scenario, versus, stackBB, gameType, players } = hero;
  return {
    0: { position, scenario, versus, stackBB, gameType, players, ...(own && chartOf(own)) },
    ...(villain && other && { 1: chartOf(other) }),
  };
}

const chartOf = ({ position, scenario, versus, label, rangeObject, stackBB }: PlayerRange): PlayerRangeEntry => ({
  position,
  scenario,
  versus,
  label,
  rangeObject,
  stackBB,
  action: scenario.startsWith('SHOVE') ? 'jam' : scenario.startsWith('FLAT') ? 'call' : 'raise',
  matched: true,
  matchQuality: 'exact',
});
