import type { DecisionMistake } from '../../../study/decisionSnapshot';

/** "Bet 3.5", "r 9" and "x" are written by different analyses. The first that fits counts. */
const VERBS: [verb: string, pattern: RegExp][] = [
  ['raise', /raise|^r /],
  ['bet', /bet|^b /],
  ['call', /call|^c$/],
  ['check', /check|^x$/],
  ['fold', /fold|^f$/],
  ['all-in', /allin|all-in/],
];
const verbIn = (label: string) => VERBS.find(([, pattern]) => pattern.test(label.toLowerCase()))?.[0];
const sizingIn = (label: string) => /\d+(?:\.\d+)?/.exec(label)?.[0] ?? '';

export type ActionLabel = { verb: string; sizing: string };

/** Whether the hero did what the solver does most. In another size that may be a mistake, and then it is something else. */
export const hasMatched = (verb: string, heroAction: string | undefined, mistake: DecisionMistake | null): boolean =>
  !mistake && Boolean(heroAction?.toLowerCase().includes(verb.toLowerCase()));

/** For sentences: "bet" and "3.5". What nobody knows keeps its own word. */
export const parseActionLabel = (label = ''): ActionLabel => ({
  verb: verbIn(label) ?? label.toLowerCase(),
  sizing: sizingIn(label),
});

const SHOWN_VERBS: Partial<Record<string, string>> = {
  raise: 'Raise',
  bet: 'Bet',
  call: 'Call',
  check: 'Check',
  fold: 'Fold',
  'all-in': 'All-In',
};
const LETTERS: Partial<Record<string, string>> = { r: 'raise', b: 'bet', a: 'all-in' };

/** For headlines: "Bet" and "3.5". A mere letter counts, too. */
export const splitActionLabel = (label = ''): ActionLabel => ({
  verb: SHOWN_VERBS[verbIn(label) ?? LETTERS[label.toLowerCase()] ?? ''] ?? label,
  sizing: sizingIn(label),
});
