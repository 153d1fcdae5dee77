/*
 * Reads the hero's bet on the river from a raw hand record, judges whether it was a bluff, and
 * adds up such bets into success counts. readRiverBet handles one hand and gives null where there
 * is no bet or the cards can't be judged; summarizeBluffs takes the bets that were found. A bet is
 * either a bluff or value, with nothing between.
 */
import { type Card, rankOf } from '../../../poker/cards';
import { largestOf } from './nightHands';
import { actionsOf, boardOf, categoryOf, heroOf, knownHoleCards, type PlacedAction, withRecord } from './recordedHand';

/** How the hero's bets on the river fared, bluffs and others. */
export type BluffSuccess = {
  /**
   * Equals `gotThrough` plus `called`, and also `bluffs` plus `value`.
   */
  riverBets: number;
  gotThrough: number;
  called: number;
  bluffs: number;
  bluffsThrough: number;
  value: number;
  valuePaid: number;
  shoveBluffs: number;
  shoveBluffsThrough: number;
  /** The bluff to tell. */
  example: { handId: number; heroCards: Card[]; gotThrough: boolean; isShove: boolean } | null;
  /**
   * Too few bets give null instead of an object, so this is true wherever a summary exists.
   */
  fired: true;
};

export type RiverBet = {
  handId: number;
  heroCards: Card[];
  gotThrough: boolean;
  isShove: boolean;
  /** With nothing but the board. */
  isBluff: boolean;
};

export const readRiverBet = (handId: number, rawData: string): RiverBet | null =>
  withRecord(rawData, record => {
    const { name } = heroOf(record);
    const heroCards = knownHoleCards(record).get(name);
    const bet = findRiverBet(actionsOf(record), name);
    const isBluff = heroCards && isPureAir(heroCards, boardOf(record));
    // `!= null` catches both unknown hole cards and a null from isPureAir, yet lets false through,
    // which is a value bet.
    return bet && isBluff != null ? { handId, heroCards: heroCards!, ...bet, isBluff } : null;
  });

const SHOVES = ['allin', 'jam'];

function findRiverBet(actions: PlacedAction[], hero: string): Pick<RiverBet, 'gotThrough' | 'isShove'> | null {
  const river = actions.filter(({ street }) => street === 'river');
  // Takes his first bet or shove. A plain raise on the river doesn't count.
  const place = river.findIndex(({ name, action }) => name === hero && ['bet', ...SHOVES].includes(action.type));
  if (place < 0) return null;
  const { action } = river[place]!;
  const answers = river.slice(place + 1).filter(({ name }) => name !== hero);
  // Only what others do after the bet matters. With no answer at all, it got through.
  return {
    gotThrough: !answers.some(answer => ['call', 'raise', ...SHOVES].includes(answer.action.type)),
    isShove: Boolean(action.allin) || SHOVES.includes(action.type),
  };
}

const TWO_PAIR = 2;

/** Whether the hole cards add nothing to the board. Null for cards that are wrong or stand there twice. */
export function isPureAir(holeCards: Card[], board: Card[]): boolean | null {
  const cards = [...holeCards, ...board];
  if (holeCards.length !== 2 || board.length !== 5 || new Set(cards).size < 7) return null;
  try {
    const [first, second] = holeCards.map(rankOf);
    const boardRanks = board.map(rankOf);
    const isPaired = first === second || boardRanks.includes(first!) || boardRanks.includes(second!);
    // The category also catches straights and flushes. A single pair on the board is still air,
    // but two pair there is not.
    return !isPaired && categoryOf(cards) < TWO_PAIR;
  } catch {
    return null;
  }
}

/** Null for too few bets to say anything. */
export function summarizeBluffs(bets: RiverBet[]): BluffSuccess | null {
  const bluffs = bets.filter(({ isBluff }) => isBluff);
  const value = bets.filter(({ isBluff }) => !isBluff);
  const shoves = bluffs.filter(({ isShove }) => isShove);
  // Either six bets or two bluff shoves are enough.
  if (bets.length < 6 && shoves.length < 2) return null;
  const throughOf = (list: RiverBet[]) => list.filter(({ gotThrough }) => gotThrough).length;
  // Scores run from 3 for a called shove over 2 for one that got through and 1 for a called bet to
  // 0.
  const best = largestOf(bluffs, ({ isShove, gotThrough }) => (isShove ? 2 : 0) + (gotThrough ? 0 : 1));
  return {
    riverBets: bets.length,
    gotThrough: throughOf(bets),
    called: bets.length - throughOf(bets),
    bluffs: bluffs.length,
    bluffsThrough: throughOf(bluffs),
    value: value.length,
    valuePaid: value.length - throughOf(value),
    shoveBluffs: shoves.length,
    shoveBluffsThrough: throughOf(shoves),
    example: best
      ? { handId: best.handId, heroCards: best.heroCards, gotThrough: best.gotThrough, isShove: best.isShove }
      : null,
    fired: true,
  };
}
