import { readFileSync } from 'node:fs';
import { readSigns, type Sign } from '../../reading/signs';
import { isOwnDeed } from '../../study/coach/question/handInWords';
import {
  DETAILS,
  QUESTION_WORDS,
  type QuestionWord,
  SAID_DEEDS,
  SAID_SEATS,
  SAID_STREETS,
  SAID_SUBJECTS,
} from '../../study/coach/question/questionWords';
import { type SaidBefore, signsInTalk } from '../../study/coach/question/signsInTalk';

/** What the model is to say of a text: words, and signs that it points at. */
export type Meant = (QuestionWord | { sign: number })[];
export type Example = {
  signs: Sign[];
  said: Meant;
  /** Only the decision is to be learned. */
  isUntaught: boolean;
  /** The sign of the hand that stands for the decision which is meant. */
  decision: number | null;
};

const PASSAGES = ['size', 'card', 'deep'];
const SEATED = ['from', 'vs', 'folded'];
const OF_PLAY: readonly string[] = ['size', ...SAID_STREETS, 'instead'];

/** A message with its meaning, what stands before it in the same talk, and the hand that it was written beside, in words. */
export type Told = { line: string; before: SaidBefore | null; hand: string };

/**
 * The messages of a file, one a line. Where empty lines part them into talks, what stands behind ">" is only there to be taken up, and a
 * hand behind "=" is the one of the talk.
 */
export function readMessages(path: string): Told[] {
  const text = readFileSync(path, 'utf8').trim();
  const isTalk = text.includes('\n\n');
  const messages: Told[] = [];
  let before = null as SaidBefore | null;
  let hand = '';
  for (const line of text.split('\n')) {
    if (!line || line.startsWith('= ')) {
      [hand, before] = [line.slice(2), null];
      continue;
    }
    const [said, meaning, number] = line.split(' ~ ') as [string, string?, string?];
    if (meaning) messages.push({ line, before, hand });
    // A sigh leaves the talk where it was.
    const isOfHand = !/^\(?nothing\b/.test(meaning ?? '');
    const text: string = isOfHand || !before ? said.replace(/^> /, '') : before.text;
    before = isTalk ? { text, decision: number ? Number(number) - 1 : (before?.decision ?? null) } : null;
  }
  return messages;
}

export const codesOf = (said: Meant) =>
  said.map(one => (typeof one === 'string' ? QUESTION_WORDS.indexOf(one) : QUESTION_WORDS.length + one.sign));

/**
 * Reads "how often do i bet JJ ~ frequency bet hands": a text and its meaning, in the order of the grammar. Beside a hand, " ~ 2" behind
 * it says that the player's second decision is meant, and a meaning in brackets isn't taught. Throws for what is no such line.
 */
export function exampleOf(line: string, before: SaidBefore | null = null, hand = ''): Example {
  const [text, written, number, ...more] = line.split(' ~ ');
  if (!text || !written || more.length > 0) throw new Error(`No text with a meaning: ${line}`);
  const isUntaught = written.startsWith('(');
  const meaning = isUntaught ? written.slice(1, -1) : written;
  const signs = signsInTalk(text, before, hand);
  const decision = number ? signs.flatMap((sign, at) => (isOwnDeed(sign) ? at : []))[Number(number) - 1] : null;
  if (decision === undefined) throw new Error(`No decision ${number} in "${hand}": ${line}`);
  const own = signs.filter(({ said }) => !said);
  const said = meaning
    .split(/ \+ /)
    .flatMap((one, place) => [...(place > 0 ? (['and'] as const) : []), ...saidOf(one)]);
  return { signs, said, isUntaught, decision };

  function saidOf(question: string): Meant {
    const tokens = question.match(/"[^"]*"|\S+/g)!;
    const subject = tokens.shift() as (typeof SAID_SUBJECTS)[number];
    if (!SAID_SUBJECTS.includes(subject)) throw new Error(`No subject "${subject}": ${line}`);
    const details: { rank: number; said: Meant }[] = [];
    const plays: { rank: number; said: Meant }[][] = [];
    while (tokens.length > 0) {
      const word = tokens.shift() as QuestionWord;
      if (!QUESTION_WORDS.includes(word)) throw new Error(`No word "${word}": ${line}`);
      if (word === 'if' || word === 'told') {
        const [who, deed] = [tokens.shift(), tokens.shift()] as QuestionWord[];
        if (!['he', 'I', ...SAID_SEATS].includes(who!) || !(SAID_DEEDS as readonly string[]).includes(deed!))
          throw new Error(`Nobody does anything: ${line}`);
        plays.push([{ rank: -1, said: [word, who!, deed!] }]);
        continue;
      }
      const isOfPlay = plays.length > 0 && OF_PLAY.includes(word);
      const rank = (isOfPlay ? OF_PLAY : (DETAILS as readonly string[])).indexOf(word);
      if (rank < 0) continue; // "instead" without a play
      const list = isOfPlay ? plays.at(-1)! : details;
      if (list.some(other => other.rank === rank)) continue;
      const rest = PASSAGES.includes(word)
        ? passageOf(tokens.shift()!.replaceAll('"', ''))
        : SEATED.includes(word)
          ? [tokens.shift() as QuestionWord]
          : [];
      list.push({ rank, said: [word, ...rest] });
    }
    return [
      subject,
      ...[details, ...plays].flatMap(list => list.sort((a, b) => a.rank - b.rank).flatMap(({ said }) => said)),
    ];
  }

  function passageOf(words: string): Meant {
    const wanted = readSigns(words).map(sign => sign.text);
    const first = own.findIndex((_, at) => wanted.every((one, i) => own[at + i]?.text === one));
    if (first < 0 || wanted.length === 0) throw new Error(`"${words}" is not in the text: ${line}`);
    return [{ sign: first }, { sign: first + Math.min(wanted.length, 6) - 1 }];
  }
}
