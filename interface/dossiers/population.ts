import { type Population, populationOf } from '../../insights/opponents/population';
import { useLoaded } from '../kit/latest';

/** How the hero's own opponents play, once enough of them are known. */
export const readPopulation = async () => populationOf(await window.ostelvan.vov.getPopulationStats());

export const PLAYERS_IN_GENERAL: Population = populationOf(null);
export const usePopulation = () => useLoaded(readPopulation).data ?? PLAYERS_IN_GENERAL;
