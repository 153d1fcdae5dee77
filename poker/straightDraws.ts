import { sumOf } from '../figures/sums';
import { type Card, rankLabel, rankOf, remainingDeck, uniqueRanks } from './cards';
import { CATEGORY_RANK, type HandCategory } from './solvedHand';
import { STRAIGHT_WINDOWS } from './straightWindows';

export type StraightDraw = {
  type: 'gutshot' | 'open_ended' | 'double_gutshot' | 'multi_straight_draw';
  label: Exclude<StraightDraw['type'], 'double_gutshot'> | 'double_gutter';
  completionRanks: number[];
  completionRankLabels: string[];
  /** The straights that each completing rank makes. */
  completionWindows: Record<string, string[]>;
  outCards: Card[];
  outCount: number;
};

export type BackdoorStraightDraw = {
  type: 'backdoor_straight_draw';
  paths: BackdoorPath[];
  cardCombinationCount: number;
};

/** Two ranks that make a straight when both come. */
export type BackdoorPath = {
  completionRanks: number[];
  completionRankLabels: string[];
  cardCombinationCount: number;
  windows: string[];
};

/** The straights that one card completes, as long as the player's own cards take part in them. */
export function findStraightDraw(
  holeCards: readonly Card[],
  board: readonly Card[],
  made: HandCategory,
): StraightDraw | null {
  if (board.length === 5 || CATEGORY_RANK[made] >= CATEGORY_RANK.straight) return null;
  const windowsByRank = new Map<number, string[]>();
  for (const { name, missingRanks } of windowsMissing(1, holeCards, board)) {
    const rank = missingRanks[0]!;
    windowsByRank.set(rank, [...(windowsByRank.get(rank) ?? []), name]);
  }
  if (windowsByRank.size === 0) return null;

  const completionRanks = [...windowsByRank.keys()].sort((a, b) => a - b);
  const outCards = remainingDeck([...holeCards, ...board]).filter(card => windowsByRank.has(rankOf(card)));
  const type = straightDrawType(completionRanks, uniqueRanks([...holeCards, ...board]));
  return {
    type,
    label: type === 'double_gutshot' ? 'double_gutter' : type,
    completionRanks,
    completionRankLabels: completionRanks.map(rank => rankLabel(rank)!),
    completionWindows: Object.fromEntries(completionRanks.map(rank => [rankLabel(rank)!, windowsByRank.get(rank)!])),
    outCards,
    outCount: outCards.length,
  };
}

/** The straights that the turn and the river can complete together. Only for a flop without a better straight draw. */
export function findBackdoorStraightDraw(
  holeCards: Card[],
  board: Card[],
  made: HandCategory,
): BackdoorStraightDraw | null {
  if (board.length !== 3 || CATEGORY_RANK[made] >= CATEGORY_RANK.straight) return null;
  const known = [...holeCards, ...board];
  const unseenRanks = remainingDeck(known).map(rankOf);
  const cardsLeft = (rank: number) => unseenRanks.filter(unseen => unseen === rank).length;

  const rankPairs = windowsMissing(2, holeCards, board).map(({ missingRanks }) => missingRanks.sort((a, b) => a - b));
  const distinctPairs = new Map(rankPairs.map(ranks => [ranks.join(), ranks]));
  const paths = [...distinctPairs.values()].map(ranks => ({
    completionRanks: ranks,
    completionRankLabels: ranks.map(rank => rankLabel(rank)!),
    cardCombinationCount: cardsLeft(ranks[0]!) * cardsLeft(ranks[1]!),
    windows: windowsWithin([...known.map(rankOf), ...ranks]),
  }));
  if (paths.length === 0) return null;
  return {
    type: 'backdoor_straight_draw',
    paths,
    cardCombinationCount: sumOf(paths, path => path.cardCombinationCount),
  };
}

/** The straights that so many ranks are missing from, and that a hole card which is not on the board helps to make. */
function windowsMissing(missingCount: number, holeCards: readonly Card[], board: readonly Card[]) {
  const boardRanks = board.map(rankOf);
  const holeOnlyRanks = holeCards.map(rankOf).filter(rank => !boardRanks.includes(rank));
  return STRAIGHT_WINDOWS.filter(({ ranks }) => ranks.some(rank => holeOnlyRanks.includes(rank)))
    .map(({ name, ranks }) => ({
      name,
      missingRanks: ranks.filter(rank => !boardRanks.includes(rank) && !holeOnlyRanks.includes(rank)),
    }))
    .filter(({ missingRanks }) => missingRanks.length === missingCount);
}

const windowsWithin = (held: number[]) =>
  STRAIGHT_WINDOWS.filter(({ ranks }) => ranks.every(rank => held.includes(rank))).map(({ name }) => name);

function straightDrawType(completionRanks: number[], known: number[]): StraightDraw['type'] {
  if (completionRanks.length === 1) return 'gutshot';
  if (completionRanks.length > 2) return 'multi_straight_draw';
  return isOpenEnded(completionRanks, known) ? 'open_ended' : 'double_gutshot';
}

/** Four ranks in a row between the two that complete them. An ace completes 2-3-4-5 from below. */
function isOpenEnded([low = 0, high = 0]: number[], known: number[]): boolean {
  const [below, above] = low === 6 && high === 14 ? [1, 6] : [low, high];
  return above - below === 5 && [1, 2, 3, 4].every(step => known.includes(below + step));
}
