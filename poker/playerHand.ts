import { type Card, countByRank, rankName, uniqueRanks } from './cards';
import type { HandAnalysis, MadeClass } from './handAnalysis';
import type { BoardPosition, PairPosition } from './pairAnalysis';
import type { HandCategory } from './solvedHand';

/** What a player holds, in words. */
export type PlayerHandDescription = {
  key: MadeClass | 'plays_board';
  name: string;
  plural: string;
  /** The rank that the words are about. */
  rank: number | null;
  /** The player's own cards make the hand. False where the board does the work. */
  private: boolean;
  /** The pairs and the like that everybody has, because they are on the board. */
  boardShares: string | null;
  /** A pocket pair that the board's own two pairs have made worthless. */
  counterfeited: string | null;
};

type Words = Pick<PlayerHandDescription, 'key' | 'name' | 'plural'>;

const PAIR_POSITION_WORDS: Partial<Record<BoardPosition, string>> = {
  top: 'top pair',
  second: 'second pair',
  third: 'third pair',
  bottom: 'bottom pair',
};
const POCKET_PAIR_WORDS: Partial<Record<PairPosition, Words>> = {
  overpair: { key: 'overpair', name: 'an overpair', plural: 'overpairs' },
  underpair: { key: 'underpair', name: 'an underpair', plural: 'underpairs' },
  pocket_pair_between_board_ranks: {
    key: 'pocket_pair_between_board_ranks',
    name: 'a middle pocket pair',
    plural: 'middle pocket pairs',
  },
};
const STRONG_MADE_WORDS: Partial<Record<HandCategory, Words>> = {
  straight_flush: { key: 'straight_flush', name: 'a straight flush', plural: 'straight flushes' },
  four_of_a_kind: { key: 'quads', name: 'quads', plural: 'quads' },
  full_house: { key: 'full_house', name: 'a full house', plural: 'full houses' },
  flush: { key: 'flush', name: 'a flush', plural: 'flushes' },
  straight: { key: 'straight', name: 'a straight', plural: 'straights' },
};
const SET: Words = { key: 'set', name: 'a set', plural: 'sets' };
const TRIPS: Words = { key: 'trips', name: 'trips', plural: 'trips' };
const PLAYS_BOARD: Words = { key: 'plays_board', name: 'playing the board', plural: 'hands playing the board' };
const BOARD_MADE_SUBTYPES: MadeClass[] = ['board_pair', 'board_two_pair', 'board_trips'];

type DescribedHand = Pick<HandAnalysis, 'board' | 'made' | 'pair' | 'highCard' | 'contribution'>;
type OwnPart = Omit<PlayerHandDescription, 'boardShares'>;

export function describePlayerHand(hand: DescribedHand): PlayerHandDescription {
  return { ...describeOwnPart(hand), boardShares: describeBoardPairing(hand.board.cards) };
}

/** The first rule that holds decides, so the order matters. */
function describeOwnPart({ board, made, pair, highCard, contribution }: DescribedHand): OwnPart {
  const { category, subtype } = made;
  const own = (words: Words, rank: number | null): OwnPart => ({ ...words, rank, private: true, counterfeited: null });

  const [usedRank] = uniqueRanks(contribution.usedHoleCards);
  if (BOARD_MADE_SUBTYPES.includes(subtype) || board.pairedness === 'quads' || !usedRank) {
    return {
      ...(usedRank ? highCardWords(usedRank) : PLAYS_BOARD),
      rank: usedRank ?? null,
      private: false,
      counterfeited:
        subtype === 'board_two_pair' && pair.pocketPairRank ? `pocket ${pluralRankName(pair.pocketPairRank)}` : null,
    };
  }

  if (category === 'high_card') {
    return { ...own(highCardWords(highCard.holeHighRank), highCard.holeHighRank), private: false };
  }
  if (STRONG_MADE_WORDS[category]) return own(STRONG_MADE_WORDS[category], null);
  if (category === 'three_of_a_kind') return own(subtype === 'set' ? SET : TRIPS, pair.matchedBoardRanks[0] ?? null);
  if (pair.pocketPair) return own(POCKET_PAIR_WORDS[pair.boardPosition!]!, pair.pocketPairRank);
  if (subtype === 'two_board_ranks_paired') return own({ key: subtype, name: 'two pair', plural: 'two pair' }, null);
  return own(pairWords(pair.boardPosition as BoardPosition), pair.pairedRank);
}

export const pluralRankName = (rank: number) => (rank === 6 ? 'sixes' : `${rankName(rank)}s`);

function highCardWords(rank: number): Words {
  const name = `${rankName(rank)} high`;
  return { key: `${rankName(rank)!}_high`, name, plural: name };
}

/** A pair lower than the third rank of the board, but not the lowest, has no words of its own. */
function pairWords(position: BoardPosition): Words {
  const key = `${position}_pair` as const;
  const name = PAIR_POSITION_WORDS[position];
  return name ? { key, name, plural: name } : { key, name: 'a pair', plural: 'pairs' };
}

/** "two pair, kings and nines"; null for a board without a pair. */
function describeBoardPairing(board: Card[]): string | null {
  const groups = Object.entries(countByRank(board))
    .map(([rank, count]) => ({ count, plural: pluralRankName(Number(rank)) }))
    .filter(({ count }) => count >= 2)
    .reverse()
    .sort((a, b) => b.count - a.count);
  const [first, second] = groups;
  if (!first) return null;
  if (first.count === 4) return `four ${first.plural}`;
  if (first.count === 3) {
    return second ? `a full house, ${first.plural} full of ${second.plural}` : `trip ${first.plural}`;
  }
  return second ? `two pair, ${first.plural} and ${second.plural}` : `a pair of ${first.plural}`;
}
