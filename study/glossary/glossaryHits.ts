import { GLOSSARY, type GlossaryEntry } from './glossary';

/** A term that a text uses. */
export type GlossaryHit = { slug: string; name?: string };

/** These words also name terms, but the comments use them as everybody does: "leaves KK out", "gives nothing up". */
const EVERYDAY = ['out', 'nothing'];

/** The terms of the glossary that a comment uses, for the page to explain them. */
export const glossaryHitsOf = (comment: string): GlossaryHit[] =>
  PATTERNS.flatMap(([{ slug, name }, pattern]) => (pattern.test(comment) ? { slug, name } : []));

const PATTERNS = [...GLOSSARY.values()].map((entry): [GlossaryEntry, RegExp] => {
  const phrases = [entry.name, ...(entry.aliases ?? [])].filter(phrase => !EVERYDAY.includes(phrase));
  return [entry, new RegExp(`\\b(?:${phrases.map(phrase => phrase.replace(/[^\w\s]/g, '\\$&')).join('|')})\\b`, 'i')];
});
