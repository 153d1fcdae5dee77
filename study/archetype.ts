import type { Card } from '../poker/cards';
import { type ComboClass, classifyCombo } from '../poker/comboClass';
import { handClassLabel } from '../poker/handClassWords';
import { MADE_TIERS } from '../poker/snapshotHandFeatures';
import type { HandCategory } from '../poker/solvedHand';

/** What kind of hand a combo is on a board, in the words of the solver's records. */
export type HandArchetype = {
  madeTier: MadeTier;
  pairSubtype?: PairSubtype;
  drawFlags: DrawFlag[];
  displayName: string;
};
export type MadeTier = (typeof MADE_TIERS)[HandCategory];
export type PairSubtype = (typeof PAIR_SUBTYPES)[number][1] | 'BottomPair';
export type DrawFlag = 'FLUSH_DRAW' | 'BACKDOOR_FD' | 'DOUBLE_GUT' | 'GUTSHOT' | 'OESD' | 'COMBO_DRAW';

// The first that fits the pair's kind counts.
const PAIR_SUBTYPES = [
  [/overpair/, 'OverPair'],
  [/top/, 'TopPair'],
  [/second|between/, 'MiddlePair'],
  [/underpair/, 'WeakPair'],
] as const;

export const cardsOf = (combo: string): [Card, Card] => [combo.slice(0, 2), combo.slice(2)];

export function handArchetypeOf(combo: string, board: readonly Card[]): HandArchetype {
  const comboClass = classifyCombo(cardsOf(combo), board);
  const { facts, desc } = comboClass;
  const madeTier = madeTierOf(comboClass);
  const kind = facts.pair.kind ?? facts.made.subtype;
  return {
    madeTier,
    ...(madeTier === 'Pair' && {
      pairSubtype: PAIR_SUBTYPES.find(([pattern]) => pattern.test(kind))?.[1] ?? 'BottomPair',
    }),
    drawFlags: drawFlagsOf(facts.draws),
    displayName: handClassLabel(desc),
  };
}

export const isValueArchetype = ({ madeTier, pairSubtype }: HandArchetype) =>
  madeTier === 'Pair' ? pairSubtype === 'TopPair' || pairSubtype === 'OverPair' : madeTier !== 'HighCard';

export const isDrawArchetype = ({ madeTier, drawFlags }: HandArchetype) =>
  madeTier === 'HighCard' && drawFlags.length > 0;

/** A pair that lies on the board is nobody's. */
function madeTierOf({ cls, tier }: ComboClass): MadeTier {
  if (cls === 'pair' && tier !== 'pair') return 'HighCard';
  if (cls === 'two_pair' && tier !== 'strong') return tier === 'pair' ? 'Pair' : 'HighCard';
  return MADE_TIERS[cls];
}

function drawFlagsOf({ flushDraws, straightDraw, isComboDraw }: ComboClass['facts']['draws']): DrawFlag[] {
  const straightFlag = straightDraw?.type.includes('double')
    ? 'DOUBLE_GUT'
    : straightDraw?.type.includes('gutshot')
      ? 'GUTSHOT'
      : 'OESD';
  return [
    ...flushDraws.map(({ type }) => (type === 'flush_draw' ? 'FLUSH_DRAW' : 'BACKDOOR_FD') as DrawFlag),
    ...(straightDraw ? [straightFlag as DrawFlag] : []),
    ...(isComboDraw ? ['COMBO_DRAW' as DrawFlag] : []),
  ];
}
