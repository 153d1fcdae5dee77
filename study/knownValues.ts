import { actionSizeOf, isSizedAggression } from '../poker/actionCodes';
import { classifyCombo } from '../poker/comboClass';
import type { SolveCombo } from '../poker/solverNode';
import type { StreetNode } from '../solver/street';
import { cardsOf } from './archetype';

/** What the solver does this often is its own play. */
export const OWN_CHOICE_FROM = 0.2;
/** A bet of less than this part of the solver's comes near a check. */
const LEAST_PART = 1 / 3;
/** In percent of the pot. Where everybody reckons with a size, the best one wins no more than that beside another. */
const MOST_FOR_SIZE_PCT = 3;

/** In which size the solver mostly bets or raises with a hand. Null where it hardly ever does. */
export function solversSizeOf({ menu }: Pick<StreetNode, 'menu'>, { frequencies }: Pick<SolveCombo, 'frequencies'>) {
  const places = [...menu.keys()].filter(i => isSizedAggression(menu[i]!));
  const share = places.reduce((sum, i) => sum + frequencies[i]!, 0);
  const [most] = places.sort((a, b) => frequencies[b]! - frequencies[a]!);
  return share >= OWN_CHOICE_FROM ? menu[most!]! : null;
}

/** What a bet or raise wins at least, for a node of a solve. */
export function leastValueOf(node: StreetNode, combo: SolveCombo, sizeChips: number): number {
  const { menu, history, pot } = node;
  const solvers = solversSizeOf(node, combo);
  if (!solvers) return Number.NEGATIVE_INFINITY;
  const playOf = (code: string, size = actionSizeOf(code)) => ({ size, value: combo.action_ev![menu.indexOf(code)]! });
  const passive = menu.includes('F') ? playOf('C', actionSizeOf(history.at(-1) ?? '')) : playOf('X', 0);
  return leastValueBetween(passive, playOf(solvers), sizeChips, pot);
}

type ValuedSize = { size: number; value: number };

/**
 * What a size wins at least that lies between a check or call and the solver's own. Of a size that the solver leaves out, the others
 * think that only odd hands make it, and answer accordingly. People don't, so who bets less than the solver gives up little, and who
 * bets next to nothing as much as with a check.
 */
export function leastValueBetween(passive: ValuedSize, solvers: ValuedSize, size: number, pot: number): number {
  if (size >= solvers.size) return Number.NEGATIVE_INFINITY;
  const nearSize = LEAST_PART * solvers.size;
  const nearValue = solvers.value - (MOST_FOR_SIZE_PCT / 100) * pot;
  if (size >= nearSize) return nearValue;
  const share = (size - passive.size) / (nearSize - passive.size);
  return passive.value + share * (nearValue - passive.value);
}

/** What each action wins with a hand as far as a solve can know it, in chips. Every grade and every answer goes by it. */
export function knownValues(node: StreetNode, combo: SolveCombo): number[] {
  const { menu, board } = node;
  const isSized = (i: number) => isSizedAggression(menu[i]!);
  const values = combo.action_ev!.map((ev, i) =>
    isSized(i) ? Math.max(ev, leastValueOf(node, combo, actionSizeOf(menu[i]!))) : ev,
  );
  if (board.length < 5 || !menu.includes('F')) return values;
  // Only better hands call when one pair raises the river. So it wins by what folds, and nobody knows how much people fold there.
  if (classifyCombo(cardsOf(combo.combo), board).tier === 'strong') return values;
  const other = Math.max(...values.filter((_, i) => !isSized(i)));
  return values.map((value, i) => (isSized(i) ? Math.min(value, other) : value));
}
