import { type Card, countByRank, rankLabel, rankName, rankOf, ranksAbove, uniqueRanks } from './cards';
import type { HandCategory } from './solvedHand';

/** The place of a rank among those of a board, the highest first. */
export type BoardPosition = 'top' | 'second' | 'third' | '4th' | 'bottom';
/** Where a pocket pair stands to the board. */
type PocketPairPosition = 'overpair' | 'underpair' | 'pocket_pair_between_board_ranks';
export type PairPosition = BoardPosition | PocketPairPosition | 'between';
export type PairKind =
  | PocketPairPosition
  | `${BoardPosition}_pair`
  | 'board_pair'
  | 'pocket_pair_on_paired_board'
  | 'paired_board_plus_hole_pair'
  | 'two_board_ranks_paired'
  | 'board_two_pair';

/** How a player's two cards pair each other and the board. */
export type PairAnalysis = {
  pocketPair: boolean;
  pocketPairRank: number | null;
  /** The board ranks that he holds too, highest first. */
  matchedBoardRanks: number[];
  /** Null unless the hand is one or two pair. */
  kind: PairKind | null;
  /** The rank that the kind is about. */
  pairedRank: number | null;
  pairedRankLabel: string | null;
  boardPosition: PairPosition | null;
  kicker: Kicker | null;
};

export type Kicker = {
  card: Card;
  rank: number;
  rankLabel: string;
  rankName: string;
  /** The better kickers that somebody could hold, highest first. */
  higherAvailableRanks: number[];
  nutRank: number;
  class: 'top_kicker' | 'second_kicker' | 'strong_kicker' | 'weak_kicker';
};

export function analyzePair(holeCards: readonly Card[], board: readonly Card[], made: HandCategory): PairAnalysis {
  const holeRanks = uniqueRanks(holeCards);
  const pocketPairRank = holeRanks.length === 1 ? holeRanks[0]! : null;
  const matchedBoardRanks = holeRanks.filter(rank => uniqueRanks(board).includes(rank));
  const { kind, pairedRank, boardPosition } = pairKindOf(made, pocketPairRank, matchedBoardRanks, board);
  return {
    pocketPair: pocketPairRank !== null,
    pocketPairRank,
    matchedBoardRanks,
    kind,
    pairedRank,
    pairedRankLabel: pairedRank === null ? null : rankLabel(pairedRank),
    boardPosition,
    kicker: pairedRank && !pocketPairRank ? describeKicker(holeCards, board, pairedRank) : null,
  };
}

type PairFacts = Pick<PairAnalysis, 'kind' | 'pairedRank' | 'boardPosition'>;

function pairKindOf(
  made: HandCategory,
  pocketRank: number | null,
  matchedRanks: number[],
  board: readonly Card[],
): PairFacts {
  const boardRanks = uniqueRanks(board);
  const positionOf = (rank: number) => boardPositionOf(rank, boardRanks);
  const boardPairs = Object.entries(countByRank(board)).filter(([, count]) => count >= 2);
  const matchedRank = matchedRanks[0];

  if (made === 'pair') {
    if (pocketRank) {
      const position = pocketPairPosition(pocketRank, boardRanks) ?? 'pocket_pair_between_board_ranks';
      return { kind: position, pairedRank: pocketRank, boardPosition: position };
    }
    if (matchedRank) {
      const position = positionOf(matchedRank);
      return { kind: `${position}_pair`, pairedRank: matchedRank, boardPosition: position };
    }
    const boardPairRank = Number(boardPairs[0]![0]);
    return { kind: 'board_pair', pairedRank: boardPairRank, boardPosition: positionOf(boardPairRank) };
  }

  if (made === 'two_pair') {
    if (pocketRank) {
      const position = pocketPairPosition(pocketRank, boardRanks) ?? 'between';
      return { kind: 'pocket_pair_on_paired_board', pairedRank: pocketRank, boardPosition: position };
    }
    if (matchedRanks.length === 1 && boardPairs.length > 0) {
      return { kind: 'paired_board_plus_hole_pair', pairedRank: matchedRank!, boardPosition: positionOf(matchedRank!) };
    }
    const kind = matchedRanks.length >= 2 ? 'two_board_ranks_paired' : 'board_two_pair';
    return { kind, pairedRank: null, boardPosition: null };
  }

  return { kind: null, pairedRank: null, boardPosition: null };
}

function pocketPairPosition(pocketRank: number, boardRanks: number[]): 'overpair' | 'underpair' | null {
  if (pocketRank > boardRanks[0]!) return 'overpair';
  return pocketRank < boardRanks.at(-1)! ? 'underpair' : null;
}

/** `boardRanks` run from high to low. */
export function boardPositionOf(rank: number, boardRanks: number[]): BoardPosition {
  const place = boardRanks.indexOf(rank);
  if (place === 0) return 'top';
  if (place === boardRanks.length - 1) return 'bottom';
  return (['second', 'third', '4th'] as const)[place - 1]!;
}

function describeKicker(holeCards: readonly Card[], board: readonly Card[], pairedRank: number): Kicker {
  const card = holeCards.find(candidate => rankOf(candidate) !== pairedRank)!;
  const rank = rankOf(card);
  const knownRanks = uniqueRanks([...holeCards, ...board]);
  const higherAvailableRanks = ranksAbove(rank).filter(higher => !knownRanks.includes(higher));
  const nutRank = higherAvailableRanks.length + 1;
  return {
    card,
    rank,
    rankLabel: rankLabel(rank)!,
    rankName: rankName(rank)!,
    higherAvailableRanks,
    nutRank,
    class:
      nutRank === 1 ? 'top_kicker' : nutRank === 2 ? 'second_kicker' : nutRank <= 4 ? 'strong_kicker' : 'weak_kicker',
  };
}
