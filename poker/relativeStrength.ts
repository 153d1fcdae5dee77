import {
  type Card,
  type CardsInput,
  canonicalBoardKey,
  cardCode,
  normalizeBoard,
  normalizeHoleCards,
  remainingDeck,
} from './cards';
import { rankCodes } from './ranking';
import { remember } from './remember';
import { handKey, keyString, type RankKey, type SolvedHand, solve } from './solvedHand';

/** How a hand stands among every two cards that the board leaves, the player's own two included. */
export type RelativeStrength = BoardStanding & { rankKey: RankKey; rankKeyString: string };

type BoardStanding = {
  /** From 0 to 1. Half of the equal hands count as beaten. */
  percentile: number;
  isNuts: boolean;
  /** 1 for the best hand that the board allows, 2 for the next best ... */
  rankClassFromNuts: number;
  betterComboCount: number;
  equalComboCount: number;
  worseComboCount: number;
  totalLegalCombos: number;
  nutComboCount: number;
};

const BOARD_LIMIT = 128;
const standingsByBoard = new Map<string, Map<number, BoardStanding>>();

export const clearRelativeCache = () => standingsByBoard.clear();

/** Pass the solved hand of hole cards and board where it is there already. */
export function analyzeRelativeStrength(
  holeCards: CardsInput,
  board: CardsInput,
  solved?: SolvedHand,
): RelativeStrength {
  const [hole, boardCards] = [normalizeHoleCards(holeCards), normalizeBoard(board)];
  const hand = solved ?? solve([...hole, ...boardCards]);
  const rankKey = handKey(hand);
  return { ...standingsOf(boardCards).get(hand.strength)!, rankKey, rankKeyString: keyString(rankKey) };
}

/** The percentile alone, for who asks for many. Pass the cards as this folder writes them. */
export const handPercentile = (holeCards: readonly Card[], board: readonly Card[]) =>
  standingsOf(board).get(rankCodes([...holeCards, ...board].map(cardCode)))!.percentile;

const standingsOf = (board: readonly Card[]) =>
  remember(standingsByBoard, BOARD_LIMIT, canonicalBoardKey(board), () => standingsOn(board));

/** The standing of each strength that two cards can have on a board. */
function standingsOn(board: readonly Card[]): Map<number, BoardStanding> {
  const strengths = allStrengthsOn(board).sort();
  const firstPlaces = [...strengths.keys()].filter(place => strengths[place] !== strengths[place - 1]);
  const total = strengths.length;
  return new Map(
    firstPlaces.map((worse, i) => {
      const better = total - (firstPlaces[i + 1] ?? total);
      const equal = total - worse - better;
      const standing = {
        percentile: (worse + equal / 2) / total,
        isNuts: better === 0,
        rankClassFromNuts: firstPlaces.length - i,
        betterComboCount: better,
        equalComboCount: equal,
        worseComboCount: worse,
        totalLegalCombos: total,
        nutComboCount: total - firstPlaces.at(-1)!,
      };
      return [strengths[worse]!, standing];
    }),
  );
}

function allStrengthsOn(board: readonly Card[]): Int32Array {
  const deck = remainingDeck(board).map(cardCode);
  const strengths = new Int32Array((deck.length * (deck.length - 1)) / 2);
  const hand = [0, 0, ...board.map(cardCode)];
  let place = 0;
  for (let i = 0; i < deck.length; i++) {
    hand[0] = deck[i]!;
    for (let j = i + 1; j < deck.length; j++) {
      hand[1] = deck[j]!;
      strengths[place++] = rankCodes(hand);
    }
  }
  return strengths;
}
