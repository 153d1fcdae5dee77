/**
 * Turns the many names under which a mistake may arrive into one fixed kind with a label and a
 * group heading. A raw name is first normalised, then looked up among the aliases, and the key
 * found there picks the entry of the kinds table. Both key types derive from that table, so an
 * alias cannot point to a kind that does not exist. A kind's own key must be listed as an alias
 * too, or it would be read as unknown.
 */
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
  overshove: { key: 'overshove', label: 'Overshove', group: 'Should have bet less' },
  unknown: { key: 'unknown', label: 'Pattern', group: 'Other spots' },
} as const;

/** The names under which the service has sent them. */
export const MISTAKE_KIND_ALIASES = new Map<string, MistakeKindKey>([
  ['overfold', 'overfold'],
  ['overfolding', 'overfold'],
  ['folded_instead_of_continuing', 'overfold'],
  ['folded_instead_of_calling', 'overfold'],
  ['fold_instead_of_continue', 'overfold'],
  ['overcontinue', 'overcontinue'],
  ['overcontinuing', 'overcontinue'],
  ['continued_instead_of_folding', 'overcontinue'],
  ['called_instead_of_folding', 'overcontinue'],
  ['missed_aggression', 'missed_aggression'],
  ['missed_barrel', 'missed_aggression'],
  ['checked_instead_of_betting', 'missed_aggression'],
  ['checked_instead_of_barreling', 'missed_aggression'],
  ['passed_on_open_aggression', 'missed_aggression'],
  ['passed_on_third_barrel', 'missed_aggression'],
  ['excess_aggression', 'excess_aggression'],
  ['excess_barrel', 'excess_aggression'],
  ['bet_instead_of_checking', 'excess_aggression'],
  ['barreled_instead_of_checking', 'excess_aggression'],
  ['used_excess_open_aggression', 'excess_aggression'],
  ['fired_excess_third_barrel', 'excess_aggression'],
  ['missed_raise', 'missed_raise'],
  ['called_instead_of_raising', 'missed_raise'],
  ['overraise', 'overraise'],
  ['raised_instead_of_called', 'overraise'],
  ['raised_instead_of_calling', 'overraise'],
  ['overshove', 'overshove'],
]);

/** Knows "Checked Instead Of Barreling" and "passed-on-third-barrel" alike. */
export function mistakeKindOf(value: unknown): MistakeKind {
  // Runs of spaces and hyphens become one underscore, the form in which the aliases are written:
  // "passed-on-third-barrel" turns into "passed_on_third_barrel" and so finds missed_aggression. A
  // missing value becomes empty text.
  const name = String(value ?? '')
    .trim()
    .toLowerCase()
    .replace(/[\s-]+/g, '_');
  // A name without an alias falls back to the unknown kind, so callers need no null check. They
  // get the shared table entry itself, not a copy.
  return MISTAKE_KINDS[MISTAKE_KIND_ALIASES.get(name) ?? 'unknown'];
}
