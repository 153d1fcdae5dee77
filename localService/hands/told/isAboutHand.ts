import { canParse } from '../../../handHistory/parser';
import type { ReadText } from './textReader';

/** A picture of a whole window has words of poker all over it, and no hand. So nothing about the cards may be made up. */
export async function isAboutHand(text: string, readText: ReadText): Promise<boolean> {
  if (canParse(text) || /: (?:folds|checks|calls|bets|raises)\b/.test(text)) return true;
  const reading = await readText(text, { staysHere: true });
  // One of several pictures may show only the end of a hand.
  if (reading.status === 'question') return reading.missingFields.includes('heroCards') && TOLD_BOARD.test(text);
  // Words that only happen to make a hand tell of nobody who holds it.
  if (reading.status !== 'hand' || !(reading.isSure || HOLDER.test(text))) return false;
  const madeUp = reading.assumptions.map(({ field }) => field);
  const hasSuits = !madeUp.includes('heroSuits') || !madeUp.includes('flopSuits');
  return hasSuits && !madeUp.some(field => /^(?:flop|turn|river)Cards$/.test(field));
}

const HOLDER = /\b(?:i|me|my|we|you|your|he|she|hero)\b/i;
const CARD = '(?:10|[2-9TJQKA])[shdc]?';
const TOLD_BOARD = new RegExp(
  `\\b(?:flop:? *\\[?${CARD}[ ,]?${CARD}[ ,]?${CARD}|(?:turn|river):? *\\[?${CARD})(?![\\w%.])`,
  'i',
);
