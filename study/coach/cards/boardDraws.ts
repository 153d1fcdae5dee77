/*
 * Puts into sentences what a board allows by its cards alone, whoever holds what. One part names
 * the draws that are still open, one answers yes or no for a flush or a straight, and one compares
 * the board with and without its last card. Nothing to say is an empty string or null, so that
 * callers can drop it when they join sentences.
 */
import { type Card, countBySuit, rankOf, suitOf } from '../../../poker/cards';
import { handGridNames, liveCombosOfClass } from '../../../poker/startingHands';
import { allOf } from '../../../words/forms';
import { type DrawFlag, handArchetypeOf } from '../../archetype';
import { isStraightPossible } from '../../boardSummary';
import type { Holding } from '../question/holdings';

const MOST_NAMED = 4;

/** "What draws are there?" Empty on the river. */
export function boardDrawsWords(board: readonly Card[]): string {
  if (board.length === 5) return '';
  // The offsuit classes hold every two different ranks once. One combo stands for its class, since
  // only the straight flags are read, and those hang on ranks.
  const flags = handGridNames
    .filter(name => name.endsWith('o'))
    .map(name => {
      const [combo] = liveCombosOfClass(name, board);
      return { name: name.slice(0, 2), flags: combo ? handArchetypeOf(combo, board).drawFlags : [] };
    });
  const drawing = (flag: DrawFlag) =>
    flags.flatMap(one => (one.flags.includes(flag) ? one.name : [])).slice(0, MOST_NAMED);
  // Exactly two: with three of a suit lying there, a flush is already possible.
  const isFlushNear = Math.max(...Object.values(countBySuit(board))) === 2;
  const straights = [
    ['an open-ended one', drawing('OESD')],
    ['a gutshot', drawing('GUTSHOT')],
  ] as const;
  const told = straights.flatMap(([name, hands]) => (hands.length > 0 ? `${hands.join(', ')} have ${name}` : []));
  return [isFlushNear && 'A flush draw is possible.', told.length > 0 && `Of the straight draws, ${allOf(told)}.`]
    .filter(Boolean)
    .join(' ');
}

const POSSIBLE: Record<Holding, (board: readonly Card[]) => boolean> = {
  'a flush': board => Math.max(...Object.values(countBySuit(board))) >= 3,
  'a straight': isStraightPossible,
};

/**
 * A holding without a row gives undefined, which doesn't count as impossible.
 */
export const isImpossible = (holding: Holding, board: readonly Card[]) => POSSIBLE[holding]?.(board) === false;

/** "Is a flush possible?" Null for any other hand. */
export function possibleWords(board: readonly Card[], asked: readonly Holding[]): string | null {
  const told = asked.flatMap(holding => {
    const isPossible = POSSIBLE[holding]?.(board);
    if (isPossible === undefined) return [];
    return isPossible
      ? `**Yes**, ${holding} is possible.`
      : `**No**, ${holding} isn't possible${board.length < 5 ? ' yet' : ''}.`;
  });
  return told.length > 0 ? told.join(' ') : null;
}

/** "Did the queen change anything?" Empty for a blank, and on the flop. */
export function lastCardWords(board: readonly Card[]): string {
  const [last, before] = [board.at(-1)!, board.slice(0, -1)];
  if (before.length < 3) return '';
  // Only the third card of a suit counts here: on Kh 8h 3d the 4h does, and a 3h after it merely
  // pairs the board.
  const changes = [
    countBySuit(board)[suitOf(last)] === 3 && 'makes a flush possible',
    before.some(card => rankOf(card) === rankOf(last)) && 'pairs the board',
    isStraightPossible(board) && !isStraightPossible(before) && 'makes a straight possible',
    rankOf(last) > Math.max(...before.map(rankOf)) && 'beats every pair that was there',
  ].flatMap(change => change || []);
  // The card answers look for "changes little" and replace "The" with the card, so both wordings
  // must stay in step.
  return changes.length > 0 ? `The ${last} ${allOf(changes)}.` : `The ${last} changes little.`;
}
