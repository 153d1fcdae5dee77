/*
 * Reads up to three chips out of the solver's tags and the input of the analysis. Each builder
 * returns null when it finds nothing to tell, and buildSituationChips drops the nulls but keeps
 * the order: range, stacks, board. Tags are matched as text, so their spelling and case matter.
 */
import type { DecisionSnapshot } from '../../../study/decisionSnapshot';

export type SituationChip = {
  label: string;
  /** Stands behind the label, more quietly. */
  sub?: string;
  tone: 'positive' | 'negative' | 'neutral';
  iconKey: 'target' | 'activity' | 'layers';
};

const MOST_CHIPS = 3;

/** Whose range is ahead, how deep the stacks are, and what the board is like. */
export function buildSituationChips({
  solverTags,
  snapshotInput,
}: Pick<DecisionSnapshot, 'solverTags' | 'snapshotInput'>): SituationChip[] {
  // Other entries would make startsWith and includes throw further down.
  const tags = Array.isArray(solverTags) ? solverTags.filter(tag => typeof tag === 'string') : [];
  return [rangeChip(tags), stackChip(snapshotInput), boardChip(tags)]
    .filter(chip => chip !== null)
    .slice(0, MOST_CHIPS);
}

/** "DRY" for "[BOARD:WETNESS:DRY]". The first tag of the kind counts. */
const tagValue = (tags: readonly string[], prefix: string) =>
  tags
    .find(tag => tag.startsWith(prefix))
    ?.slice(prefix.length)
    .replace(/\]$/, '');

const EDGES: Partial<Record<string, Pick<SituationChip, 'label' | 'tone'>>> = {
  HERO_STRONG: { label: 'Range +', tone: 'positive' },
  VILLAIN_STRONG: { label: 'Range −', tone: 'negative' },
  NEUTRAL: { label: 'Range =', tone: 'neutral' },
};

function rangeChip(tags: readonly string[]): SituationChip | null {
  // A missing tag becomes an empty key, which has no entry in EDGES, just like an unknown value.
  const edge = EDGES[tagValue(tags, '[RANGE:ADVANTAGE:') ?? ''];
  return edge ? { ...edge, iconKey: 'target' } : null;
}

/** Some analyses tell the ratio, others the stack and the pot. */
type ToldStacks = { spr?: unknown; sprCategory?: string | null; stack_bb?: number; pot_bb?: number };

function stackChip(input: ToldStacks | null | undefined): SituationChip | null {
  const { stack_bb: stackBb, pot_bb: potBb, sprCategory } = input ?? {};
  // A told ratio goes first. Else a stack of 100 and a pot of 8 give 12.5, while a pot of 0 gives
  // null instead of Infinity.
  const spr = input?.spr ?? (stackBb && potBb ? stackBb / potBb : null);
  if (typeof spr !== 'number' || !Number.isFinite(spr)) return null;
  // Small ratios keep two digits: 0.45 stays "0.45", and 12.5 has one.
  return {
    label: `SPR ${spr.toFixed(spr < 1 ? 2 : 1)}`,
    sub: sprCategory?.toLowerCase().replaceAll('_', ' '),
    tone: 'neutral',
    iconKey: 'activity',
  };
}

function boardChip(tags: readonly string[]): SituationChip | null {
  // A value with WET anywhere in it is "Wet", and one with neither WET nor DRY is "Mid". Without
  // the tag there is no word.
  const wetness = tagValue(tags, '[BOARD:WETNESS:');
  const has = (texture: string) => tags.some(tag => tag.includes(texture));
  const words = [
    wetness !== undefined && (wetness.includes('WET') ? 'Wet' : wetness.includes('DRY') ? 'Dry' : 'Mid'),
    has('TEXTURE:PAIRED') && 'Paired',
    has('TEXTURE:CONNECTED') && 'Connected',
  ].filter(Boolean);
  return words.length > 0 ? { label: words.join(' · '), tone: 'neutral', iconKey: 'layers' } : null;
}
