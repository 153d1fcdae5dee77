import names from './data/glossary.json';
import texts from './data/glossaryTexts.json';

export type GlossaryEntry = {
  name: string;
  /** Its key, also in links. */
  slug: string;
  definition: string;
  /** What else it is called in a text, in the order in which they are looked for. */
  aliases?: string[];
};

/** The poker terms that a text can explain, by slug. */
export const GLOSSARY: ReadonlyMap<string, GlossaryEntry> = new Map(
  Object.entries(names).map(([slug, entry]) => [slug, { ...entry, ...texts[slug as keyof typeof names] }]),
);
