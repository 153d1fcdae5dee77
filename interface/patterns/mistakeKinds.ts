import aliases from './data/mistakeKindAliases.json';

export type MistakeKindKey = keyof typeof MISTAKE_KINDS;
export type MistakeKind = { key: MistakeKindKey; label: string; group: string };

/** What a mistake consists in, and what would have been right. */
export const MISTAKE_KINDS = {
  overfold: { key: 'overfold', label: 'Overfold', group: 'Should have continued' },
  overcontinue: { key: 'overcontinue', label: 'Overcontinue', group: 'Should have folded' },
  missed_aggression: { key: 'missed_aggression', label: 'Missed aggression', group: 'Should have bet' },
  excess_aggression: { key: 'excess_aggression', label: 'Excess aggression', group: 'Should have checked' },
  missed_raise: { key: 'missed_raise', label: 'Missed raise', group: 'Should have raised' },
  overraise: { key: 'overraise', label: 'Overraise', group: 'Should have called' },
  unknown: { key: 'unknown', label: 'Pattern', group: 'Other spots' },
} as const;

/** The names under which the service has sent them. */
export const MISTAKE_KIND_ALIASES = new Map(Object.entries(aliases) as [string, MistakeKindKey][]);

/** Knows "Checked Instead Of Barreling" and "passed-on-third-barrel" alike. */
export function mistakeKindOf(value: unknown): MistakeKind {
  const name = String(value ?? '')
    .trim()
    .toLowerCase()
    .replace(/[\s-]+/g, '_');
  return MISTAKE_KINDS[MISTAKE_KIND_ALIASES.get(name) ?? 'unknown'];
}
