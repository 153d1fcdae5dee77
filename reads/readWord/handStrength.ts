import { type Card, countByRank, countBySuit, rankOf, suitOf, uniqueRanks } from '../../poker/cards';
import { STRAIGHT_WINDOWS } from '../../poker/straightWindows';

/** What a hand is good for, roughly. */
export type HandStrength = {
  cls: 'value' | 'marginal' | 'draw' | 'air';
  strong: boolean;
  /** A pair may draw as well. */
  draw: boolean;
};

/** Only what the player's own cards add to the board counts. */
export function classifyHeroHand(hero: readonly Card[], board: readonly Card[]): HandStrength {
  const all = [...hero, ...board];
  const [ranks, boardRanks] = [countByRank(all), countByRank(board)];
  const own = uniqueRanks(hero).filter(rank => ranks[rank]! > (boardRanks[rank] ?? 0) && ranks[rank]! >= 2);
  const isPocketPair = own.length === 1 && hero.every(card => rankOf(card) === own[0]);
  const hasTrips = own.some(rank => ranks[rank]! >= 3);
  const hasTwoPair = own.length === 2 || (isPocketPair && Object.values(boardRanks).some(count => count >= 2));
  const isOverpair = isPocketPair && own[0]! > uniqueRanks(board)[0]!;

  const [suits, boardSuits] = [countBySuit(all), countBySuit(board)];
  const canImprove = board.length < 5;
  const hasSuited = (count: number) => hero.some(card => suits[suitOf(card)] === count);
  const hasFlush = hero.some(card => suits[suitOf(card)] >= 5 && boardSuits[suitOf(card)] < 5);
  const straight = straightRanks(hero, board);

  const strong = hasTrips || hasTwoPair || isOverpair || hasFlush || straight === 5;
  const draw = !strong && canImprove && (hasSuited(4) || straight === 4);
  const cls = strong ? 'value' : own.length > 0 ? 'marginal' : draw ? 'draw' : 'air';
  return { cls, strong, draw };
}

/** How many ranks of a straight the hand has, the board's alone aside. */
function straightRanks(hero: readonly Card[], board: readonly Card[]): number {
  const [ofHero, ofBoard] = [uniqueRanks(hero), uniqueRanks(board)];
  const counts = STRAIGHT_WINDOWS.map(({ ranks }) => {
    const own = ranks.filter(rank => ofHero.includes(rank) && !ofBoard.includes(rank)).length;
    return own > 0 ? own + ranks.filter(rank => ofBoard.includes(rank)).length : 0;
  });
  return Math.max(...counts);
}
