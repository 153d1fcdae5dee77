/*
 * Looks up what poker terms mean, in a map built once when the module loads. Keys and questions
 * both go through plain, so a change there affects both sides. Where two sources give the same
 * key, the later one wins: the glossary over other names, and those over own words.
 */
import { capitalized } from '../../../words/forms';
import { GLOSSARY } from '../../glossary/glossary';
import { linesOf } from './lines';
import { OTHER_NAMES, OWN_WORDS, type OwnWord } from './ownWords';

/**
 * "3-Bets" and "3bet" both become "3bet". The plural s goes last, once no trailing space can hide
 * it.
 */
const plain = (words: string) =>
  words
    .toLowerCase()
    .replace(/[\d.]+ ?bb/g, '')
    .replace(/[\s-]+/g, '')
    .replace(/s$/, '');

const ofWord = (word: OwnWord) => `**${capitalized(word)}.** ${OWN_WORDS[word]}`;
const ofEntry = ({ name, definition }: { name: string; definition: string }) => `**${name}.** ${definition}`;
/** What each term means, by all that it is called. */
const TERMS = new Map([
  ...(Object.keys(OWN_WORDS) as OwnWord[]).map(word => [plain(word), ofWord(word)] as const),
  ...Object.entries(OTHER_NAMES).map(
    ([name, term]) =>
      [plain(name), term in OWN_WORDS ? ofWord(term as OwnWord) : ofEntry(GLOSSARY.get(term)!)] as const,
  ),
  ...[...GLOSSARY.values()].flatMap(entry =>
    [entry.name, ...(entry.aliases ?? [])].map(name => [plain(name), ofEntry(entry)] as const),
  ),
]);
/** What such words mean. Null where one of them is no term. */
export function termAnswer(words: readonly string[]): string | null {
  const terms = words.map(word => TERMS.get(plain(word)));
  // The check for length matters, as every() is true for an empty list.
  return terms.length > 0 && terms.every(Boolean) ? linesOf(...terms) : null;
}
