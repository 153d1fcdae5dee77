import {
  type JudgedStats,
  PLAYERS_IN_GENERAL,
  type Population,
  type PopulationOf,
  populationsOf,
} from '../../insights/opponents/population';

/** How the hero's opponents play in the player's places, without himself, once enough of them are known. */
export const readPopulation = async (player: JudgedStats | null): Promise<Population> =>
  player ? (await readPopulations())(player) : PLAYERS_IN_GENERAL;

/** The measure for each of several players. */
export async function readPopulations(): Promise<PopulationOf> {
  return populationsOf(await window.ostelvan.vov.getOtherPlayers());
}
