import { seatName } from '../../../../handHistory/positions';
import type { ToldFixes, ToldStake } from '../../../../handHistory/told';
import type { ToldLine } from '../../../../handHistory/told/line';
import { type LineReading, playLine } from '../../../../handHistory/told/playLine';
import { tellingPart } from '../../../../handHistory/told/tellingPart';
import { askModel, type Message, type ModelSettings } from '../../../ground/languageModel';
import lineSchema from './data/lineSchema.json';
import prompt from './data/prompt.json';
import { readLineAnswer } from './lineAnswer';

type Options = { stake?: ToldStake | null; fixes?: ToldFixes };

const LIMIT_MS = 20_000;
const MOST_KNOWN = 100;
/** Some 2000 words. */
const MOST_SIGNS = 2500;

/**
 * Has a language model say who did what in a told hand. The rules of the game check its answer, and what can't have been so is
 * told to it once. Null where no hand comes of it in time.
 */
export function createModelReader(settings: ModelSettings, limitMs = LIMIT_MS) {
  /** By text, so that a hand stays the same while the player checks and corrects it, also where others had to read it. */
  const known = new Map<string, ToldLine | null>();

  return async function read(text: string, options: Options = {}): Promise<LineReading | null> {
    const line = known.has(text) ? known.get(text)! : await askForLine(text, settings, options.stake, limitMs);
    known.set(text, line);
    if (known.size > MOST_KNOWN) known.delete(known.keys().next().value!);
    return line && playLine(line, options);
  };
}

async function askForLine(text: string, settings: ModelSettings, stake: Options['stake'], limitMs: number) {
  const signal = AbortSignal.timeout(limitMs);
  const told = tellingPart(text, MOST_SIGNS);
  const messages: Message[] = [
    { role: 'system', content: prompt.task.join('\n') },
    { role: 'user', content: `<hand>\n${told.replace(/<\/?hand>/gi, '')}\n</hand>` },
  ];
  const first = await askModel(settings, messages, lineSchema, signal);
  if (first === null) return null;
  const { line, fault } = check(first, stake);
  if (!fault) return line;
  messages.push({ role: 'assistant', content: first }, { role: 'user', content: fault });
  const second = await askModel(settings, messages, lineSchema, signal);
  const mended = second === null ? null : check(second, stake);
  return mended?.fault ? null : (mended?.line ?? null);
}

/** The line in an answer, and what to tell the model where nobody can have played so. */
function check(answer: string, stake: Options['stake']): { line: ToldLine | null; fault?: string } {
  const line = readLineAnswer(answer);
  if (!line) return { line, fault: prompt.wrongForm };
  const reading = playLine(line, { stake });
  if (reading.status !== 'hand' || reading.misfits.length === 0) return { line };
  const faults = reading.misfits.map(
    ({ street, deed, why }) => `- ${nameOf(line, street, deed)}: ${prompt.faults[why]}.`,
  );
  return { line, fault: [prompt.mend.begin, ...faults, prompt.mend.end].join('\n') };
}

/** "flop, deed 2 (BB, check)" */
function nameOf({ streets }: ToldLine, street: keyof ToldLine['streets'], deed: number | null): string {
  const told = deed === null ? null : streets[street]?.deeds[deed];
  return told ? `${street}, deed ${deed! + 1} (${seatName(told.player)}, ${told.action})` : street;
}
