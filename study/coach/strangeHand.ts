import { groupBy } from '../../figures/groupBy';
import { roundTo } from '../../figures/rounding';
import { meanOf } from '../../figures/sums';
import { comboEquityVsRange } from '../../poker/rangeEquity';
import { otherSide } from '../../poker/solverNode';
import { handGridNames, liveCombosOfClass } from '../../poker/startingHands';
import type { StreetNode } from '../../solver/street';
import { heldWords } from '../holdingWords';
import { reachOf } from '../nodePolicy';
import { neededEquity } from '../price/potOdds';
import { mostLikely } from './byEquity';
import { type DecisionSpot, hisHandsWords } from './decisionSpot';
import { madeWords } from './makeUp';
import { mixOf, type Play } from './mix';
import { type Holding, isHolding, isKind } from './question/holdings';

/** The suits change little where no flush lies there, and each combo takes a moment. */
const MOST_COMBOS = 4;

/**
 * Some combos of a hand such as "AK", "77", "87 without hearts" or "KhQh" that can still be held. None of a kind of hand. The
 * usual ones stand first: AK is rarely a flush.
 */
export function combosOf(holding: Holding, { board }: Pick<StreetNode, 'board'>): string[] {
  if (isKind(holding)) return [];
  const all =
    holding.length === 4
      ? [holding].filter(combo => !board.some(card => combo.includes(card)))
      : handGridNames
          .filter(name => name.startsWith(holding.split(' ')[0]!))
          .flatMap(name => liveCombosOfClass(name, board))
          .filter(combo => isHolding(holding, combo, board));
  const step = Math.ceil(all.length / MOST_COMBOS);
  const some = new Set(all.filter((_, place) => place % step === 0));
  return usualFirst(all, board).filter(combo => some.has(combo));
}

/** Those that have made what most of them have stand first. One of them may have to stand for all. */
export function usualFirst(combos: readonly string[], board: StreetNode['board']): string[] {
  const alike = groupBy(combos, combo => madeWords(combo, board));
  return [...alike.values()].toSorted((a, b) => b.length - a.length).flat();
}

/** "Just a gutshot, or more than that?" Null for all but two certain cards. */
export function heldThere(holding: Holding, node: Pick<StreetNode, 'board'>): string | null {
  const [combo] = combosOf(holding, node);
  return combo === holding ? `${combo} has ${heldWords(combo, node.board)} there.` : null;
}

/** How hands are played that have made the same as one with which the solver never gets there. Null where there are none. */
export function mixOfAlike(node: StreetNode, holding: Holding): { name: string; mix: Play[] } | null {
  const [combo] = combosOf(holding, node);
  const kind = combo && madeWords(combo, node.board);
  const mix = kind ? mixOf(node, other => madeWords(other, node.board) === kind) : null;
  return mix && { name: `${kind} like ${holding}`, mix };
}

/** Some of the combos of any hand or kind of hand with which the player does come there. */
export function combosHeld(holding: Holding, { combos, board }: Pick<StreetNode, 'combos' | 'board'>): string[] {
  const held = Object.values(combos)
    .flat()
    .filter(one => one.input_weight > 0 && isHolding(holding, one.combo, board));
  const step = Math.ceil(held.length / MOST_COMBOS);
  return held.filter((_, place) => place % step === 0).map(({ combo }) => combo);
}

/** How a hand stands with which the solver never comes here. Null for a kind of hand. */
export function strangeHandWords(
  { node, opponent, decision }: Pick<DecisionSpot, 'node' | 'opponent' | 'decision'>,
  holding: Holding,
  combos: readonly string[] = combosOf(holding, node),
): string | null {
  const range = reachOf(node, otherSide(node.actor));
  const equities = combos.flatMap(combo => comboEquityVsRange(combo, range, node.board)?.equity ?? []);
  if (equities.length === 0) return null;
  const { potOdds } = decision.input;
  const equity = meanOf(equities, one => one);
  return [
    mostLikely(equity * 100, potOdds, node.board.length, decision.input.stack_bb),
    `${holding} has **${roundTo(equity * 100, 1)}%** equity against ${hisHandsWords({ node, opponent })}.`,
    neededEquity(potOdds),
  ]
    .filter(Boolean)
    .join(' ');
}
