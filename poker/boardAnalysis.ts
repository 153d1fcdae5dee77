/*
 * Describes a board without any hole cards. The cards are normalised once, then counted by rank
 * and by suit, and both textures are read from the two largest of those counts. Straights come
 * from the distinct ranks: each window is split into ranks present and missing, and the number
 * missing tells a made straight from one that needs a single card. A board of five cards is also
 * solved as a hand of its own.
 */
import {
  type Card,
  type CardsInput,
  countByRank,
  countBySuit,
  normalizeBoard,
  rankLabel,
  type Suit,
  uniqueRanks,
} from './cards';
import { type SolvedFacts, solve, solvedFacts } from './solvedHand';
import { STRAIGHT_WINDOWS } from './straightWindows';

export type BoardAnalysis = {
  cards: Card[];
  street: 'flop' | 'turn' | 'river';
  rankCounts: Record<number, number>;
  suitCounts: Record<Suit, number>;
  uniqueRanks: number[];
  pairedness: 'quads' | 'full_house' | 'trips' | 'double_paired' | 'paired' | 'unpaired';
  suitTexture: 'board_flush' | 'four_flush' | 'monotone' | 'three_flush' | 'double_two_tone' | 'two_tone' | 'rainbow';
  /** The straights of which at least three ranks are on the board. */
  straightWindows: BoardStraightWindow[];
  /**
   * Does not empty the list below: 9-8-7-6-5 is a straight, and a ten or a four still completes a
   * neighbouring window.
   */
  madeStraightOnBoard: boolean;
  /** The ranks with which one hole card makes a straight, highest first. */
  oneCardStraightCompletionRanks: number[];
  /** What the board is worth alone. Only a river board has five cards. */
  boardMadeHand: SolvedFacts | null;
};

export type BoardStraightWindow = {
  name: string;
  highRank: number;
  highRankLabel: string;
  presentRanks: number[];
  missingRanks: number[];
};

/** Describes a board by itself: how it is paired and suited, and which straights it allows. */
export function analyzeBoard(board: CardsInput): BoardAnalysis {
  // Throws for a wrong or doubled card and for fewer than three or more than five, so the street
  // can be told from the length alone.
  const cards = normalizeBoard(board);
  const [rankCounts, suitCounts, ranks] = [countByRank(cards), countBySuit(cards), uniqueRanks(cards)];
  const straightWindows = straightWindowsOf(ranks);
  // Two windows can lack the same rank: on T-9-8-6-5 both the ten-high and the nine-high one need
  // a 7. That is why the ranks go through a Set below.
  const oneCardAway = straightWindows.filter(({ missingRanks }) => missingRanks.length === 1);
  return {
    cards,
    street: cards.length === 3 ? 'flop' : cards.length === 4 ? 'turn' : 'river',
    rankCounts,
    suitCounts,
    uniqueRanks: ranks,
    pairedness: pairednessOf(descending(rankCounts)),
    suitTexture: suitTextureOf(descending(suitCounts), cards.length),
    straightWindows,
    madeStraightOnBoard: straightWindows.some(({ missingRanks }) => missingRanks.length === 0),
    oneCardStraightCompletionRanks: [...new Set(oneCardAway.flatMap(({ missingRanks }) => missingRanks))].sort(
      (a, b) => b - a,
    ),
    boardMadeHand: cards.length === 5 ? solvedFacts(solve(cards)) : null,
  };
}

/**
 * Takes the counts largest first. KKK77 gives 3 and 2, a full house; KKK alone gives only 3, and
 * the default 0 stands in for the second.
 */
function pairednessOf([most = 0, next = 0]: number[]): BoardAnalysis['pairedness'] {
  if (most === 4) return 'quads';
  if (most === 3) return next === 2 ? 'full_house' : 'trips';
  if (most === 2) return next === 2 ? 'double_paired' : 'paired';
  return 'unpaired';
}

function suitTextureOf([most = 0, next = 0]: number[], cardCount: number): BoardAnalysis['suitTexture'] {
  if (most === 5) return 'board_flush';
  if (most === 4) return 'four_flush';
  if (most === 3) return cardCount === 3 ? 'monotone' : 'three_flush';
  // Five cards in four suits must repeat one, so a river board is never a rainbow.
  if (most === 2) return next === 2 ? 'double_two_tone' : 'two_tone';
  return 'rainbow';
}

function straightWindowsOf(boardRanks: number[]): BoardStraightWindow[] {
  // Two hole cards fill at most two gaps, hence the minimum of three ranks. Neighbouring windows
  // overlap: 9-8-7 counts for nine-, ten- and jack-high.
  return STRAIGHT_WINDOWS.map(({ name, high, ranks }) => ({
    name,
    highRank: high,
    highRankLabel: rankLabel(high)!,
    presentRanks: ranks.filter(rank => boardRanks.includes(rank)),
    missingRanks: ranks.filter(rank => !boardRanks.includes(rank)),
  })).filter(({ presentRanks }) => presentRanks.length >= 3);
}

const descending = (counts: Record<string, number>) => Object.values(counts).sort((a, b) => b - a);
