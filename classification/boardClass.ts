import type { HandFlags, HandRecord } from '../handHistory/handRecord';
import type { Card } from '../handHistory/parsedHand';
import { rankValue } from './rankValue';

export type FlopClassification = {
  high_card_tier: 'A' | 'K' | 'QJT' | 'low';
  texture: 'rainbow' | 'twotone' | 'monotone';
  paired: 0 | 1;
  connectivity: 'disconnected' | 'semi' | 'connected';
};

/** What the hand record says about its flop. Where it is given, it decides. */
type FlopHints = Partial<Pick<HandFlags, 'isMonoTone' | 'isTwoTones' | 'isRainbow' | 'isPaired' | 'highestCard'>>;

export function classifyFlop(board: Card[], hints: FlopHints = {}): FlopClassification {
  if (board.length < 3) {
    return { high_card_tier: 'low', texture: 'rainbow', paired: 0, connectivity: 'disconnected' };
  }
  const flop = board.slice(0, 3);
  const ranks = flop.map(card => rankValue(card.charAt(0).toUpperCase())).sort((a, b) => a - b);
  const suits = new Set(flop.map(card => card.charAt(1).toLowerCase()));
  return {
    high_card_tier: tierOf(hints.highestCard ? rankValue(hints.highestCard.toUpperCase()) : ranks[2]!),
    texture: textureOf(hints) ?? TEXTURES[3 - suits.size]!,
    paired: (hints.isPaired ?? new Set(ranks).size < 3) ? 1 : 0,
    connectivity: connectivityOf(ranks as [number, number, number]),
  };
}

const TIERS = ['A', 'K', 'QJT', 'low'] as const;
const TEXTURES = ['rainbow', 'twotone', 'monotone'] as const;
const CONNECTIVITIES = ['disconnected', 'semi', 'connected'] as const;

/** The class's id in `dim_board_class`, from 1 to 72. */
export function boardClassHash({ high_card_tier, texture, paired, connectivity }: FlopClassification): number {
  const tierAndTexture = TIERS.indexOf(high_card_tier) * 18 + TEXTURES.indexOf(texture) * 6;
  return tierAndTexture + paired * 3 + CONNECTIVITIES.indexOf(connectivity) + 1;
}

/**
 * Which group a class belongs to, by its id. A family leaves out how the flop connects, a tier knows its highest card alone. The
 * ids run in the order of highest card, suits, pair and connection.
 */
export const BOARD_GROUPS = {
  boardFamily: (classId: number) => Math.ceil(classId / 3),
  boardTier: (classId: number) => Math.ceil(classId / 18),
};

/** The class of a hand's flop, null when none was dealt. */
export function flopClassId({ board, info }: HandRecord): number | null {
  const { card1, card2, card3 } = board;
  return card1 && card2 && card3 ? boardClassHash(classifyFlop([card1, card2, card3], info)) : null;
}

function tierOf(highestRank: number): FlopClassification['high_card_tier'] {
  if (highestRank === 14) return 'A';
  if (highestRank === 13) return 'K';
  return highestRank >= 10 ? 'QJT' : 'low';
}

function textureOf(hints: FlopHints): FlopClassification['texture'] | null {
  if (hints.isMonoTone) return 'monotone';
  if (hints.isTwoTones) return 'twotone';
  return hints.isRainbow ? 'rainbow' : null;
}

/** Whether three ranks, the lowest first, make straights together. Ranks at most two apart are close. */
function connectivityOf([low, middle, high]: [number, number, number]): FlopClassification['connectivity'] {
  const isLowerPairClose = middle - low <= 2;
  const isUpperPairClose = high - middle <= 2;
  // An ace connects with both others only below them, as in A-2-3: above them, as in A-K-Q, it is the end of the line.
  const isHighCardClose = high === 14 ? low <= 3 : isUpperPairClose;
  if (isLowerPairClose && isHighCardClose) return 'connected';
  return isLowerPairClose || isUpperPairClose ? 'semi' : 'disconnected';
}
