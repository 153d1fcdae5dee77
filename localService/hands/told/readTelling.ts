/*
 * Decides what a player's text comes to: a hand, a question back to him, or a refusal. The request
 * is first reduced to what makes sense in it; then the text is read either as a pasted hand
 * history or, through the reader that is handed in, as a description. Each outcome becomes one
 * `Telling`, and a hand in it can be turned into a question to confirm or into a check to look at.
 * A text can be read several times on the way, since corrections and answers change what counts.
 */
import type {
  CheckedHand,
  HandCorrections,
  ParsedHandCheck,
  ParsedToldHand,
  StakeContext,
  ToldOptions,
} from '../../../bridge/service';
import type { BettingStreet, HandRecord } from '../../../handHistory/handRecord';
import { canParse } from '../../../handHistory/parser';
import { seatName } from '../../../handHistory/positions';
import { isCard, NO_FIXES, type ToldAssumption, type ToldFixes, type ToldReading } from '../../../handHistory/told';
import { toldBoardOf } from '../../../handHistory/told/boardFix';
import { describePlay } from '../../../handHistory/told/describePlay';
import { readPastedHand } from '../../../handHistory/told/pastedHand';
import { UNCLEAR_FIX } from '../../../handHistory/told/playersFix';
import { theSeat } from '../../../study/seatLabels';
import { readAnswer } from './playersAnswer';
import { readOn } from './readOn';
import type { ReadText } from './textReader';

/** What a text comes to: a hand, or the event that says what is wrong with it. */
export type Telling =
  | {
      isHand: true;
      record: HandRecord;
      parsedHand: ParsedToldHand;
      assumptions: ToldAssumption[];
      openStreet: BettingStreet | null;
      /** A hand history says itself how it went. */
      isPasted: boolean;
      /** False where the text may mean another hand, and the player hasn't said yet that it doesn't. */
      isSure: boolean;
    }
  | { isHand: false; event: 'clarification_needed' | 'not_a_hand' | 'analysis_error'; data: Record<string, unknown> };

type TextRequest = { description: string; isOnlyCheck?: boolean; staysHere?: boolean } & ToldOptions & CheckedHand;

/** Reads a text that may be a hand history or a description. Everything in the request comes from outside. */
export async function readTelling(request: TextRequest, readText: ReadText): Promise<Telling> {
  const { description, staysHere, fullHand: checked } = request;
  // A hand that was already checked brings its own stake, which counts even if it comes to null;
  // the request's stake is then not looked at.
  const stakeContext = stakeOf(checked ? checked.stakeContext : request.stakeContext);
  // A hand history is never searched for an answer behind it, so its text is read whole.
  const isPasted = canParse(description);
  const { before, answer } = isPasted ? { before: description, answer: null } : readAnswer(description);
  // A bare "no" tells nothing new of the hand, so the player is asked again before anything is
  // read.
  if (answer === 'no') return question('What was it then? Tell who did what, from first to last.', ['actions']);

  const read = async (text: string, corrections: HandCorrections): Promise<ToldReading> => {
    const fixes = fixesOf(corrections);
    // Only a description needs the stake and `staysHere`; a hand history is read from its text and
    // the fixes alone.
    if (!isPasted) return readText(text, { stake: stakeContext, fixes, ...(staysHere && { staysHere }) });
    const pasted = readPastedHand(text, fixes);
    return pasted ? { ...pasted, status: 'hand', text, openStreet: null, isSure: true } : UNREADABLE;
  };
  const corrections = parsedCorrections(request.corrections);
  // A "yes" adds nothing to the hand and is cut off together with its heading. Other words may
  // tell more, so they stay in the text.
  const text = answer === 'yes' ? before : description;
  // While the hand is only being checked, `readOn` may drop words or corrections that no longer
  // hold. What it gives back, not what was sent, goes into the parsed hand.
  const told = request.isOnlyCheck
    ? await readOn(text, corrections, read)
    : { reading: await read(text, corrections), description, corrections };
  const { reading } = told;
  if (reading.status === 'question') return question(reading.question, reading.missingFields);
  if (reading.status === 'no_hand') {
    return { isHand: false, event: 'not_a_hand', data: { suggestion: reading.suggestion } };
  }
  if (reading.status === 'other_game') return failure(reading.message);
  // Who could be asked only whether it was right has said it by now. Any other answer told what was missing.
  const hasSaid = async () => answer !== null && (await read(before, corrections)).status === 'hand';
  // The cheap reasons come first: the text before the answer is read once more only if neither the
  // reading nor an earlier check settles it. If that text alone was no hand, the answer filled a
  // gap and confirmed nothing.
  const isSure = reading.isSure || Boolean(checked) || (await hasSaid());
  return asTelling({ ...reading, isSure }, { ...told, stakeContext }, isPasted);
}

/**
 * Has the status of another game so that it ends as an `analysis_error` with this message.
 */
const UNREADABLE: ToldReading = {
  status: 'other_game',
  message: "This text is no hold'em hand history that the service can read.",
};

const question = (text: string, missingFields: string[]): Telling => ({
  isHand: false,
  event: 'clarification_needed',
  data: { question: text, missingFields, partialParse: null },
});

const failure = (message: string): Telling => ({
  isHand: false,
  event: 'analysis_error',
  data: { message, error: message },
});

type Told = Extract<Telling, { isHand: true }>;

function asTelling(
  reading: Pick<Told, 'record' | 'assumptions' | 'openStreet' | 'isSure'>,
  { description, stakeContext, corrections }: Pick<ParsedToldHand, 'description' | 'stakeContext' | 'corrections'>,
  isPasted: boolean,
): Told {
  const { cards, pos } = reading.record.preflopSummary;
  // The note about words that weren't understood is kept out of the parsed hand, but stays in the
  // reading's own assumptions, where `checkOf` still shows it.
  const assumptions = reading.assumptions.filter(({ field }) => field !== UNCLEAR_FIX);
  const parsedHand: ParsedToldHand = {
    heroCards: cards ?? {},
    heroPos: pos ? seatName(pos) : null,
    missingInfo: assumptions.map(({ field }) => field),
    assumptions: assumptions.map(({ field, label, assumed }) => ({ field, label, assumed })),
    corrections,
    description,
    stakeContext,
  };
  return { ...reading, isHand: true, parsedHand, isPasted };
}

/** For who looks at no check: the hand in one sentence, to say yes to or to mend. */
export function askWhetherRight({ record, parsedHand }: Told): Telling {
  // Without a known position the sentence begins with the play itself, and the cards aren't named
  // either.
  const cards = Object.values(parsedHand.heroCards).join(' ');
  const seat = parsedHand.heroPos ? `You're ${theSeat(parsedHand.heroPos)} with ${cards}, ` : '';
  // No missing fields are listed, because nothing is missing: the player only has to confirm.
  return question(`Did I get this right? ${seat}${describePlay(record)}.`, []);
}

/** How a hand was read, for the player to look at. */
export function checkOf({ record, parsedHand, assumptions, openStreet }: Told): ParsedHandCheck {
  // Stacks are told in big blinds with two decimals: 1000 chips at a big blind of 30 are 33.33.
  const positions = record.playerChips.map(({ pos, chips }) => ({
    pos: seatName(pos),
    stackBB: Math.round((chips / record.header.bb) * 100) / 100,
  }));
  return {
    virtualHand: record,
    heroCards: parsedHand.heroCards,
    heroPos: parsedHand.heroPos,
    board: record.board,
    stacks: Object.fromEntries(positions.map(({ pos, stackBB }) => [pos, stackBB])),
    positions,
    assumptions,
    parsedHand,
    isDecisionPoint: openStreet !== null,
    decisionStreet: openStreet,
  };
}

/**
 * Builds a new object from the two fields it has checked, so nothing else from outside gets
 * through. An unknown type or a label that is no string gives null.
 */
function stakeOf(stake: unknown): StakeContext | null {
  const { type, label } = (stake ?? {}) as Partial<StakeContext>;
  return (type === 'cash' || type === 'mtt') && typeof label === 'string' ? { type, label } : null;
}

/** Whatever makes no sense is left out. */
function fixesOf({ stacks, heroCards, board, ...values }: HandCorrections): ToldFixes {
  // The hero's cards count only as a pair of two different valid cards. The board is likewise all
  // or nothing: one bad card and none of it is used. Stacks are sifted one by one, and since
  // `Number.isFinite` converts nothing, a stack of "40" as a string is dropped.
  const [first, second] = Array.isArray(heroCards) ? heroCards : [];
  return {
    ...NO_FIXES,
    stacks: new Map(Object.entries(stacks ?? {}).filter(([, stack]) => Number.isFinite(stack) && stack > 0)),
    cards: isCard(first) && isCard(second) && first !== second ? [first, second] : null,
    board: Array.isArray(board) && board.every(isCard) ? toldBoardOf(board) : {},
    values: new Map(
      Object.entries(values).filter(
        (entry): entry is [string, string | number] => typeof entry[1] === 'string' || typeof entry[1] === 'number',
      ),
    ),
  };
}

/**
 * Corrections arrive as JSON text. Anything that isn't an object gives no corrections, null
 * included, whose `typeof` is also "object". The fields themselves are still unchecked here;
 * `fixesOf` sifts them before a reading uses them.
 */
function parsedCorrections(text: unknown): HandCorrections {
  if (typeof text !== 'string') return {};
  try {
    const value: unknown = JSON.parse(text);
    return typeof value === 'object' && value ? (value as HandCorrections) : {};
  } catch {
    return {}; // nothing in it makes sense
  }
}
