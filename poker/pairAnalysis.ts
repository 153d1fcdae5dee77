import { type Card, countByRank, rankLabel, rankName, rankOf, ranksAbove, uniqueRanks } from './cards';
import type { HandCategory } from './solvedHand';

/** The place of a rank among those of a board, the highest first. */
export type BoardPosition = 'top' | 'second' | 'third' | '4th' | 'bottom';
/** Where a pocket pair stands to the board. */
type PocketPairPosition = 'overpair' | 'underpair' | 'pocket_pair_between_board_ranks';
export type PairPosition = BoardPosition | PocketPairPosition;
export type PairKind =
  PocketPairPosition | `${BoardPosition}_pair` | 'board_pair' | 'two_board_ranks_paired' | 'board_two_pair';

/** How a player's two cards pair each other and the board. */
export type PairAnalysis = {
  pocketPair: boolean;
  pocketPairRank: number | null;
  /** The board ranks that he holds too, highest first. */
  matchedBoardRanks: number[];
  /** What the player's own cards pair: a pair that lies on the board is everybody's. Null unless the hand is one or two pair. */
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
  const { kind, pairedRank, boardPosition } = pairKindOf(holeCards, board, made);
  return {
    pocketPair: pocketPairRank !== null,
    pocketPairRank,
    matchedBoardRanks: holeRanks.filter(rank => uniqueRanks(board).includes(rank)),
    kind,
    pairedRank,
    pairedRankLabel: pairedRank === null ? null : rankLabel(pairedRank),
    boardPosition,
    kicker: pairedRank && !pocketPairRank ? describeKicker(holeCards, board, pairedRank) : null,
  };
}

type PairFacts = Pick<PairAnalysis, 'kind' | 'pairedRank' | 'boardPosition'>;

function pairKindOf(holeCards: readonly Card[], board: readonly Card[], made: HandCategory): PairFacts {
  if (made !== 'pair' && made !== 'two_pair') return { kind: null, pairedRank: null, boardPosition: null };
  const known = [...holeCards, ...board];
  const counts = countByRank(known);
  // Of three pairs the lowest doesn't play.
  const played = uniqueRanks(known)
    .filter(rank => counts[rank]! >= 2)
    .slice(0, 2);
  const [own, other] = played.filter(rank => uniqueRanks(holeCards).includes(rank));
  if (other) return { kind: 'two_board_ranks_paired', pairedRank: null, boardPosition: null };
  if (own && uniqueRanks(holeCards).length === 1) {
    const position = pocketPairPosition(own, board);
    return { kind: position, pairedRank: own, boardPosition: position };
  }
  if (own) {
    const position = boardPositionOf(own, board);
    return { kind: `${position}_pair`, pairedRank: own, boardPosition: position };
  }
  if (made === 'two_pair') return { kind: 'board_two_pair', pairedRank: null, boardPosition: null };
  return { kind: 'board_pair', pairedRank: played[0]!, boardPosition: boardPositionOf(played[0]!, board) };
}

/** The ranks that can still be paired, highest first. A rank that lies there twice gives nobody a pair. */
function unpairedRanks(board: readonly Card[]): number[] {
  const counts = countByRank(board);
  return uniqueRanks(board).filter(rank => counts[rank] === 1);
}

function pocketPairPosition(pocketRank: number, board: readonly Card[]): PocketPairPosition {
  if (pocketRank > uniqueRanks(board)[0]!) return 'overpair';
  return unpairedRanks(board).every(rank => pocketRank < rank) ? 'underpair' : 'pocket_pair_between_board_ranks';
}

/** Below a higher pair on the board, the best that one can pair is second. */
function boardPositionOf(rank: number, board: readonly Card[]): BoardPosition {
  const highest = uniqueRanks(board)[0]!;
  const unpaired = unpairedRanks(board);
  if (rank === highest) return 'top';
  if (unpaired.length > 1 && rank === unpaired.at(-1)) return 'bottom';
  const above = unpaired.filter(other => other > rank && other !== highest).length;
  return (['second', 'third', '4th'] as const)[above]!;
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
