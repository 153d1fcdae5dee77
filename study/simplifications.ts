/*
 * Gives, by the street that was solved, the notes on what the solve simplifies later, with an
 * empty list for the river, after which no street comes.
 */
import type { SolvedStreet } from '../solver/street';
import { type Assumption, assumption } from './preflop/chartRanges';

/**
 * One code serves both streets; only the message differs.
 */
const simplified = (message: string) => [assumption('LATER_STREETS_SIMPLIFIED', message)];

/** What a solve leaves out of the streets after its own. */
export const SIMPLIFICATIONS: Record<SolvedStreet, Assumption[]> = {
  flop: simplified(
    'On later streets the solve of the flop knows one bet of three quarters of the pot, no raises, and one river card of each rank.',
  ),
  turn: simplified('On the river the solve of the turn knows one bet of three quarters of the pot and no raises.'),
  river: [],
};
