import { readToldHand, type ToldReading } from '../../../handHistory/told';
import { modelSettings } from '../../ground/languageModel';
import { createModelReader } from './model/modelReader';

export type TextOptions = NonNullable<Parameters<typeof readToldHand>[1]>;

/** From here on more was guessed than what players leave out because it goes without saying. */
const DOUBTED_FROM_COST = 100;

const settings = modelSettings();
const askModel = settings && createModelReader(settings);

/** Has the player's language model read a told hand. The built-in reader answers where there is none, or where it can't. */
export async function readText(text: string, options: TextOptions): Promise<ToldReading> {
  const builtIn = await readToldHand(text, options);
  // A model would make hold'em of it.
  if (builtIn.status === 'other_game') return builtIn;
  const byModel = await askModel?.(text, options);
  if (byModel?.status !== 'hand') return byModel ?? builtIn;
  const { cost, misfits, ...hand } = byModel;
  return { ...hand, isSure: misfits.length === 0 && cost < DOUBTED_FROM_COST };
}
