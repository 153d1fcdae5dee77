import { chipsToBb } from '../../poker/numberFormats';
import type { SolveCombo } from '../../poker/solverNode';
import type { StreetNode } from '../../solver/street';
import { inBb } from '../commentRules';
import { codeWords } from '../playWords';
import { type ActionType, actionTypeOf } from '../strategyAction';
import { type Holding, isHolding } from './holdings';

/** How often somebody plays an action, from 0 to 1, and what that wins from here on. */
export type Play = { code: string; type: ActionType; share: number; evBb: number | null };

/** What the solver does with some hands, in the order of the menu. Null when it never gets here with any of them. */
export const mixOf = (node: StreetNode, isWanted: (combo: string) => boolean = () => true) =>
  averageOf(
    node,
    combosAt(node).filter(({ combo, input_weight }) => input_weight > 0 && isWanted(combo)),
  );

export const mixOfHolding = (node: StreetNode, holding: Holding) =>
  mixOf(node, combo => isHolding(holding, combo, node.board));

/** The player has his hand here, however rarely the solver would. */
export const mixOfCombo = (node: StreetNode, combo: string) =>
  averageOf(
    node,
    combosAt(node).flatMap(entry => (entry.combo === combo ? { ...entry, input_weight: 1 } : [])),
  );

const combosAt = ({ combos }: StreetNode) => Object.values(combos).flat();

function averageOf({ menu }: StreetNode, combos: SolveCombo[]): Play[] | null {
  const weight = combos.reduce((sum, { input_weight }) => sum + input_weight, 0);
  if (weight === 0) return null;
  const mean = (amountOf: (combo: SolveCombo) => number) =>
    combos.reduce((sum, combo) => sum + combo.input_weight * amountOf(combo), 0) / weight;
  const hasValues = combos.every(({ action_ev }) => action_ev);
  return menu.map((code, i) => ({
    code,
    type: actionTypeOf(code),
    share: mean(({ frequencies }) => frequencies[i]!),
    evBb: hasValues ? chipsToBb(mean(({ action_ev }) => action_ev![i]!)) : null,
  }));
}

/** "94%", "0.4%" */
export function percent(fraction: number): string {
  const pct = fraction * 100;
  return `${pct >= 0.05 && pct < 1 ? pct.toFixed(1) : Math.round(pct)}%`;
}

/** "call 94%, raise 9bb 6%", the most frequent first. What is hardly ever played is left out. */
export const mixWords = (mix: readonly Play[]) =>
  mix
    .filter(({ share }) => share >= 0.005)
    .sort((a, b) => b.share - a.share)
    .map(({ code, share }) => `${codeWords(code)} ${percent(share)}`)
    .join(', ');

/** An all-in is a bet too, or a raise against one. Null where nobody can play this. */
export function shareOfType(mix: readonly Play[], type: ActionType): number | null {
  const isFacingBet = mix.some(play => play.type === 'fold');
  const isSized = type === (isFacingBet ? 'raise' : 'bet');
  const plays = mix.filter(play => play.type === type || (isSized && play.type === 'all-in'));
  return plays.length === 0 ? null : plays.reduce((sum, { share }) => sum + share, 0);
}

/** "wins 3.4bb", "loses 2.7bb" */
export function resultWords(evBb: number): string {
  if (Math.abs(evBb) < 0.05) return 'wins nothing';
  return `${evBb > 0 ? 'wins' : 'loses'} ${inBb(Math.abs(evBb))}`;
}

export const mostPlayed = (mix: readonly Play[]) => mix.reduce((most, play) => (play.share > most.share ? play : most));
