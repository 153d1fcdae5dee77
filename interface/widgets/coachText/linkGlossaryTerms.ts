import { GLOSSARY } from '../../../study/glossary/glossary';
import type { GlossaryHit } from '../../../study/glossary/glossaryHits';
import { linkFirstMention } from './linkFirstMention';

/** Links the first mention of each hit, unless one of its names is among those that are linked already. */
export function linkGlossaryTerms(
  text: string,
  hits?: readonly GlossaryHit[] | null,
  usedTerms: readonly string[] = [],
) {
  if (!text || !hits?.length) return text;
  const used = new Set(usedTerms.map(term => term.toLowerCase()));
  // The longest first: "fold equity" is one term, not "equity" with a word before it.
  return hits
    .toSorted((a, b) => nameOf(b).length - nameOf(a).length)
    .reduce((linked, { slug }) => {
      const { name, aliases = [] } = GLOSSARY.get(slug) ?? { name: '' };
      const candidates = name ? [name, ...aliases] : [];
      if (candidates.some(candidate => used.has(candidate.toLowerCase()))) return linked;
      return linkFirstOf(linked, candidates, `glossary://${slug}`);
    }, text);
}

const nameOf = ({ slug, name = GLOSSARY.get(slug)?.name ?? '' }: GlossaryHit) => name;

function linkFirstOf(text: string, candidates: string[], address: string): string {
  for (const candidate of candidates) {
    const linked = linkFirstMention(text, candidate, address, '[/');
    if (linked) return linked.text;
  }
  return text;
}
