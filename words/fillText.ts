/** Words by the names of their slots. Null stands for what is not known. */
export type Words = Record<string, string | number | null | undefined>;

/** Puts the words into the slots of a text such as "Ran {n} tables at once". A slot without a word shows its name. */
export const fillText = (text: string, words: Words) =>
  text.replace(SLOT, (_, slot: string) => written(words[slot] ?? slot));

/** "1,200", as counts are written everywhere. */
const written = (word: string | number) =>
  typeof word === 'number' && Math.abs(word) >= 1000 ? word.toLocaleString() : String(word);

/** Joins the parts of a text. One that names something unknown is left out. */
export const fillKnownParts = (parts: readonly string[], words: Words) =>
  parts
    .filter(part => slotsIn(part).every(slot => !(slot in words) || words[slot] != null))
    .map(part => fillText(part, words))
    .join('');

const SLOT = /\{([\w.]+)\}/g;
export const slotsIn = (text: string) => Array.from(text.matchAll(SLOT), ([, slot]) => slot!);
