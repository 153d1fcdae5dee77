import { type PopulationOf, populationsOf } from '../../insights/opponents/population';

/** The measure for each of several players. */
export async function readPopulations(): Promise<PopulationOf> {
  return populationsOf(await window.ostelvan.vov.getOtherPlayers());
}
