import type { DrawFlag, HandArchetype, MadeTier, PairSubtype } from './archetype';

const MADE_WORDS: Record<MadeTier, string> = {
  HighCard: 'no pair',
  Pair: 'a pair',
  TwoPair: 'two pair',
  Trips: 'three of a kind',
  Straight: 'a straight',
  Flush: 'a flush',
  FullHouse: 'a full house',
  Quads: 'quads',
  StraightFlush: 'a straight flush',
};
const PAIR_WORDS: Record<PairSubtype, string> = {
  OverPair: 'an overpair',
  TopPair: 'top pair',
  MiddlePair: 'a middle pair',
  WeakPair: 'an underpair',
  BottomPair: 'a pair',
};
// The best one counts.
const DRAW_WORDS: [DrawFlag, string][] = [
  ['FLUSH_DRAW', 'a flush draw'],
  ['DOUBLE_GUT', 'a double gutshot'],
  ['OESD', 'an open-ended straight draw'],
  ['GUTSHOT', 'a gutshot'],
];
const WORTH_NAMING: MadeTier[] = ['HighCard', 'Pair', 'TwoPair', 'Trips'];

/** What somebody holds, for the middle of a sentence: "top pair and a flush draw". */
export function holdingWords({ madeTier, pairSubtype, drawFlags, displayName }: HandArchetype): string {
  // On a paired board the subtype doesn't tell a pair in the hand from one with the board.
  const isPocketPair = displayName.startsWith('Pocket pair');
  const made = isPocketPair ? 'a pocket pair' : pairSubtype ? PAIR_WORDS[pairSubtype] : MADE_WORDS[madeTier];
  const draw = WORTH_NAMING.includes(madeTier) && DRAW_WORDS.find(([flag]) => drawFlags.includes(flag))?.[1];
  if (!draw) return made;
  return madeTier === 'HighCard' ? draw : `${made} and ${draw}`;
}
