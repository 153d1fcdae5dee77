import type { BoardTexture, BoardTier } from './patternsContext';

/** Flops that have highest card, suits and pairing in common. */
export type BoardFamily = { high_card_tier: BoardTier; texture: BoardTexture; paired: 0 | 1 };

/** As in "Broadway two-tone unpaired" and "Ace-high rainbow paired". */
export const archetypeLabel = (board: BoardFamily) =>
  `${ARCHETYPE_TIERS[board.high_card_tier]} ${textureWord(board)} ${pairWord(board)}`;

/** As in "Broadway two-tone unpaired" and "Ace rainbow paired". */
export const shortBoardLabel = (board: BoardFamily) =>
  `${SHORT_TIERS[board.high_card_tier]} ${textureWord(board)} ${pairWord(board)}`;

/** As in "QJT twotone" and "A rainbow paired". */
export const boardArchetype = ({ high_card_tier, texture, paired }: BoardFamily) =>
  `${high_card_tier} ${texture}${paired ? ' paired' : ''}`;

const ARCHETYPE_TIERS = { A: 'Ace-high', K: 'King-high', QJT: 'Broadway', low: 'Low-card' };
const SHORT_TIERS = { A: 'Ace', K: 'King', QJT: 'Broadway', low: 'Low' };
const textureWord = ({ texture }: BoardFamily) => (texture === 'twotone' ? 'two-tone' : texture);
const pairWord = ({ paired }: BoardFamily) => (paired ? 'paired' : 'unpaired');
