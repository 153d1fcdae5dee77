import type { ActionKind } from '../poker/actionCodes';

export type MistakeKind =
  'overfold' | 'overcontinue' | 'missed_aggression' | 'excess_aggression' | 'missed_raise' | 'overraise' | 'overshove';

/** What was played and what was better. Without one of them it holds for any. */
const KINDS: { kind: MistakeKind; played?: ActionKind; best?: ActionKind }[] = [
  { kind: 'overfold', played: 'fold' },
  { kind: 'overcontinue', best: 'fold' },
  { kind: 'missed_aggression', played: 'check', best: 'bet' },
  { kind: 'excess_aggression', played: 'bet', best: 'check' },
  { kind: 'missed_raise', played: 'call', best: 'raise' },
  { kind: 'overraise', played: 'raise', best: 'call' },
  { kind: 'overshove', played: 'all-in', best: 'bet' },
  { kind: 'overshove', played: 'all-in', best: 'raise' },
];

/** What a mistake consists in. Null for the right play in a wrong size. An all-in is a play of its own where a small bet is right. */
export function kindOfMistake(played: ActionKind, best: ActionKind): MistakeKind | null {
  if (played === best) return null;
  const fits = (wanted: ActionKind | undefined, play: ActionKind) =>
    wanted === undefined || wanted === play || (play === 'all-in' && ['bet', 'raise'].includes(wanted));
  return KINDS.find(rule => fits(rule.played, played) && fits(rule.best, best))?.kind ?? null;
}
