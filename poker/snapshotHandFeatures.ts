/*
 * Turns a finished hand analysis into the flat set of labels that a decision snapshot holds. Two
 * lookup tables translate the made category and the pair kind, and a list of predicates picks the
 * draw flags. The conversion depends only on its argument and leaves it unchanged. A feature the
 * hand lacks comes out as null, or as an empty list for the flags.
 */
import type { HandAnalysis } from './handAnalysis';
import type { PairKind } from './pairAnalysis';
import type { HandCategory } from './solvedHand';

/** The words in which decision snapshots describe a hand. */
export type SnapshotHandFeatures = {
  madeTier: string;
  pairSubtype: string | null;
  pairKicker: string | null;
  /** 1 for the best flush, made or drawn to, that anybody can have. */
  flushStrength: number | null;
  tripsKind: 'Set' | 'Trips' | null;
  drawFlags: string[];
  displayName: string;
};

/**
 * `satisfies` makes a hand category without a word here a compile error, while `as const` keeps
 * the words as literal types.
 */
export const MADE_TIERS = {
  high_card: 'HighCard',
  pair: 'Pair',
  two_pair: 'TwoPair',
  three_of_a_kind: 'Trips',
  straight: 'Straight',
  flush: 'Flush',
  full_house: 'FullHouse',
  four_of_a_kind: 'Quads',
  straight_flush: 'StraightFlush',
} as const satisfies Record<HandCategory, string>;

/**
 * A pair kind without an entry ends up as null. Third and bottom pair share a word, so a snapshot
 * can't tell them apart.
 */
const PAIR_SUBTYPES: Partial<Record<PairKind, string>> = {
  overpair: 'OverPair',
  top_pair: 'TopPair',
  second_pair: 'SecondPair',
  third_pair: 'ThirdPair',
  bottom_pair: 'ThirdPair',
  underpair: 'UnderPair',
};

/**
 * Flags come out in this order. The draw has one straight type, so at most one of the three
 * straight flags applies, but it can stand beside a flush flag.
 */
const DRAW_FLAGS: { flag: string; when: (draws: HandAnalysis['draws']) => boolean }[] = [
  { flag: 'FLUSH_DRAW', when: draws => draws.primaryFlushDraw?.type === 'flush_draw' },
  { flag: 'BACKDOOR_FD', when: draws => draws.primaryFlushDraw?.type === 'backdoor_flush_draw' },
  { flag: 'OESD', when: draws => draws.straightDraw?.type === 'open_ended' },
  { flag: 'GUTSHOT', when: draws => draws.straightDraw?.type === 'gutshot' },
  { flag: 'DOUBLE_GUT', when: draws => draws.straightDraw?.type === 'double_gutshot' },
  { flag: 'COMBO_DRAW', when: draws => draws.isComboDraw },
];

/** No screen shows this yet. */
export function toSnapshotHandFeatures({ made, pair, flush, draws }: HandAnalysis): SnapshotHandFeatures {
  // The rank of a made flush takes precedence over that of a draw.
  return {
    madeTier: MADE_TIERS[made.category],
    pairSubtype: (pair.kind && PAIR_SUBTYPES[pair.kind]) ?? null,
    pairKicker: pair.kicker?.class ?? null,
    flushStrength: flush?.nutRankAmongPrivateFlushes ?? draws.primaryFlushDraw?.nutRank ?? null,
    tripsKind: made.subtype === 'set' ? 'Set' : made.subtype === 'trips' ? 'Trips' : null,
    drawFlags: DRAW_FLAGS.filter(({ when }) => when(draws)).map(({ flag }) => flag),
    displayName: made.description,
  };
}
