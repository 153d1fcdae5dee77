/*
 * Puts the place of a mistake into words, badges and a tone for display. Each field of a pattern
 * goes through its own small function, which normalises it with keyOf and looks it up in a table.
 * A missing or varied value gives null as words and as a badge, while the tone falls back to
 * neutral.
 */
import type { PotTypeKey } from '../../handHistory/handRecord';
import { capitalized } from '../../words/forms';
import potTypes from './data/potTypes.json';
import { isOne, keyOf, type LeakPattern } from './leakPattern';

/** Where a mistake happens, in words and on badges. */
export const describePatternContext = ({ street, line, potType, discriminator }: LeakPattern) => ({
  street: streetLabelOf(street),
  line: describePatternLine(line),
  potType: potTypeLabelOf(potType),
  streetBadge: streetBadgeOf(street),
  potTypeBadge: potTypeBadgeOf(potType),
  potTypeTone: potTypeToneOf(potType),
  discriminator: discriminator ?? null,
});

const STREETS = ['preflop', 'flop', 'turn', 'river'];
export const STREET_LABELS = new Map(STREETS.map(street => [street, capitalized(street)]));

/**
 * A street outside the table is shown as it came, not dropped.
 */
export const streetLabelOf = (street: unknown) =>
  isOne(street) ? (STREET_LABELS.get(keyOf(street)) ?? String(street)) : null;
export const streetBadgeOf = (street: unknown) => streetLabelOf(street)?.toUpperCase() ?? null;

/** With three short names that only patterns carry. */
const POT_TYPES = new Map(Object.entries(potTypes satisfies Record<PotTypeKey, unknown>));

export const potTypeLabelOf = (potType: unknown) =>
  isOne(potType) ? (POT_TYPES.get(keyOf(potType))?.words ?? String(potType)) : null;
/**
 * An unlisted pot type still gets a badge, in capitals: "xyz" becomes "XYZ".
 */
export const potTypeBadgeOf = (potType: unknown) =>
  isOne(potType) ? (POT_TYPES.get(keyOf(potType))?.badge ?? String(potType).toUpperCase()) : null;
/** Pots that were raised again are hot. */
export const potTypeToneOf = (potType: unknown) =>
  POT_TYPES.get(keyOf(potType))?.tone === 'hot' ? ('hot' as const) : ('neutral' as const);

const ACTION_WORDS = ['bet', 'raise', 'check', 'call', 'donk', 'probe', 'barrel'];

/** "facing_cbet_raise" becomes "facing cbet a raise". Null when the line names no more than a street. */
export function describePatternLine(line: unknown): string | null {
  if (!isOne(line)) return null;
  const words = keyOf(line)
    .split(/[\s_]+/)
    .filter(word => word && !STREETS.includes(word));
  const isAction = (word: string | undefined) => ACTION_WORDS.includes(word ?? '');
  // An action gets its article only after a word that is no action. In "flop_check_raise" the
  // street is dropped and "raise" follows "check", so it stays "check raise".
  const told = words.map((word, i) => (i > 0 && isAction(word) && !isAction(words[i - 1]) ? `a ${word}` : word));
  return told.join(' ') || null;
}
