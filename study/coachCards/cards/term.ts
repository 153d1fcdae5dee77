import { GLOSSARY } from '../../glossary/glossary';

const plain = (words: string) =>
  words
    .toLowerCase()
    .replace(/[\s-]+/g, '')
    .replace(/s$/, '');
const TERMS = new Map(
  [...GLOSSARY.values()].flatMap(entry =>
    [entry.name, ...(entry.aliases ?? [])].map(name => [plain(name), entry] as const),
  ),
);
const ASKS_MEANING = /^(?:\w+,? )?what(?:['’]?s| is| are| does)? (?:an? |the )?(.+?)(?: mean\w*)?\W*$/i;

/** "What is a c-bet?" Null for what is no term. */
export function termCard(text: string): string | null {
  const entry = TERMS.get(plain(ASKS_MEANING.exec(text)?.[1] ?? ''));
  return entry ? `**${entry.name}.** ${entry.definition}` : null;
}
