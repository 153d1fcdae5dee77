import type { Play } from '../poker/actionCodes';

export type MistakeKind =
  'overfold' | 'overcontinue' | 'missed_aggression' | 'excess_aggression' | 'missed_raise' | 'overraise';

/** What was played and what was better. Without one of them it holds for any. */
const KINDS: { kind: MistakeKind; played?: Play; best?: Play }[] = [
  { kind: 'overfold', played: 'fold' },
  { kind: 'overcontinue', best: 'fold' },
  { kind: 'missed_aggression', played: 'check', best: 'bet' },
  { kind: 'excess_aggression', played: 'bet', best: 'check' },
  { kind: 'missed_raise', played: 'call', best: 'raise' },
  { kind: 'overraise', played: 'raise', best: 'call' },
];

/** What a mistake consists in. Null for the right play in a wrong size. */
export function kindOfMistake(played: Play, best: Play): MistakeKind | null {
  if (played === best) return null;
  const fits = (wanted: Play | undefined, play: Play) => wanted === undefined || wanted === play;
  return KINDS.find(rule => fits(rule.played, played) && fits(rule.best, best))?.kind ?? null;
}
