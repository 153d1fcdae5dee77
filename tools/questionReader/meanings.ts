import { readSigns, type Sign } from '../../handHistory/told/reader/signs';
import {
  DETAILS,
  QUESTION_WORDS,
  type QuestionWord,
  SAID_DEEDS,
  SAID_SEATS,
  SAID_STREETS,
  SAID_SUBJECTS,
} from '../../study/coach/question/questionWords';

/** What the model is to say of a text: words, and signs that it points at. */
export type Meant = (QuestionWord | { sign: number })[];
export type Example = { signs: Sign[]; said: Meant };

const PASSAGES = ['size', 'card', 'deep'];
const SEATED = ['from', 'vs', 'folded'];
const OF_PLAY: readonly string[] = ['size', ...SAID_STREETS, 'instead'];

/** Reads "how often do i bet JJ ~ frequency bet hands": a text and its meaning, in the order of the grammar. Throws for what is no such line. */
export function exampleOf(line: string): Example {
  const [text, meaning, ...more] = line.split(' ~ ');
  if (!text || !meaning || more.length > 0) throw new Error(`No text with a meaning: ${line}`);
  const signs = readSigns(text);
  const said = meaning
    .split(/ \+ /)
    .flatMap((one, place) => [...(place > 0 ? (['and'] as const) : []), ...saidOf(one)]);
  return { signs, said };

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
    const first = signs.findIndex((_, at) => wanted.every((one, i) => signs[at + i]?.text === one));
    if (first < 0 || wanted.length === 0) throw new Error(`"${words}" is not in the text: ${line}`);
    return [{ sign: first }, { sign: first + Math.min(wanted.length, 6) - 1 }];
  }
}
