import { type JudgedStats, type Population, playersAtTables, populationOf } from '../../insights/opponents/population';

export const PLAYERS_IN_GENERAL: Population = populationOf(null);

/** How the hero's own opponents play at tables like those of the player, once enough of them are known. */
export async function readPopulation(player: JudgedStats | null): Promise<Population> {
  const players = player ? playersAtTables(player) : undefined;
  return populationOf(await window.ostelvan.vov.getPopulationStats(null, players), players);
}

/** With their habits, which take a moment longer. */
export async function readOthers(player: JudgedStats | null) {
  const [population, pool] = await Promise.all([
    readPopulation(player),
    player && window.ostelvan.vov.getPoolHabits(playersAtTables(player)),
  ]);
  return { population, pool };
}
