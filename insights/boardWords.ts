import type { BoardTexture, BoardTier } from './patternsContext';

/** Flops that have highest card, suits and pairing in common. */
export type BoardFamily = { high_card_tier: BoardTier; texture: BoardTexture; paired: 0 | 1 };

/** As in "Broadway two-tone unpaired" and "Ace-high rainbow paired". */
export const archetypeLabel = (board: BoardFamily) =>
  `${ARCHETYPE_TIERS[board.high_card_tier]} ${textureLabel(board.texture)} ${pairWord(board)}`;

/** As in "Broadway two-tone unpaired" and "Ace rainbow paired". */
export const shortBoardLabel = (board: BoardFamily) =>
  `${SHORT_TIERS[board.high_card_tier]} ${textureLabel(board.texture)} ${pairWord(board)}`;

/** As in "QJT twotone" and "A rainbow paired". */
export const boardArchetype = ({ high_card_tier, texture, paired }: BoardFamily) =>
  `${high_card_tier} ${texture}${paired ? ' paired' : ''}`;

const ARCHETYPE_TIERS = { A: 'Ace-high', K: 'King-high', QJT: 'Broadway', low: 'Low-card' };
const SHORT_TIERS = { A: 'Ace', K: 'King', QJT: 'Broadway', low: 'Low' };
const pairWord = ({ paired }: BoardFamily) => (paired ? 'paired' : 'unpaired');

const BOARD_TIER_LABELS = new Map<string, string>([
  ['A', 'ace-high'],
  ['K', 'king-high'],
  ['QJT', 'broadway'],
  ['low', 'low-card'],
]);

/** As in "ace-high". */
export const boardTierLabel = (tier: string) => BOARD_TIER_LABELS.get(tier) ?? tier.toLowerCase();

export const textureLabel = (texture: string) => (texture === 'twotone' ? 'two-tone' : texture);

/** As in "ace-high", or "ace-high two-tone paired" in detail. */
export function boardSliceLabel(
  { boardTier, texture, paired }: { boardTier: BoardTier; texture: BoardTexture; paired: 0 | 1 },
  isDetailed = false,
): string {
  const tier = boardTierLabel(boardTier);
  return isDetailed ? `${tier} ${textureLabel(texture)}${paired ? ' paired' : ''}` : tier;
}
