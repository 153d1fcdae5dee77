import { countOf } from '../words/forms';
import type { CitedPattern, PlanBlock, PlanEvidence } from './trainingPlan';

/** Patterns are sure, single mistakes are not yet. Null for a block that says nothing of where it comes from. */
export const planCitationStrength = ({ citation }: PlanBlock) =>
  citation ? (citation.confirmed?.length ? 'confirmed' : 'recent') : null;

/** How many blocks a plan has, and how many of them are sure: "all confirmed", "2 confirmed". */
export function planBlockCounts(blocks: readonly PlanBlock[]) {
  const confirmed = blocks.filter(block => planCitationStrength(block) === 'confirmed').length;
  return {
    blocks: countOf(blocks.length, 'block'),
    confirmed: confirmed === 0 ? null : confirmed === blocks.length ? 'all confirmed' : `${confirmed} confirmed`,
  };
}

const evidenceOf = ({ citation }: PlanBlock) => ({
  confirmed: citation?.confirmed ?? [],
  singles: Number(citation?.provisionalCount) || 0,
});

/** Where a block comes from, in short. */
export function planCitationSummary(block: PlanBlock): string | null {
  const { confirmed, singles } = evidenceOf(block);
  const [first] = confirmed;
  if (confirmed.length === 1 && first?.title) return `“${first.title}”`;
  if (confirmed.length > 1) return countOf(confirmed.length, 'confirmed pattern');
  return singles > 0 ? countOf(singles, 'recent mistake') : null;
}

/** The same, one line for each pattern and one for all other mistakes. */
export function planCitationDetails(block: PlanBlock): { title: string; meta: string }[] {
  const { confirmed, singles } = evidenceOf(block);
  const patterns = confirmed.map(({ title, examples, health, sources }) => ({
    title: title || 'Recurring pattern',
    meta: [examples && `${examples} times`, health, citationSourcesPhrase(sources)].filter(Boolean).join(' · '),
  }));
  if (singles === 0) return patterns;
  return [...patterns, { title: countOf(singles, 'single mistake'), meta: 'logged from your hands and drills' }];
}

export function citationSourcesPhrase(sources: CitedPattern['sources'] = []): string | null {
  if (sources.length === 0) return null;
  const isDrilled = sources.includes('drill') || sources.includes('spot-drill');
  if (!isDrilled) return 'in your games';
  return sources.includes('session') ? 'in your games and drills' : 'in drills';
}

/** What a plan was made of. */
export function planEvidenceLine(evidence: PlanEvidence | null | undefined): string | null {
  const parts = [
    Number(evidence?.confirmed) > 0 && 'confirmed patterns',
    Number(evidence?.provisional) > 0 && 'recent mistakes',
  ].filter(Boolean);
  return parts.length > 0 ? `Built from your ${parts.join(' and ')}` : null;
}
