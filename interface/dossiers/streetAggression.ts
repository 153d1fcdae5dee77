import type { Population } from '../../insights/opponents/population';
import { sideOfPlayer } from '../../insights/opponents/statThresholds';
import type { StreetRow } from '../../insights/patternsContext';

export type StreetAggression = Pick<StreetRow, 'totalActions' | 'betsAndRaises' | 'calls' | 'aggressionFactor'>;

/** Whether he bets and raises more or less on a street than others do in all: the same measure as for his whole game. */
export const sideOfStreet = (street: StreetAggression, population: Population) =>
  sideOfPlayer(
    {
      total_hands: street.totalActions,
      aggression_factor: street.aggressionFactor,
      bets_and_raises: street.betsAndRaises,
      calls: street.calls,
    },
    'aggression_factor',
    population,
  );
