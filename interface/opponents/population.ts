import type { PlayerStatsRow } from '../../classification/playerStatsRow';
import {
  type JudgedStats,
  type Population,
  type PopulationOf,
  playersAtTables,
  populationOf,
  tablesLike,
} from '../../insights/opponents/population';

export const PLAYERS_IN_GENERAL: Population = populationOf(null);

/** How the hero's own opponents play at tables like those of the player, once enough of them are known. */
export async function readPopulation(player: JudgedStats | null): Promise<Population> {
  const players = player ? playersAtTables(player) : undefined;
  return populationOf(await window.ostelvan.vov.getPopulationStats(null, players), players);
}

/** The measure for each of these players. */
export async function readPopulations(players: JudgedStats[]): Promise<PopulationOf> {
  const tablesOf = (player: JudgedStats) => tablesLike(playersAtTables(player));
  const asked = [...new Map(players.map(player => [tablesOf(player), player]))];
  const known = await Promise.all(
    asked.map(async ([tables, player]) => [tables, await readPopulation(player)] as const),
  );
  const populations = new Map(known);
  return player => populations.get(tablesOf(player)) ?? PLAYERS_IN_GENERAL;
}

/** What the hero's opponents do as a whole at such tables, to judge the player's habits by. */
export const readPoolHabits = async (player: PlayerStatsRow | null) =>
  player && window.ostelvan.vov.getPoolHabits(playersAtTables(player), player.player_name);
