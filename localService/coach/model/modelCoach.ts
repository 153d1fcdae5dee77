import { askModel, type Message, type ModelSettings } from '../../ground/languageModel';
import answerSchema from './answerSchema.json';
import prompt from './prompt.json';

/** A question with what was said before it, the hand in words, and what the program knows about it, most fitting first. */
export type AskedInTalk = { question: string; before: Message[]; hand: string; notes: readonly string[] };

const LIMIT_MS = 30_000;

/**
 * Has a language model answer a question from what the solves tell. A figure that stands nowhere is told to it once. Null where no
 * answer comes of it in time. `onText` hears what is written so far, and no such figure: the second answer begins anew.
 */
export async function answerByModel(
  settings: ModelSettings,
  { question, before, hand, notes }: AskedInTalk,
  onText: (begun: string) => void,
  limitMs = LIMIT_MS,
): Promise<string | null> {
  const signal = AbortSignal.timeout(limitMs);
  const known = [`The hand: ${hand}`, ...notes].join('\n\n');
  const messages: Message[] = [
    { role: 'system', content: `${prompt.task.join('\n')}\n\n<notes>\n${known}\n</notes>` },
    ...before,
    { role: 'user', content: question },
  ];
  const said = [known, question, ...before.map(({ content }) => content)].join('\n');
  for (let turn = 0; turn < 2; turn++) {
    const content = await askModel(settings, messages, answerSchema, signal, begun => {
      const text = readAnswer(`${begun}"}`)?.replace(LAST_WORD, '');
      if (text && strayFigures(text, said).length === 0) onText(text);
    });
    if (content === null) return null;
    const answer = readAnswer(content);
    const stray = answer === null ? [] : strayFigures(answer, said);
    if (answer && stray.length === 0) return answer;
    const fault = answer ? `${prompt.strayFigures}${stray.join(', ')}.` : prompt.wrongForm;
    messages.push({ role: 'assistant', content }, { role: 'user', content: fault });
  }
  return null;
}

/** It may still grow: "29" to "29.6%", and a figure before it gets its unit, as in "22 bb". */
const LAST_WORD = /(?:^|\s+)(?:[^\s\d]*\d\S*\s+)?\S*$/;

function readAnswer(content: string): string | null {
  try {
    const { answer } = JSON.parse(content) as { answer?: unknown };
    return typeof answer === 'string' && answer.trim() ? answer.trim() : null;
  } catch {
    return null;
  }
}

/** Amounts and shares with their units, but neither "9c" nor "T9s". */
const FIGURE = /(?<![\p{L}\d.])(\d+(?:\.\d+)?)(?: ?(%|bb\b|x\b)|(?![\p{L}\d]))/gu;
/** "He has 98 and 55", "on 962": without a unit these are cards. */
const CARDS = /^[2-9]{2,3}$/;
/** "One of 3 hands" is counted, and no claim of the solver's. */
const COUNTED_UP_TO = 10;

/** The figures of an answer that were never told. "30%" may stand for 29.6%. */
function strayFigures(answer: string, said: string): string[] {
  const told = new Set(
    [...said.matchAll(FIGURE)].flatMap(([, figure]) => [Number(figure), Math.round(Number(figure))]),
  );
  return [...answer.matchAll(FIGURE)].flatMap(([, figure, unit]) =>
    told.has(Number(figure)) || (!unit && CARDS.test(figure!)) || Number(figure) <= COUNTED_UP_TO ? [] : figure!,
  );
}
