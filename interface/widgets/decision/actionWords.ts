/*
 * Reads the kind of an action from loosely written text and builds one uniform label from it.
 */
import { roundTo } from '../../../figures/rounding';
import type { ActionKind } from '../../../poker/actionCodes';
import type { DecisionAction } from '../../../study/decisionSnapshot';

// "Bet 3.3", "b 5.5bb", "X": the first that fits counts.
const KINDS: [RegExp, ActionKind][] = [
  [/^r|raise/i, 'raise'],
  [/^b|bet/i, 'bet'],
  [/^x|check/i, 'check'],
  [/^c|call/i, 'call'],
  [/^f|fold/i, 'fold'],
  [/^a|all-?in/i, 'all-in'],
];
/**
 * The anchor binds only the single letter; the full word may stand anywhere, so "3-bet" is a bet.
 */
export const actionKind = (text = ''): ActionKind | null => KINDS.find(([pattern]) => pattern.test(text))?.[1] ?? null;

export const KIND_WORDS: Record<ActionKind, string> = {
  raise: 'Raise',
  bet: 'Bet',
  check: 'Check',
  call: 'Call',
  fold: 'Fold',
  'all-in': 'All-In',
};

/** "Raise 12", "Check". What nobody knows keeps its own name. */
export function actionLabel({ displayName, action, actionType, sizing }: DecisionAction): string {
  const text = displayName || action || actionType || '';
  const kind = actionKind(text);
  // Unknown text is returned as it came.
  if (!kind) return text;
  const size = sizing?.bb;
  if ((kind === 'bet' || kind === 'raise') && size) return `${KIND_WORDS[kind]} ${roundTo(Number(size), 1)}`;
  // Without a usable size, a number is taken from the text only if "bb" follows a digit: "b 5.5bb"
  // becomes "Bet 5.5", while "Bet 3.3" becomes just "Bet".
  const written = /\d\s*bb/i.test(text) && /\d+(?:\.\d+)?/.exec(text)?.[0];
  return written ? `${KIND_WORDS[kind]} ${written}` : KIND_WORDS[kind];
}

/** In percent. */
export const frequencyOf = ({ freq, frequency }: DecisionAction) => freq ?? frequency ?? 0;

/** What is done most, first. */
export const mostFrequent = (actions: readonly DecisionAction[], count: number) =>
  actions.toSorted((a, b) => frequencyOf(b) - frequencyOf(a)).slice(0, count);
