import type { PlayerStatsRow } from '../../classification/playerStatsRow';
import {
  type JudgedStats,
  type Population,
  type PopulationOf,
  playersAtTables,
  populationFor,
  populationOf,
  tablesLike,
} from '../../insights/opponents/population';

export const PLAYERS_IN_GENERAL: Population = populationOf(null);

/** How the hero's opponents play at tables like those of the player, without himself, once enough of them are known. */
export const readPopulation = async (player: JudgedStats | null): Promise<Population> =>
  player ? (await readPopulations([player]))(player) : PLAYERS_IN_GENERAL;

/** The measure for each of these players. */
export async function readPopulations(players: JudgedStats[]): Promise<PopulationOf> {
  const tablesOf = (player: JudgedStats) => tablesLike(playersAtTables(player));
  const asked = [...new Map(players.map(player => [tablesOf(player), player]))];
  const read = async (player: JudgedStats) => window.ostelvan.vov.getPopulationStats(null, playersAtTables(player));
  const measured = new Map(
    await Promise.all(asked.map(async ([tables, player]) => [tables, await read(player)] as const)),
  );
  return player => populationFor(player, measured.get(tablesOf(player)) ?? null);
}

/** What the hero's opponents do as a whole at such tables, to judge the player's habits by. */
export const readPoolHabits = async (player: PlayerStatsRow | null) =>
  player && window.ostelvan.vov.getPoolHabits(playersAtTables(player), player.player_name);
