import { actionSizeOf, isSizedAggression } from '../poker/actionCodes';
import { chipsToBb } from '../poker/numberFormats';
import { capitalized } from '../words/forms';
import { roundTo } from './rounding';

/** What a strategy does with an action of the menu, in words and big blinds. Frequencies are in percent. */
export type StrategyAction = {
  /** "Check", "Bet 3.3" */
  action: string;
  actionType: ActionType;
  /** The same under both names. */
  frequency: number;
  freq: number;
  ev: number | null;
  sizing: { bb: number; potFraction: number } | null;
};
export type ActionType = 'check' | 'call' | 'fold' | 'bet' | 'raise' | 'all-in';

/** "Bet 3.3" for the code "B 33". */
export function actionLabel(code: string): string {
  const type = actionTypeOf(code);
  if (type === 'all-in') return 'All-in';
  const word = capitalized(type);
  return isSizedAggression(code) ? `${word} ${roundTo(chipsToBb(actionSizeOf(code)), 2)}` : word;
}

const ACTION_TYPES: Partial<Record<string, ActionType>> = {
  X: 'check',
  C: 'call',
  F: 'fold',
  B: 'bet',
  R: 'raise',
  A: 'all-in',
};
export const actionTypeOf = (code: string): ActionType => ACTION_TYPES[code[0]!]!;

export function strategyAction(code: string, freq: number, evChips: number | null, potChips: number): StrategyAction {
  const frequency = roundTo(freq * 100, 2); // whoever shows it rounds once more
  const chips = actionSizeOf(code);
  return {
    action: actionLabel(code),
    actionType: actionTypeOf(code),
    frequency,
    freq: frequency,
    ev: evChips === null ? null : roundTo(chipsToBb(evChips), 2),
    sizing: isSizedAggression(code) ? { bb: chipsToBb(chips), potFraction: roundTo(chips / potChips, 3) } : null,
  };
}
