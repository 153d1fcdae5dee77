import { FULL_DECK } from '../../poker/cards';
import { MOST_SIGNS } from '../../reading/encoder';
import { CUT, firstOf, NO_FIXES, type ToldFixes } from './assumptions';
import { takeBoardFixes } from './boardFix';
import { firstHand } from './firstHand';
import { type NotToRead, notToRead } from './notToRead';
import { PICTURE_HEADING } from './pastedHand';
import { splitFix, unclearFix } from './playersFix';
import type { HandRead } from './playLine';
import type { ToldQuestion } from './questions';
import { readLines } from './reader';
import { chooseReading } from './reader/chooseReading';
import { trainedNetwork } from './reader/trained';
import { tellingPart } from './tellingPart';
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
  const { text, count } = firstHand(description.replace(PICTURE_HEADING, '\n'));
  const part = tellingPart(text, MOST_SIGNS);
  const isCut = part !== text;
  const reading = readMended(part, options);
  if (reading.status !== 'hand') return reading;
  const notes = [...(count > 1 ? [firstOf(count)] : []), ...(isCut ? [CUT] : [])];
  // He plays cash games, and his text sounds like a tournament.
  const isOtherGame =
    options.stake?.type === 'cash' &&
    reading.assumptions.some(({ field, assumed }) => field === 'gameType' && assumed === 'tournament');
  return {
    ...reading,
    isSure: reading.isSure && !isCut && !isOtherGame,
    assumptions: [...notes, ...reading.assumptions],
  };
}

/** Reads a text with what its player has mended in it, and tells him where his last fix has changed nothing. */
function readMended(description: string, options: Options): ToldReading {
  const reading = readWithFixes(description, options);
  const { text, fix } = splitFix(description);
  if (!fix || reading.status !== 'hand') return reading;
  const before = readWithFixes(text, options);
  if (before.status !== 'hand' || before.text !== reading.text) return reading;
  const unclear = unclearFix(fix, 'Press a card to change it, or say who did what, and on which street.');
  return { ...reading, assumptions: [unclear, ...reading.assumptions] };
}

function readWithFixes(description: string, { stake, fixes = NO_FIXES }: Options): ToldReading {
  const { text, board } = takeBoardFixes(description);
  const options = { stake, fixes: { ...fixes, board: { ...board, ...fixes.board } } };
  return chooseReading(readLines(trainedNetwork(), text, options));
}

export const isCard = (card: unknown): card is string => typeof card === 'string' && FULL_DECK.includes(card);
