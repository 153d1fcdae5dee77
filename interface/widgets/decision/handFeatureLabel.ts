/*
 * Puts a made hand and its draws into words from three tables. The defence view looks up ranks by
 * these words and cuts draws off by pattern, so a word changed here must change there too.
 */
import type { DecisionArchetype } from '../../../study/decisionSnapshot';

const TIER_WORDS: ReadonlyMap<string, string> = new Map([
  ['HighCard', 'High Card'],
  ['Pair', 'Pair'],
  ['TwoPair', 'Two Pair'],
  ['Trips', 'Set/Trips'],
  ['FullHouse', 'Full House'],
]);
const PAIR_WORDS: ReadonlyMap<string, string> = new Map([
  ['TopPair', 'Top Pair'],
  ['OverPair', 'Overpair'],
  ['MiddlePair', 'Middle Pair'],
  ['BottomPair', 'Bottom Pair'],
  ['UnderPair', 'Underpair'],
]);
const DRAW_WORDS = [
  ['BACKDOOR_FD', 'Backdoor FD'],
  ['FLUSH_DRAW', 'Flushdraw'],
  ['OESD', 'OESD'],
  ['GUTSHOT', 'Gutshot'],
] as const;

/** "Top Pair + Flushdraw" */
export function handFeatureLabel(features: DecisionArchetype | null | undefined): string {
  const { madeTier, pairSubtype, drawFlags = [] } = features ?? {};
  // A subtype without words falls back to its tier: "WeakPair" is just "Pair".
  const pair = madeTier === 'Pair' && PAIR_WORDS.get(pairSubtype ?? '');
  const made = pair || (madeTier && (TIER_WORDS.get(madeTier) ?? madeTier));
  const draws = DRAW_WORDS.filter(([flag]) => drawFlags.includes(flag)).map(([, words]) => words);
  // A combo draw stands in for the single draws it is made of, which are then not named.
  const parts = [made, ...(drawFlags.includes('COMBO_DRAW') ? ['Combo Draw'] : draws)];
  return parts.filter(Boolean).join(' + ') || 'Unknown';
}

/** The same without its draws, as groups of a range are named: "Over Pair", "Two Pair". */
export function madeHandLabel({ madeTier, pairSubtype }: DecisionArchetype): string {
  // The subtype is split as it stands, so "OverPair" gives "Over Pair" here but "Overpair" above.
  if (pairSubtype) return wordsOf(pairSubtype);
  return madeTier ? handFeatureLabel({ madeTier }) : 'High Card';
}

/** "TopPair" is "Top Pair". */
export const wordsOf = (name: string) => name.replace(/(?<!^)(?=[A-Z])/g, ' ');
