/*
 * Asks a language model for the line of play in a told hand and plays its answer through by the
 * rules of the game. An answer of the wrong form, or one that can't have been played, goes back
 * once with its faults; the second answer stands or falls. Nothing is remembered between calls.
 */
import type { ToldFixes, ToldStake } from '../../../../handHistory/told';
import type { ToldLine } from '../../../../handHistory/told/line';
import { type LineReading, playLine } from '../../../../handHistory/told/playLine';
import { askModel, type Message, type ModelSettings } from './chat';
import lineSchema from './data/lineSchema.json';
import prompt from './data/prompt.json';
import { readLineAnswer } from './lineAnswer';

type Options = { stake?: ToldStake | null; fixes?: ToldFixes; limitMs?: number };

const LIMIT_MS = 20_000;

/**
 * Has a language model say who did what in a told hand. The rules of the game check its answer, and what can't have been so is
 * told to it once. Null where no hand comes of it in time.
 */
export async function readWithModel(
  text: string,
  settings: ModelSettings,
  { limitMs = LIMIT_MS, ...options }: Options = {},
): Promise<LineReading | null> {
  // Both questions share this one signal, so the limit holds for them together: if the first takes
  // 15 of the 20 seconds, 5 are left.
  const signal = AbortSignal.timeout(limitMs);
  const messages: Message[] = [
    { role: 'system', content: prompt.task.join('\n') },
    { role: 'user', content: `<hand>\n${text.replace(/<\/?hand>/gi, '')}\n</hand>` },
  ];
  const first = await askModel(settings, messages, lineSchema, signal);
  if (first === null) return null;
  const checked = check(first, options);
  if (checked.reading) return checked.reading;
  // The model gets its own answer back first, since the faults refer to deeds in it by number.
  messages.push({ role: 'assistant', content: first }, { role: 'user', content: checked.fault });
  const second = await askModel(settings, messages, lineSchema, signal);
  return second === null ? null : check(second, options).reading;
}

/**
 * Either a reading or a fault, never both: where the reading is null, the compiler knows that
 * there is a fault to tell.
 */
type Checked = { reading: LineReading; fault?: undefined } | { reading: null; fault: string };

function check(answer: string, options: Omit<Options, 'limitMs'>): Checked {
  const line = readLineAnswer(answer);
  if (!line) return { reading: null, fault: prompt.wrongForm };
  const reading = playLine(line, options);
  // Readings that are no hand are passed on as they are; only misfits within a hand are worth a
  // second question.
  if (reading.status !== 'hand' || reading.misfits.length === 0) return { reading };
  const faults = reading.misfits.map(
    ({ street, deed, why }) => `- ${nameOf(line, street, deed)}: ${prompt.faults[why]}.`,
  );
  return { reading: null, fault: [prompt.mend.begin, ...faults, prompt.mend.end].join('\n') };
}

/** "flop, deed 2 (BB, check)" */
function nameOf({ streets }: ToldLine, street: keyof ToldLine['streets'], deed: number | null): string {
  // Deeds are counted from 0 here and from 1 in the message: index 1 becomes "deed 2". Without a
  // deed only the street is named.
  const told = deed === null ? null : streets[street]?.deeds[deed];
  return told ? `${street}, deed ${deed! + 1} (${told.player}, ${told.action})` : `${street}`;
}
