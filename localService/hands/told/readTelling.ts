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
import { isCard, NO_FIXES, type ToldAssumption, type ToldFixes } from '../../../handHistory/told';
import { describePlay } from '../../../handHistory/told/describePlay';
import { readPastedHand } from '../../../handHistory/told/pastedHand';
import { UNCLEAR_FIX } from '../../../handHistory/told/playersFix';
import { theSeat } from '../../../study/seatLabels';
import { readAnswer } from './playersAnswer';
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

/** Reads a text that may be a hand history or a description. Everything in the request comes from outside. */
export async function readTelling(
  request: { description: string } & ToldOptions & CheckedHand,
  readText: ReadText,
): Promise<Telling> {
  // After a check the hand is what was checked: the description lacks what was mended since.
  const checked = request.fullHand;
  const description = typeof checked?.description === 'string' ? checked.description : request.description;
  const stakeContext = stakeOf(checked ? checked.stakeContext : request.stakeContext);
  const fixes = fixesOf(request.corrections);

  if (canParse(description)) {
    const pasted = readPastedHand(description, fixes);
    if (!pasted) return failure("This text is no hold'em hand history that the service can read.");
    const { record, assumptions } = pasted;
    return asTelling({ record, assumptions, openStreet: null, isSure: true }, description, stakeContext, true);
  }
  const options = { stake: stakeContext, fixes };
  const { before, answer } = readAnswer(description);
  if (answer === 'no') return question('What was it then? Tell who did what, from first to last.', ['actions']);
  const reading = await readText(answer === 'yes' ? before : description, options);
  if (reading.status === 'question') return question(reading.question, reading.missingFields);
  if (reading.status === 'no_hand') {
    return { isHand: false, event: 'not_a_hand', data: { suggestion: reading.suggestion } };
  }
  if (reading.status === 'other_game') return failure(reading.message);
  // Who could be asked only whether it was right has said it by now. Any other answer told what was missing.
  const hasSaid = async () => answer !== null && (await readText(before, options)).status === 'hand';
  const isSure = reading.isSure || Boolean(checked) || (await hasSaid());
  return asTelling({ ...reading, isSure }, description, stakeContext, false);
}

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
  { record, assumptions, openStreet, isSure }: Pick<Told, 'record' | 'assumptions' | 'openStreet' | 'isSure'>,
  description: string,
  stakeContext: StakeContext | null,
  isPasted: boolean,
): Told {
  const { cards, pos } = record.preflopSummary;
  const parsedHand: ParsedToldHand = {
    heroCards: cards ?? {},
    heroPos: pos ? seatName(pos) : null,
    missingInfo: assumptions.map(({ field }) => field).filter(field => field !== UNCLEAR_FIX),
    description,
    stakeContext,
  };
  return { isHand: true, record, parsedHand, assumptions, openStreet, isPasted, isSure };
}

/** For who looks at no check: the hand in one sentence, to say yes to or to mend. */
export function askWhetherRight({ record, parsedHand }: Told): Telling {
  const seat = parsedHand.heroPos ? `You're ${theSeat(parsedHand.heroPos)}, ` : '';
  return question(`Did I get this right? ${seat}${describePlay(record)}.`, []);
}

/** How a hand was read, for the player to look at. */
export function checkOf({ record, parsedHand, assumptions, openStreet, isPasted }: Told): ParsedHandCheck {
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
    assumptions: isPasted ? assumptions : [playOf(record), ...assumptions],
    parsedHand,
    isDecisionPoint: openStreet !== null,
    decisionStreet: openStreet,
  };
}

function playOf(record: HandRecord): ToldAssumption {
  const play = describePlay(record);
  return {
    field: 'play',
    label: 'How it was played',
    reason: `${play[0]!.toUpperCase()}${play.slice(1)}`,
    assumed: '',
    correctable: 'none',
  };
}

function stakeOf(stake: unknown): StakeContext | null {
  const { type, label } = (stake ?? {}) as Partial<StakeContext>;
  return (type === 'cash' || type === 'mtt') && typeof label === 'string' ? { type, label } : null;
}

/** Whatever makes no sense is left out. */
function fixesOf(corrections: unknown): ToldFixes {
  const { stacks, heroCards, ...values } = parsedCorrections(corrections);
  const [first, second] = Array.isArray(heroCards) ? heroCards : [];
  return {
    ...NO_FIXES,
    stacks: new Map(Object.entries(stacks ?? {}).filter(([, stack]) => Number.isFinite(stack) && stack > 0)),
    cards: isCard(first) && isCard(second) && first !== second ? [first, second] : null,
    values: new Map(
      Object.entries(values).filter(
        (entry): entry is [string, string | number] => typeof entry[1] === 'string' || typeof entry[1] === 'number',
      ),
    ),
  };
}

function parsedCorrections(text: unknown): HandCorrections {
  if (typeof text !== 'string') return {};
  try {
    const value: unknown = JSON.parse(text);
    return typeof value === 'object' && value ? (value as HandCorrections) : {};
  } catch {
    return {}; // nothing in it makes sense
  }
}
