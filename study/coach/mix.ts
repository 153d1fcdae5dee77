import { roundTo } from '../../figures/rounding';
import { type ActionKind, actionKindOf } from '../../poker/actionCodes';
import { chipsToBb } from '../../poker/numberFormats';
import type { SolveCombo } from '../../poker/solverNode';
import type { StreetNode } from '../../solver/street';
import { capitalized } from '../../words/forms';
import { choiceOf } from '../bestPlay';
import { inBb } from '../commentRules';
import { knownValues } from '../knownValues';
import { codeWords, nounWords } from '../playWords';
import { type Holding, isHolding } from './question/holdings';

/**
 * How often somebody plays an action, from 0 to 1, and what that wins from here on. `isRough`: no hand plays it, so nobody has
 * learned to answer it.
 */
export type Play = { code: string; type: ActionKind; share: number; evBb: number | null; isRough: boolean };

/** What is played less often has no value to rely on. */
export const PRACTICALLY_NEVER = 0.005;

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
    combosAt(node).flatMap(entry =>
      entry.combo === combo
        ? { ...entry, input_weight: 1, ...(entry.action_ev && { action_ev: knownValues(node, entry) }) }
        : [],
    ),
  );

const combosAt = ({ combos }: StreetNode) => Object.values(combos).flat();

function averageOf({ menu, aggregate }: StreetNode, combos: SolveCombo[]): Play[] | null {
  const weight = combos.reduce((sum, { input_weight }) => sum + input_weight, 0);
  if (weight === 0) return null;
  const mean = (amountOf: (combo: SolveCombo) => number) =>
    combos.reduce((sum, combo) => sum + combo.input_weight * amountOf(combo), 0) / weight;
  const hasValues = combos.every(({ action_ev }) => action_ev);
  return menu.map((code, i) => ({
    code,
    type: actionKindOf(code),
    share: mean(({ frequencies }) => frequencies[i]!),
    evBb: hasValues ? chipsToBb(mean(({ action_ev }) => action_ev![i]!)) : null,
    isRough: code !== 'F' && aggregate[i]! < PRACTICALLY_NEVER,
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

/** The codes of a menu that an action means. An all-in is a bet too, or a raise against one. */
export function codesOf(menu: readonly string[], type: ActionKind): string[] {
  const isSized = type === (menu.includes('F') ? 'raise' : 'bet');
  return menu.filter(code => actionKindOf(code) === type || (isSized && actionKindOf(code) === 'all-in'));
}

/** Null where nobody can play this. */
export function shareOfType(mix: readonly Play[], type: ActionKind): number | null {
  const codes = codesOf(
    mix.map(({ code }) => code),
    type,
  );
  if (codes.length === 0) return null;
  return mix.reduce((sum, { code, share }) => sum + (codes.includes(code) ? share : 0), 0);
}

/** "wins 3.4bb", "loses roughly 2.7bb". Empty where the solve has no value. */
export function resultWords({ evBb, isRough }: Pick<Play, 'evBb' | 'isRough'>): string {
  if (evBb === null) return '';
  if (Math.abs(evBb) < 0.05) return `wins ${isRough ? 'roughly ' : ''}nothing`;
  return `${evBb > 0 ? 'wins' : 'loses'} ${isRough ? 'roughly ' : ''}${asGraded(evBb)}`;
}

/** "0.4bb more", "roughly 2bb less" */
export function leadWords(play: Play, other: Play): string {
  const leadBb = play.evBb! - other.evBb!;
  const isRough = play.isRough || other.isRough;
  return `${isRough ? 'roughly ' : ''}${asGraded(leadBb)} ${leadBb > 0 ? 'more' : 'less'}`;
}

/** Grades keep two digits. Rounded another way, the coach would differ from the page beside him by 0.1bb. */
const asGraded = (bb: number) => inBb(roundTo(Math.abs(bb), 2));

/** "It wins 3.4bb, 0.4bb more than a check." Who folds wins nothing, so one figure says all beside a fold. */
export function comparisonWords(play: Play, other: Play): string {
  const otherName = nounWords(codeWords(other.code));
  if (Math.abs(play.evBb! - other.evBb!) < 0.05) {
    return `${capitalized(otherName)} is worth as much: it ${resultWords(other)}.`;
  }
  // The solver is as exact as that: what it plays more often can't be worse.
  if (play.evBb! > other.evBb! !== play.share > other.share) return `${capitalized(otherName)} is as good.`;
  if (play.type === 'fold') return `${capitalized(otherName)} ${resultWords(other)}.`;
  const result = `It ${resultWords(play)}`;
  if (play.evBb! < 0 && other.type !== 'fold') return `${result}, and ${otherName} ${resultWords(other)}.`;
  if (other.type !== 'fold') {
    const lead = leadWords(play, other);
    return `${result}, ${play.isRough ? lead.replace('roughly ', '') : lead} than ${otherName}.`;
  }
  return play.evBb! > 0 ? `${result} more than a fold.` : `${result}, and a fold nothing.`;
}

/** The solver's choice: its sizes are one play. An all-in that it never plays is none, unless nothing else is asked about. */
export const mostPlayed = (mix: readonly Play[]): Play =>
  choiceOf(
    mix,
    ({ share }) => share,
    ({ code }) => actionKindOf(code),
  ) ?? mix[0]!;
