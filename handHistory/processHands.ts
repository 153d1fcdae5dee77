import type { HandRecord } from './handRecord';
import type { ParsedHand } from './parsedHand';
import { canParse, parseHands } from './parser';
import { toHandRecord } from './toHandRecord';

/**
 * The hold'em hands of a text as records, in the order of time. A hand that cannot be read is left out, with a line in the
 * log that says why. A text that is no hand history has none.
 */
export function processHands(text: string): HandRecord[] {
  if (!canParse(text)) return [];
  const records = parseHands(text).parsedHands.flatMap(recordOrSkip);
  // Some rooms write the newest hand first. Hands of the same second keep their order.
  records.sort((a, b) => (a.header.timestamp ?? 0) - (b.header.timestamp ?? 0));
  records.forEach((record, index) => {
    record.indexInCollection = index;
  });
  return records;
}

function recordOrSkip(hand: ParsedHand, index: number): HandRecord[] {
  try {
    const record = toHandRecord(hand);
    if (record.preflopSummary.pos && record.info.sawShowdown && record.spoilers.length === 0) {
      console.info('Missing cards', record.header.handid);
    }
    return [record];
  } catch (error) {
    console.warn(`[processHands] Skipping hand ${index}: ${(error as Error).message}`);
    return [];
  }
}
