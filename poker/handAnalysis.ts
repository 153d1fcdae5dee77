/*
 * Turns two hole cards and a board into one record: the made hand and its class, draws, high
 * cards, flush and strength against other hands. analyzeHand first brings the cards into one form
 * and solves them, because the category found there steers the pair, high card, flush and draw
 * steps. Their results then go together into the description in words and the labels, so those
 * come last. All that is kept between calls is a map of board analyses. madeClassOf and
 * highCardClass also serve callers that want a class without the full record.
 */
import { analyzeBoard, type BoardAnalysis } from './boardAnalysis';
import {
  assertDisjoint,
  type Card,
  type CardsInput,
  cardCode,
  countByRank,
  normalizeBoard,
  normalizeHoleCards,
  type RankName,
  rankLabel,
  rankName,
  rankOf,
  SUITS,
  type Suit,
  suitOf,
  uniqueRanks,
} from './cards';
import { analyzeDraws, type DrawAnalysis } from './drawAnalysis';
import { higherUnseenRanks } from './flushDraws';
import { analyzePair, type PairAnalysis, type PairKind } from './pairAnalysis';
import { describePlayerHand, type PlayerHandDescription } from './playerHand';
import { flushSuitOf } from './ranking';
import { analyzeRelativeStrength, type RelativeStrength } from './relativeStrength';
import { remember } from './remember';
import { type HandCategory, type SolvedFacts, solve, solvedFacts } from './solvedHand';

/** Everything about two hole cards on a flop, turn or river. */
export type HandAnalysis = {
  version: 1;
  holeCards: Card[];
  board: BoardAnalysis;
  made: MadeHand;
  pair: PairAnalysis;
  highCard: HighCardAnalysis;
  /**
   * Null unless the hand is already a flush or a straight flush; one still to come is found under
   * draws.
   */
  flush: FlushAnalysis | null;
  draws: DrawAnalysis;
  relative: RelativeStrength | null;
  contribution: Contribution;
  player: PlayerHandDescription;
  labels: string[];
};

/** `isNuts` is null without relative strength. */
export type MadeHand = SolvedFacts & { subtype: MadeClass; isNuts: boolean | null };

/** What a hand is, finer than its category. */
export type MadeClass =
  | HighCardClass
  | PairKind
  | 'board_trips'
  | 'trips'
  | 'set'
  | 'quads'
  | Exclude<HandCategory, 'high_card' | 'pair' | 'two_pair' | 'three_of_a_kind' | 'four_of_a_kind'>;
type HighCardClass = `${RankName}_high`;

/** The class, rank and kickers are there only for a hand that is no better than its highest card. */
export type HighCardAnalysis = {
  class: HighCardClass | null;
  rank: number | null;
  rankLabel: string | null;
  holeHighRank: number;
  holeHighRankLabel: string;
  /**
   * Named after the player's own highest card, while the class above may come from the board: with
   * 9-7 on a king-high flop that misses, rank is 13 and holeHighRank is 9.
   */
  holeHighClass: HighCardClass | null;
  overcardCount: number;
  /**
   * Highest first. A pocket pair is in it twice: queens on J-8-3 give 12 and 12, and a count of 2.
   */
  overcardRanks: number[];
  overcardRankLabels: string[];
  kickerRanks: number[];
};

/** With no card of the suit in hand, everybody has the board's flush. */
export type FlushAnalysis =
  | { suit: Suit; privateCards: []; boardOnly: true; nutRankAmongPrivateFlushes: null }
  | {
      suit: Suit;
      privateCards: Card[];
      boardOnly: false;
      privateHighRank: number;
      privateHighRankLabel: string;
      nutRankAmongPrivateFlushes: number;
      higherUnseenRanks: number[];
    };

export type Contribution = {
  usedHoleCards: Card[];
  usedHoleCardCount: number;
  /** A river board that is as good alone. */
  boardPlays: boolean;
};

// Hands are asked about by the thousand on the same board. They share its analysis.
const BOARD_LIMIT = 64;
/**
 * The key is the cards of the board joined together. Treat what is stored as read-only, since many
 * hand analyses hold the same object.
 */
const boards = new Map<string, BoardAnalysis>();

/** Relative strength ranks every two cards of a board once; `includeRelative: false` saves that. */
export function analyzeHand(
  holeCards: CardsInput,
  board: CardsInput,
  { includeRelative = true }: { includeRelative?: boolean } = {},
): HandAnalysis {
  const [hole, boardCards] = [normalizeHoleCards(holeCards), normalizeBoard(board)];
  // A card that is there twice would be counted twice by the steps below, so this has to throw
  // before they run.
  assertDisjoint(hole, boardCards);

  const solved = solve([...hole, ...boardCards]);
  const facts = solvedFacts(solved);
  const boardFacts = remember(boards, BOARD_LIMIT, boardCards.join(''), () => analyzeBoard(boardCards));
  const pair = analyzePair(hole, boardCards, facts.category);
  const relative = includeRelative ? analyzeRelativeStrength(hole, boardCards, solved) : null;
  // A high card has no pair to be classed by, and madeClassOf doesn't accept it.
  const subtype =
    facts.category === 'high_card' ? highCardClass(facts.highRank) : madeClassOf(facts.category, pair, boardCards);
  const made = { ...facts, subtype, isNuts: relative?.isNuts ?? null };
  const highCard = analyzeHighCard(hole, boardCards, facts);
  const draws = analyzeDraws(hole, boardCards, facts.category);
  const usedHoleCards = hole.filter(card => facts.bestFive.includes(card));
  // When the board has no made hand to compare, the left side is undefined, which equals no key,
  // so boardPlays is false.
  const contribution = {
    usedHoleCards,
    usedHoleCardCount: usedHoleCards.length,
    boardPlays: boardFacts.boardMadeHand?.rankKeyString === facts.rankKeyString,
  };
  return {
    version: 1,
    holeCards: hole,
    board: boardFacts,
    made,
    pair,
    highCard,
    flush: analyzeFlush(hole, boardCards, facts),
    draws,
    relative,
    contribution,
    player: describePlayerHand({ board: boardFacts, made, pair, highCard, contribution }),
    labels: labelsOf(made.subtype, draws, highCard),
  };
}

/** What a pair and better is, finer than its category. */
export function madeClassOf(
  category: Exclude<HandCategory, 'high_card'>,
  pair: PairAnalysis,
  board: readonly Card[],
): MadeClass {
  switch (category) {
    case 'pair':
    case 'two_pair':
      // The kind is set for both categories, hence the assertion. Two pair can carry the name of a
      // single pair: 4c7d on KhKs7c3h is second_pair, because the kings are everybody's.
      return pair.kind!;
    case 'three_of_a_kind': {
      const onBoard = countByRank(board);
      if (pair.pocketPairRank && onBoard[pair.pocketPairRank] === 1) return 'set';
      // 9sKh on 9c9d4h matches a rank that the board has twice, so it is trips. 2c3d on 9c9d9h
      // matches nothing, and the three nines belong to the board.
      return pair.matchedBoardRanks.some(rank => onBoard[rank] === 2) ? 'trips' : 'board_trips';
    }
    case 'four_of_a_kind':
      return 'quads';
    default:
      // By now only categories that MadeClass takes over unchanged are left, such as a straight or
      // a full house.
      return category;
  }
}

function analyzeHighCard(hole: Card[], board: Card[], { category, highRank, rankKey }: SolvedFacts): HighCardAnalysis {
  const isHighCard = category === 'high_card';
  const holeRanks = hole.map(rankOf).sort((a, b) => b - a);
  const holeHighRank = holeRanks[0]!;
  // Measured against the board's highest rank alone, and a card equal to it doesn't count:
  // ace-king has two overcards on Q-T-3 but one on K-T-3.
  const overcardRanks = holeRanks.filter(rank => rank > uniqueRanks(board)[0]!);
  return {
    class: isHighCard ? highCardClass(highRank) : null,
    rank: isHighCard ? highRank : null,
    rankLabel: isHighCard ? rankLabel(highRank) : null,
    holeHighRank,
    holeHighRankLabel: rankLabel(holeHighRank)!,
    holeHighClass: isHighCard ? highCardClass(holeHighRank) : null,
    overcardCount: overcardRanks.length,
    overcardRanks,
    overcardRankLabels: overcardRanks.map(rank => rankLabel(rank)!),
    kickerRanks: isHighCard ? rankKey.slice(2) : [],
  };
}

export const highCardClass = (rank: number): HighCardClass => `${rankName(rank)!}_high`;

function analyzeFlush(hole: Card[], board: Card[], { category }: SolvedFacts): FlushAnalysis | null {
  if (category !== 'flush' && category !== 'straight_flush') return null;
  const known = [...hole, ...board];
  // The check above makes sure that some suit has five cards, and among seven at most no second
  // suit can.
  const suit = SUITS[flushSuitOf(known.map(cardCode))]!;
  const privateCards = hole.filter(card => suitOf(card) === suit);
  if (privateCards.length === 0) return { suit, privateCards: [], boardOnly: true, nutRankAmongPrivateFlushes: null };

  const privateHighRank = uniqueRanks(privateCards)[0]!;
  // Cards in sight can't be in another hand. With Th on Kh8h4h2h the ace, queen and jack are left,
  // so the rank among private flushes is 4.
  const higherRanks = higherUnseenRanks(suit, privateHighRank, known);
  return {
    suit,
    privateCards,
    boardOnly: false,
    privateHighRank,
    privateHighRankLabel: rankLabel(privateHighRank)!,
    nutRankAmongPrivateFlushes: higherRanks.length + 1,
    higherUnseenRanks: higherRanks,
  };
}

function labelsOf(subtype: string, draws: DrawAnalysis, { overcardCount }: HighCardAnalysis): string[] {
  const overcards = overcardCount === 0 ? [] : [`${overcardCount}_overcard${overcardCount === 1 ? '' : 's'}`];
  // The made class stays first and the overcards last; the order can be seen by callers, and the
  // tests compare the whole list.
  return [subtype, ...draws.labels, ...overcards];
}
