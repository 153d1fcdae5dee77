/*
 * Sums up how well a stored solve fits the hand, as a level with its badge and the amounts that
 * differ. Only a near match lists amounts, and only an approximate one offers an exact solve.
 */
import type { DecisionRef } from '../../../study/solves';

export const MATCH_BADGES = { exact: null, near: 'Near', approximate: 'Approximate' };
type MatchLevel = keyof typeof MATCH_BADGES;

/** How closely the stored solve fits the hand. */
export function matchSummary(ref: DecisionRef) {
  // A reference that names no match counts as exact.
  const level: MatchLevel = ref.match ?? 'exact';
  return {
    level,
    showBadge: level !== 'exact',
    badge: MATCH_BADGES[level],
    rows: level === 'near' ? geometryRows(ref) : [],
    offerExactSolve: level === 'approximate',
  };
}

const GEOMETRY = [
  { label: 'Pot', key: 'potBb' },
  { label: 'OOP stack', key: 'stackOopBb' },
  { label: 'IP stack', key: 'stackIpBb' },
] as const;

/** What was solved with another amount than was played. */
export function geometryRows({ actual, used }: Pick<DecisionRef, 'actual' | 'used'>) {
  if (!actual || !used) return [];
  // Rounded before they are compared: 97.52 against 97.5 gives no row.
  const rounded = (bb: number) => Number(bb.toFixed(1));
  return GEOMETRY.map(({ label, key }) => ({
    label,
    actualBb: rounded(actual[key]),
    usedBb: rounded(used[key]),
  })).filter(({ actualBb, usedBb }) => actualBb !== usedBb);
}
