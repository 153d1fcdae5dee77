import type { HandCorrections } from '../../../bridge/service';
import { cardsOn } from '../../../handHistory/board';
import { seatName } from '../../../handHistory/positions';
import type { ToldAssumption, ToldReading } from '../../../handHistory/told';
import { exchangeCard } from '../../../handHistory/told/boardFix';
import { splitFix, UNCLEAR_FIX } from '../../../handHistory/told/playersFix';

type Read = (description: string, corrections: HandCorrections) => Promise<ToldReading>;
type Hand = Extract<ToldReading, { status: 'hand' }>;

type ReadOn = {
  reading: ToldReading;
  /** Without last words that nobody understood: they would only confuse who reads the next ones. */
  description: string;
  /** What still holds of that which the player has set by hand. */
  corrections: HandCorrections;
};

/** Reads a text that its player mends in words after he has set other things by hand: both count, and his words more. */
export async function readOn(description: string, corrections: HandCorrections, read: Read): Promise<ReadOn> {
  const { text, fix } = splitFix(description);
  if (!fix) return { reading: await read(description, corrections), description, corrections };
  const inWords = await read(description, {});
  const unclear = unclearIn(inWords);
  if (unclear) {
    const reading = await read(text, corrections);
    const board = reading.status === 'hand' && exchangeCard(fix, cardsOn(reading.record.board));
    if (!board) return { reading: withNote(reading, unclear), description: text.trimEnd(), corrections };
    const mended = { ...corrections, board };
    return { reading: withNote(await read(text, mended)), description: text.trimEnd(), corrections: mended };
  }
  if (Object.keys(corrections).length === 0) return { reading: inWords, description, corrections };
  const before = await read(text, {});
  const areHands = inWords.status === 'hand' && before.status === 'hand';
  const kept = areHands ? keptOf(corrections, before, inWords) : corrections;
  return { reading: withNote(await read(description, kept)), description, corrections: kept };
}

const unclearIn = (reading: ToldReading) =>
  reading.status === 'hand' ? reading.assumptions.find(({ field }) => field === UNCLEAR_FIX) : undefined;

/** Beside what was set by hand, words can seem to change nothing. */
function withNote(reading: ToldReading, unclear?: ToldAssumption): ToldReading {
  if (reading.status !== 'hand') return reading;
  const others = reading.assumptions.filter(({ field }) => field !== UNCLEAR_FIX);
  return { ...reading, assumptions: [...(unclear ? [unclear] : []), ...others] };
}

/** What was set by hand and isn't changed by the words that made one reading of the other. */
function keptOf({ stacks, heroCards, board, ...values }: HandCorrections, before: Hand, after: Hand): HandCorrections {
  const [old, now] = [factsOf(before), factsOf(after)];
  const isHeld = ([seat]: [string, number]) => old.stacks.get(seat) === now.stacks.get(seat);
  const isOpen = ([field]: [string, unknown]) => now.fields.has(field) || !old.fields.has(field);
  return {
    ...(stacks && { stacks: Object.fromEntries(Object.entries(stacks).filter(isHeld)) }),
    ...(heroCards && old.cards === now.cards && { heroCards }),
    ...(board && { board: now.board.map((card, i) => (card === old.board[i] ? (board[i] ?? card) : card)) }),
    ...Object.fromEntries(Object.entries(values).filter(isOpen)),
  };
}

const factsOf = ({ record, assumptions }: Hand) => ({
  stacks: new Map(record.playerChips.map(({ pos, bb }) => [seatName(pos), bb] as const)),
  cards: Object.values(record.preflopSummary.cards ?? {}).join(),
  board: cardsOn(record.board),
  fields: new Set(assumptions.map(({ field }) => field)),
});
