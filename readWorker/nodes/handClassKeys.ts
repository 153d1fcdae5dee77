import { groupBy } from '../../figures/groupBy';
import { type Card, rankLabel, uniqueRanks } from '../../poker/cards';
import { type ComboClass, classifyCombo } from '../../poker/comboClass';
import { handClassPhrase } from '../../poker/handClassWords';
import type { NodeCombo } from './readNode';

/** The broad key of a hand class, under which texts speak of it: "top_pair", "flush", "ace_high". */
export function strategicBucketKey({ tier, cls, desc, flushDraw }: ComboClass): string {
  const [made, ...draws] = desc.split('+') as [string, ...string[]];
  switch (tier) {
    case 'strong':
      return cls;
    case 'pair':
      return made;
    case 'draw':
      if (!flushDraw) return 'straight_draw';
      return draws.includes('nut_flush_draw') ? 'nut_flush_draw' : 'flush_draw';
    default:
      return made.endsWith('_high') ? made : 'high_card';
  }
}

/** The pairs that are called by the board card they pair: "Kx". */
export const BOARD_RANK_PAIR_KINDS: readonly string[] = [
  'top_pair',
  'second_pair',
  'third_pair',
  '4th_pair',
  'bottom_pair',
];

/** Words for the combos of a strategic key. */
export function classWord(key: string, combos: readonly Pick<NodeCombo, 'cards'>[], board: readonly Card[]): string {
  if (key === 'three_of_a_kind') return uniqueRanks(board).length === board.length ? 'sets' : 'trips';
  if (key === 'full_house') return 'full houses';
  if (!BOARD_RANK_PAIR_KINDS.includes(key)) return handClassPhrase(key);
  const matches = combos.flatMap(({ cards }) => classifyCombo(cards, board).pair.pairedRank ?? []);
  const counts = groupBy(matches, rank => rank);
  const [paired] = [...counts].sort(([a, inA], [b, inB]) => inB.length - inA.length || b - a);
  return paired ? `${rankLabel(paired[0])}x` : handClassPhrase(key);
}

/** Where a made hand comes from. */
export function madeOrigin({ cls, tier, pair }: ComboClass): string {
  if (cls === 'high_card') return 'none';
  if (tier === 'strong') return `made_${cls}`;
  if (tier !== 'pair') return 'board_pair_plays';
  return pair.pocketPair ? 'pocket_pair' : 'board_match';
}
