import type { ToldFixes } from './assumptions';
import { readByRules, type ToldReading } from './readByRules';
import { readLines } from './reader';
import { chooseReading } from './reader/chooseReading';
import { trainedNetwork } from './reader/trained';
import type { ToldStake } from './toldTable';

export { NO_FIXES, type ToldAssumption, type ToldFixes } from './assumptions';
export { isCard, type ToldReading } from './readByRules';
export type { ToldStake } from './toldTable';

/**
 * Turns a hand that is told in words into a hand history, and lists what the words left open. It takes a tenth of a second or so:
 * whoever has others to answer calls it in a thread.
 */
export async function readToldHand(
  description: string,
  options: { stake?: ToldStake | null; fixes?: ToldFixes } = {},
): Promise<ToldReading> {
  const byRules = readByRules(description, options);
  if (byRules.status === 'other_game') return byRules;
  return chooseReading(byRules, readLines(trainedNetwork(), description, options));
}
