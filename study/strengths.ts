import { sumOf } from '../figures/sums';
import { type Card, cardCode } from '../poker/cards';
import { rankCodes } from '../poker/ranking';
import { handGridNames, liveCombosOfClass } from '../poker/startingHands';
import { cardsOf } from './archetype';
import { callWorthOf } from './preflop/callWorth';

const strengthOn = (board: readonly Card[]) => (combo: string) =>
  rankCodes([...cardsOf(combo), ...board].map(cardCode));

/** Compares others with a hand as it stands: above 0 for one that beats it, 0 for one that splits the pot. */
export function comparedWith(combo: string, board: readonly Card[]): (other: string) => number {
  const strengthOf = strengthOn(board);
  const own = strengthOf(combo);
  return other => strengthOf(other) - own;
}

/** Only who has seen a flop for nothing has other hands. */
export const PLAYED_HANDS: readonly string[] = handGridNames.filter(name => callWorthOf(name) >= 0.25);

/**
 * Which part of every two cards beats a hand on a board. Those with which nobody comes there beat nothing: on a pair of sevens that is
 * seven-deuce after a raise.
 */
export function standingOn(board: readonly Card[], played = PLAYED_HANDS): (combo: string) => number {
  const strengthOf = strengthOn(board);
  const strengths = played.flatMap(name => liveCombosOfClass(name, board)).map(strengthOf);
  const all = sumOf(handGridNames, name => liveCombosOfClass(name, board).length);
  return combo => {
    const own = strengthOf(combo);
    return sumOf(strengths, other => (other > own ? 1 : other === own ? 0.5 : 0)) / all;
  };
}

/** How surely people play on with a hand, where every second one would if so many hands beat it. Nobody draws that line sharply. */
export const surenessOf = (standing: number, mostBeaten: number) => 1 / (1 + (standing / mostBeaten) ** 4);
