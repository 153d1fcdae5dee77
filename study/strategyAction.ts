import { roundTo } from '../figures/rounding';
import { type ActionKind, actionKindOf, actionSizeOf, isSizedAggression } from '../poker/actionCodes';
import { chipsToBb } from '../poker/numberFormats';
import { capitalized } from '../words/forms';

/** What a strategy does with an action of the menu, in words and big blinds. Frequencies are in percent. */
export type StrategyAction = {
  /** "Check", "Bet 3.3" */
  action: string;
  actionType: ActionKind;
  /** The same under both names. */
  frequency: number;
  freq: number;
  ev: number | null;
  sizing: { bb: number; potFraction: number } | null;
};

/** "Bet 3.3" for the code "B 33". */
export function actionLabel(code: string): string {
  const type = actionKindOf(code);
  if (type === 'all-in') return 'All-in';
  const word = capitalized(type);
  return isSizedAggression(code) ? `${word} ${roundTo(chipsToBb(actionSizeOf(code)), 2)}` : word;
}

export function strategyAction(code: string, freq: number, evChips: number | null, potChips: number): StrategyAction {
  const frequency = roundTo(freq * 100, 2); // whoever shows it rounds once more
  const chips = actionSizeOf(code);
  return {
    action: actionLabel(code),
    actionType: actionKindOf(code),
    frequency,
    freq: frequency,
    ev: evChips === null ? null : roundTo(chipsToBb(evChips), 2),
    sizing: isSizedAggression(code) ? { bb: chipsToBb(chips), potFraction: roundTo(chips / potChips, 3) } : null,
  };
}
