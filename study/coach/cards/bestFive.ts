import { roundTo } from '../../../figures/rounding';
import {
  type Card,
  cardCode,
  countBySuit,
  rankName,
  rankOf,
  remainingDeck,
  SUITS,
  suitOf,
  uniqueRanks,
} from '../../../poker/cards';
import { pluralRankName } from '../../../poker/playerHand';
import { categoryOfStrength, rankCodes } from '../../../poker/ranking';
import { GRID_RANKS } from '../../../poker/startingHands';
import { allOf, eitherOf } from '../../../words/forms';
import { cardsOf } from '../../archetype';

const TWO_PAIR = 2;
const THREE_OF_A_KIND = 3;
const STRAIGHT = 4;
const FLUSH = 5;

const strengthOf = (cards: readonly Card[]) => rankCodes(cards.map(cardCode));
const categoryOf = (cards: readonly Card[]) => categoryOfStrength(strengthOf(cards));

/** The ranks of the five cards that count, pairs first. */
function countedRanks(cards: readonly Card[]): number[] {
  const fives = (some: readonly Card[]): Card[][] =>
    some.length === 5 ? [[...some]] : some.flatMap((_, place) => fives(some.toSpliced(place, 1)));
  const [best] = fives(cards).toSorted((a, b) => strengthOf(b) - strengthOf(a));
  const ranks = best!.map(rankOf);
  return ranks.toSorted((a, b) => timesIn(ranks, b) - timesIn(ranks, a) || b - a);
}
const timesIn = (ranks: readonly number[], rank: number) => ranks.filter(one => one === rank).length;

/** What five cards are called, by their category. */
const CATEGORY_WORDS = [
  ...['high card', 'a pair', 'two pair', 'three of a kind', 'a straight'],
  ...['a flush', 'a full house', 'four of a kind', 'a straight flush'],
];

/** "two pair (J J 8 8 K)" */
export function bestFiveWords(combo: string, board: readonly Card[]): string {
  const cards = [...cardsOf(combo), ...board];
  const ranks = countedRanks(cards).map(rank => GRID_RANKS[14 - rank]);
  return `${CATEGORY_WORDS[categoryOf(cards)]} (${ranks.join(' ')})`;
}

/** "I had two pair, and then I hadn't any more?" What the board has made worthless. Null where all still counts. */
export function uncountedWords(combo: string, board: readonly Card[]): string | null {
  const all = [...cardsOf(combo), ...board];
  const category = categoryOf(all);
  const now = countedRanks(all);
  const lost = [3, 4].flatMap(count => {
    if (count >= board.length) return [];
    const before = [...cardsOf(combo), ...board.slice(0, count)];
    const isStraight = categoryOf(before) === STRAIGHT;
    // A pair that has become a flush is none that is lost.
    const isOfBoard = category === categoryOf(before) || category <= TWO_PAIR || category === categoryOf(board);
    return uniqueRanks(cardsOf(combo)).flatMap(rank => {
      const [had, has] = [countedRanks(before), now].map(ranks => timesIn(ranks, rank)) as [number, number];
      const isLost = isOfBoard && (isStraight ? had > has : had > 1 && has < 2);
      return isLost ? (had > 1 ? pluralRankName(rank) : rankName(rank)!) : [];
    });
  });
  const names = [...new Set(lost)];
  if (names.length === 0) return null;
  const verb = names.length === 1 && !/s$/.test(names[0]!) ? 'counts' : 'count';
  return `Your ${allOf(names)} no longer ${verb}. Your best five cards are **${bestFiveWords(combo, board)}**.`;
}

/**
 * "How rare is it to flop that?" Of all flops, so many make the same of these two cards. Null for a pair or less, and for a set, which any
 * pocket pair flops as often.
 */
export function floppedWords(combo: string, flop: readonly Card[]): string | null {
  const own = cardsOf(combo);
  const kindOf = (cards: readonly Card[]) => {
    const isPaired = uniqueRanks(cards).length < cards.length;
    const category = categoryOf([...own, ...cards]);
    // A pair that lies there makes two pair of every other one.
    const isOfAll = category === TWO_PAIR && isPaired;
    const isSet = category === THREE_OF_A_KIND && !isPaired;
    return category >= TWO_PAIR && !isOfAll && !isSet ? `${category} ${isPaired}` : null;
  };
  const kind = kindOf(flop);
  if (!kind) return null;
  const deck = remainingDeck(own);
  const flops = deck.flatMap((one, i) =>
    deck.slice(i + 1).flatMap((other, j) => deck.slice(i + j + 2).map(third => [one, other, third])),
  );
  const chance = flops.filter(cards => kindOf(cards) === kind).length / flops.length;
  return `${own.toReversed().join('')} flops ${CATEGORY_WORDS[categoryOf([...own, ...flop])]} **${roundTo(chance * 100, chance < 0.01 ? 2 : 1)}%** of the time, about once in ${Math.round(1 / chance)}.`;
}

/** "Which hearts beat me?" Null without a flush. */
export function higherFlushWords(combo: string, board: readonly Card[]): string | null {
  const all = [...cardsOf(combo), ...board];
  const suit = SUITS.find(suit => countBySuit(all)[suit] >= 5);
  const own = cardsOf(combo).filter(card => suitOf(card) === suit);
  if (!suit || own.length === 0 || categoryOf(all) !== FLUSH) return null;
  // Where five lie there, the lowest of them is to be beaten, too.
  const lying = board.filter(card => suitOf(card) === suit).map(rankOf);
  const most = Math.max(...own.map(rankOf), lying.length === 5 ? Math.min(...lying) : 0);
  const higher = GRID_RANKS.map(rank => rank + suit).filter(card => rankOf(card) > most && !board.includes(card));
  return higher.length > 0 ? `A higher flush has the ${eitherOf(higher)}.` : 'Nobody can have a higher flush.';
}
