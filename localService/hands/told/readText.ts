import { cardsOn } from '../../../handHistory/board';
import type { HandRecord } from '../../../handHistory/handRecord';
import { readToldHand, type ToldReading } from '../../../handHistory/told';
import { modelSettings } from '../../ground/languageModel';
import { createModelReader } from './model/modelReader';

export type TextOptions = NonNullable<Parameters<typeof readToldHand>[1]> & {
  /** The player hasn't written it, so it goes to nobody else. */
  staysHere?: boolean;
};

/** From here on more was guessed than what players leave out because it goes without saying. */
const DOUBTED_FROM_COST = 100;

const settings = modelSettings();
const askModel = settings && createModelReader(settings);

/** Has the player's language model read a told hand. The built-in reader answers where there is none, or where it can't. */
export async function readText(text: string, { staysHere, ...options }: TextOptions): Promise<ToldReading> {
  const builtIn = await readToldHand(text, options);
  // A model would make hold'em of it.
  if (builtIn.status === 'other_game' || staysHere) return builtIn;
  const byModel = await askModel?.(text, options);
  if (!byModel || byModel.status === 'no_hand') return builtIn;
  if (byModel.status === 'question') return byModel;
  const { cost, misfits, ...hand } = byModel;
  // The built-in reader points at the cards in the text. A model can make some up.
  const hasToldCards = builtIn.status === 'hand' && cardsIn(builtIn.record) === cardsIn(hand.record);
  return { ...hand, isSure: misfits.length === 0 && cost < DOUBTED_FROM_COST && hasToldCards };
}

function cardsIn({ preflopSummary, board }: HandRecord): string {
  const lying = cardsOn(board);
  const groups = [Object.values(preflopSummary.cards ?? {}), lying.slice(0, 3), lying.slice(3)];
  return groups.map((cards, place) => (place < 2 ? cards.toSorted() : cards).join('')).join(' ');
}
