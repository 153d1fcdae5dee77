import { FULL_DECK } from '../../poker/cards';
import { firstOf, type ToldFixes } from './assumptions';
import { firstHand } from './firstHand';
import { type NotToRead, notToRead } from './notToRead';
import { PICTURE_HEADING } from './pastedHand';
import { splitFix, unclearFix } from './playersFix';
import type { HandRead } from './playLine';
import type { ToldQuestion } from './questions';
import { readLines } from './reader';
import { chooseReading } from './reader/chooseReading';
import { trainedNetwork } from './reader/trained';
import type { ToldStake } from './toldTable';

export { NO_FIXES, type ToldAssumption, type ToldFixes } from './assumptions';
export type { ToldStake } from './toldTable';

export type ToldReading =
  | (HandRead & {
      /** False where the text may mean something else. Then the player is shown how it was read. */
      isSure: boolean;
    })
  | ToldQuestion
  | NotToRead;

type Options = { stake?: ToldStake | null; fixes?: ToldFixes };

/**
 * Turns a hand that is told in words into a hand history. It takes a tenth of a second or so: whoever has others to answer calls it
 * in a thread.
 */
export async function readToldHand(description: string, options: Options = {}): Promise<ToldReading> {
  const why = notToRead(description);
  if (why) return why;
  const { text, count } = firstHand(description.slice(0, LONGEST).replace(PICTURE_HEADING, '\n'));
  const reading = readMended(text, options);
  if (count === 1 || reading.status !== 'hand') return reading;
  return { ...reading, assumptions: [firstOf(count), ...reading.assumptions] };
}

/** Nobody tells a hand at such length, and reading takes its time. */
const LONGEST = 10_000;

const read = (text: string, options: Options) => chooseReading(readLines(trainedNetwork(), text, options));

/** Reads a text with what its player has mended in it, and tells him where that has changed nothing. */
function readMended(description: string, options: Options): ToldReading {
  const reading = read(description, options);
  const { text, fix } = splitFix(description);
  if (!fix || reading.status !== 'hand') return reading;
  const before = read(text, options);
  if (before.status !== 'hand' || before.text !== reading.text) return reading;
  const unclear = unclearFix(fix, 'Say who did what, and on which street.');
  return { ...reading, assumptions: [unclear, ...reading.assumptions] };
}

export const isCard = (card: unknown): card is string => typeof card === 'string' && FULL_DECK.includes(card);
