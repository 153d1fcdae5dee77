/*
 * Sorts a hand on a board into one function. handFunctionOf gathers the facts from the archetype,
 * the combo class and the bare ranks, then takes the first rule that holds. Whatever no rule
 * claims has no showdown value.
 */
import { type Card, RANKS } from '../poker/cards';
import { classifyCombo } from '../poker/comboClass';
import { cardsOf, type HandArchetype, handArchetypeOf } from '../study/archetype';

/** What a hand is for on a board: to bet for value, to call, to improve or to bluff. */
export type HandFunction =
  | 'premium_value'
  | 'thin_value'
  | 'overpair'
  | 'strong_one_pair'
  | 'weak_top_pair'
  | 'stable_bluff_catcher'
  | 'marginal_bluff_catcher'
  | 'weak_bluff_catcher'
  | 'pair_with_draw'
  | 'high_equity_draw'
  | 'leveraged_draw'
  | 'fragile_draw'
  | 'overcards'
  | 'low_showdown_value'
  | 'no_showdown_value';

/** As a player calls several of them. */
export const HAND_FUNCTION_LABELS: Record<HandFunction, string> = {
  premium_value: 'big made hands',
  thin_value: 'thin value hands',
  overpair: 'overpairs',
  strong_one_pair: 'strong top pairs',
  weak_top_pair: 'weak top pairs',
  stable_bluff_catcher: 'solid bluff catchers',
  marginal_bluff_catcher: 'marginal bluff catchers',
  weak_bluff_catcher: 'weak bluff catchers',
  pair_with_draw: 'pairs with a draw',
  high_equity_draw: 'combo draws',
  leveraged_draw: 'flush and straight draws',
  fragile_draw: 'gutshots',
  overcards: 'overcards',
  low_showdown_value: 'ace and king highs',
  no_showdown_value: 'hands with nothing',
};

/** What the rules below look at. Ranks are places in the row of ranks. */
type Facts = Omit<HandArchetype, 'displayName'> & {
  /**
   * The higher one must come first: the kicker and overcard rules read them by place.
   */
  ranks: [high: number, low: number];
  boardTop: number;
  pct: number;
  /**
   * No card is left to come, so overcards no longer count: AQ on a ten-high river falls through to
   * the ace-high rule.
   */
  isRiver: boolean;
};

/**
 * Gutshots are left out, so a pair with nothing more than a gutshot is judged by its pair.
 */
const hasDraw = ({ drawFlags }: Facts) => drawFlags.some(flag => ['FLUSH_DRAW', 'OESD', 'DOUBLE_GUT'].includes(flag));
/**
 * Reads the first character alone, "K" of "Kd". The comparisons need RANKS to run from low to
 * high.
 */
const rank = (card: string) => RANKS.indexOf(card[0]!);
/** The card beside the pair's. */
const kicker = ({ ranks, boardTop }: Facts) => (ranks[0] === boardTop ? ranks[1] : ranks[0]);

// The first rule that holds decides, so the order matters.
const RULES: [HandFunction, (facts: Facts) => boolean][] = [
  ['premium_value', ({ madeTier, pct }) => isBetterThanPair(madeTier) && pct >= 0.9],
  ['thin_value', ({ madeTier }) => isBetterThanPair(madeTier)],
  ['overpair', ({ pairSubtype }) => pairSubtype === 'OverPair'],
  ['pair_with_draw', facts => facts.madeTier === 'Pair' && hasDraw(facts)],
  ['strong_one_pair', facts => facts.pairSubtype === 'TopPair' && kicker(facts) >= rank('J')],
  ['weak_top_pair', ({ pairSubtype }) => pairSubtype === 'TopPair'],
  ['stable_bluff_catcher', ({ pairSubtype }) => pairSubtype === 'MiddlePair'],
  ['marginal_bluff_catcher', ({ pairSubtype }) => pairSubtype === 'WeakPair'],
  ['weak_bluff_catcher', ({ madeTier }) => madeTier === 'Pair'],
  ['high_equity_draw', ({ drawFlags }) => drawFlags.includes('COMBO_DRAW')],
  ['leveraged_draw', hasDraw],
  ['fragile_draw', ({ drawFlags }) => drawFlags.includes('GUTSHOT')],
  ['overcards', ({ ranks, boardTop, isRiver }) => !isRiver && ranks[1] > boardTop],
  ['low_showdown_value', ({ ranks }) => ranks[0] >= rank('K')],
];

/**
 * Stands below the rules that use it, which works because they call it only once handFunctionOf
 * runs.
 */
const isBetterThanPair = (tier: HandArchetype['madeTier']) => tier !== 'Pair' && tier !== 'HighCard';

/** The combo is "AhKd", in any order. */
export function handFunctionOf(combo: string, board: readonly Card[]): HandFunction {
  // Compared as numbers, since a plain sort would put 10 before 9 as text.
  const ranks = cardsOf(combo)
    .map(rank)
    .sort((a, b) => b - a) as [number, number];
  const { pct } = classifyCombo(cardsOf(combo), board);
  const facts = {
    ...handArchetypeOf(combo, board),
    ranks,
    boardTop: Math.max(...board.map(rank)),
    pct,
    isRiver: board.length === 5,
  };
  // AcQd on Tc 7d 2h fails the pair and draw rules, then the queen beats the ten: 'overcards'.
  // Ad8s on Kc Td 2h fails there and ends at the ace-high rule.
  return RULES.find(([, holds]) => holds(facts))?.[0] ?? 'no_showdown_value';
}
