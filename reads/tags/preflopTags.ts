import families from '../data/preflopTagFamilies.json';
import values from '../data/preflopTags.json';
import type { SolverTagDisplay } from './describeSolverTag';

/** What matters most comes first. */
const PREFLOP_TAG_FAMILIES = new Map(families.map((family, priority) => [family.key, { ...family, priority }]));
const PREFLOP_TAG_VALUES = new Map(values.map(value => [value.key, value]));

/** "[PREFLOP:SCENARIO:3BET_VS_OPEN]", one fact of a decision before the flop. */
export const isPreflopTag = (tag: unknown): tag is string => typeof tag === 'string' && tag.startsWith('[PREFLOP:');

export function parsePreflopTag(tag: unknown): { family: string; value: string } | null {
  const [, family, value] = (isPreflopTag(tag) && /^\[PREFLOP:([A-Z_]+):([A-Z0-9_]+)\]$/.exec(tag)) || [];
  return family && value ? { family, value } : null;
}

/** Null for a tag of a family that nobody knows. */
export function describePreflopTag(tag: unknown): SolverTagDisplay | null {
  const parts = parsePreflopTag(tag);
  const family = parts && PREFLOP_TAG_FAMILIES.get(parts.family);
  if (!family) return null;
  const known = PREFLOP_TAG_VALUES.get(`[PREFLOP:${parts.family}:${parts.value}]`);
  return {
    text:
      known?.text ??
      parts.value
        .replaceAll('_', ' ')
        .toLowerCase()
        .replace(/\b\w/g, first => first.toUpperCase()),
    subtext: known?.subtext ?? family.description,
    color: family.tone,
  };
}

/** The place of a tag's family among the others, from 0. Unknown families come first, what can't be read comes last. */
export function preflopTagRank(tag: string): number {
  const parts = parsePreflopTag(tag);
  return parts ? (PREFLOP_TAG_FAMILIES.get(parts.family)?.priority ?? -1) : 99;
}
