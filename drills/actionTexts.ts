import { roundTo } from '../figures/rounding';
import type { SpotAction } from './drillSpot';

/**
 * Drills write an action as a word, with its amount in chips where it has one: "check", "bet 35", "raise 90", "all-in 975".
 * "x", "c", "f", "b 35" and "r 90" mean the same.
 */
type DrillActionKind = 'allin' | 'bet' | 'raise' | 'call' | 'check' | 'fold';

export const DRILL_CHIPS_PER_BB = 10;

const ALL_IN = /all[- ]?in|jam|shove|^a \d/;
// The first that fits counts.
const KINDS: [RegExp, DrillActionKind][] = [
  [ALL_IN, 'allin'],
  [/^(bet|b )/, 'bet'],
  [/^(raise|r )/, 'raise'],
  [/^(call|c$|c )/, 'call'],
  [/^(check|x$)/, 'check'],
  [/^(fold|f$)/, 'fold'],
];
const TYPES: Partial<Record<string, DrillActionKind>> = {
  allin: 'allin',
  bet: 'bet',
  b: 'bet',
  raise: 'raise',
  r: 'raise',
  call: 'call',
  c: 'call',
  check: 'check',
  x: 'check',
  fold: 'fold',
  f: 'fold',
};

type DrillAction = string | Partial<SpotAction> | null | undefined;

/** The one reading of action texts. */
export function drillActionKind(action: DrillAction): DrillActionKind | null {
  if (action && typeof action === 'object') {
    return TYPES[action.actionType?.toLowerCase() ?? ''] ?? drillActionKind(action.action);
  }
  const text = action?.trim().toLowerCase() ?? '';
  return KINDS.find(([pattern]) => pattern.test(text))?.[1] ?? null;
}

export const isAggressiveAction = (action: DrillAction) =>
  ['bet', 'raise', 'allin'].includes(drillActionKind(action) ?? '');

/** What stands behind the word, in big blinds. 0 where nothing does. */
export function actionAmountBB(text: string, bbSizeChips = DRILL_CHIPS_PER_BB): number {
  const chips = Number.parseFloat(text.trim().split(' ')[1] ?? '');
  return Number.isFinite(chips) ? chips / (bbSizeChips || 1) : 0;
}

/** The number at the end, which is in big blinds when it says so. 0 where there is none. */
export function allInAmountBB(action: DrillAction, bbSizeChips = DRILL_CHIPS_PER_BB): number {
  const text = (typeof action === 'string' ? action : action?.action) ?? '';
  const [, amount, unit] = /(\d+(?:\.\d+)?)\s*(bb)?\s*$/i.exec(text) ?? [];
  return amount ? Number(amount) / (unit ? 1 : bbSizeChips || 1) : 0;
}

/** With one decimal at most: "2.5", "12". */
export const amountText = (bb: number) => String(roundTo(bb, 1));

const WORDS: Record<DrillActionKind, string> = {
  allin: 'All-In',
  bet: 'Bet',
  raise: 'Raise',
  call: 'Call',
  check: 'Check',
  fold: 'Fold',
};

/** As a row of the hand's story: {"Bet", "3.5bb"}. Text that nobody knows stays as it is. */
export function parseHistoryEntry(entry: DrillAction, bbSizeChips = DRILL_CHIPS_PER_BB) {
  const text = (typeof entry === 'string' ? entry : entry?.action) ?? '';
  const kind = drillActionKind(text);
  const bb = kind === 'bet' || kind === 'raise' ? actionAmountBB(text, bbSizeChips) : 0;
  return { action: kind ? WORDS[kind] : text || '?', amount: bb > 0 ? `${amountText(bb)}bb` : null };
}

/** As the solver's choice: "Bet 3.5bb", "Check", "All-in". */
export function solverActionLabel(text: string | undefined, bbSizeChips = DRILL_CHIPS_PER_BB): string {
  if (drillActionKind(text) === 'allin') return 'All-in';
  const { action, amount } = parseHistoryEntry(text ?? '', bbSizeChips);
  return text ? [action, amount].filter(Boolean).join(' ') : '';
}
