/*
 * Sorts a two-card combo on a board into a made tier, a subtype if it is a pair, and a list of
 * draws. classifyCombo reads the cards, and the rest maps its result to labels. The two predicates
 * work on a finished archetype, and none passes both: one refuses HighCard, the other demands it.
 */
import type { Card } from '../poker/cards';
import { type ComboClass, classifyCombo } from '../poker/comboClass';
import { handClassLabel } from '../poker/handClassWords';
import type { PairKind } from '../poker/pairAnalysis';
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
export type PairSubtype = 'OverPair' | 'TopPair' | 'MiddlePair' | 'WeakPair' | 'BottomPair';
export type DrawFlag = 'FLUSH_DRAW' | 'BACKDOOR_FD' | 'DOUBLE_GUT' | 'GUTSHOT' | 'OESD' | 'COMBO_DRAW';

/**
 * A pair kind without an entry here comes out as BottomPair in handArchetypeOf.
 */
const PAIR_SUBTYPES: Partial<Record<PairKind, PairSubtype>> = {
  overpair: 'OverPair',
  top_pair: 'TopPair',
  second_pair: 'MiddlePair',
  pocket_pair_between_board_ranks: 'MiddlePair',
  underpair: 'WeakPair',
};

export const cardsOf = (combo: string): [Card, Card] => [combo.slice(0, 2), combo.slice(2)];

export function handArchetypeOf(combo: string, board: readonly Card[]): HandArchetype {
  const { cls, tier, pair, facts, desc } = classifyCombo(cardsOf(combo), board);
  // A pair on the board makes no air of the hands without one: ace-king on 8-8-4 beats most of them.
  const shared = {
    drawFlags: drawFlagsOf(facts.draws),
    displayName: handClassLabel(desc).replace(/^Air\b/, 'Unpaired hands'),
  };
  if (tier === 'pair') return { madeTier: 'Pair', pairSubtype: PAIR_SUBTYPES[pair.kind!] ?? 'BottomPair', ...shared };
  // Whatever is neither pair nor strong ends as HighCard, so a drawing hand is known by its
  // drawFlags alone.
  return { madeTier: tier === 'strong' ? MADE_TIERS[cls] : 'HighCard', ...shared };
}

export const isValueArchetype = ({ madeTier, pairSubtype }: HandArchetype) =>
  madeTier === 'Pair' ? pairSubtype === 'TopPair' || pairSubtype === 'OverPair' : madeTier !== 'HighCard';

/** Nobody calls it a draw that still needs two cards. */
export const isDrawArchetype = ({ madeTier, drawFlags }: HandArchetype) =>
  madeTier === 'HighCard' && drawFlags.some(flag => flag !== 'BACKDOOR_FD');

function drawFlagsOf({ flushDraws, straightDraw, isComboDraw }: ComboClass['facts']['draws']): DrawFlag[] {
  // Double is asked for before gutshot, so a type with both words becomes DOUBLE_GUT. Without a
  // straight draw this yields OESD, which the list below leaves out.
  const straightFlag = straightDraw?.type.includes('double')
    ? 'DOUBLE_GUT'
    : straightDraw?.type.includes('gutshot')
      ? 'GUTSHOT'
      : 'OESD';
  // COMBO_DRAW comes on top of the flags for its parts, not in their place.
  return [
    ...flushDraws.map(({ type }) => (type === 'flush_draw' ? 'FLUSH_DRAW' : 'BACKDOOR_FD') as DrawFlag),
    ...(straightDraw ? [straightFlag as DrawFlag] : []),
    ...(isComboDraw ? ['COMBO_DRAW' as DrawFlag] : []),
  ];
}
