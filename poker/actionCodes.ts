import { capitalized } from '../words/forms';
import { formatSolverBb } from './numberFormats';

/**
 * A solver names an action by a code: "X" checks, "F" folds, "C" calls, "B 33" bets 33 chips, "R 90" raises to 90, "A" is
 * all-in. Some codes come with the verb as a word, "Bet 33", or with the size in another unit, "B 33%".
 */
const KINDS: Partial<Record<string, ActionKind>> = {
  X: 'check',
  F: 'fold',
  C: 'call',
  B: 'bet',
  R: 'raise',
  A: 'all-in',
};

/** What an action is, and the verb for it: "bet". */
export type ActionKind = Play | 'all-in';
/** What is done, whatever the size. An all-in is a bet, or against a bet a raise. */
export type Play = 'fold' | 'check' | 'call' | 'bet' | 'raise';

export const actionKindOf = (code: string): ActionKind => findActionKind(code)!;

/** The same for a text that may be none of these codes. */
export const findActionKind = (text: string | undefined): ActionKind | undefined => KINDS[text?.charAt(0) ?? ''];

export function playOf(code: string, isFacingBet: boolean): Play {
  if (isSizedAggression(code)) return isFacingBet ? 'raise' : 'bet';
  return actionKindOf(code) as Play;
}

/** An all-in is neither. */
export const isBetOrRaise = (code: string) => ['bet', 'raise'].includes(actionKindOf(code));

const THIRD_PERSON: Record<ActionKind, string> = {
  check: 'checks',
  call: 'calls',
  fold: 'folds',
  bet: 'bets',
  raise: 'raises',
  'all-in': 'goes all-in',
};

/** "bet 3.3bb" becomes "bets 3.3bb", "all-in" becomes "goes all-in". */
export const inThirdPerson = (words: string) =>
  words.replace(/^(check|call|fold|bet|raise|all-in)\b/, kind => THIRD_PERSON[kind as ActionKind]);

const PASSIVE_CODE = /^[XFC]$/;
const SIZING_CODE = /^(bet|b|raise|r|all-?in|a)(?:\s+([+-]?\d+(?:\.\d+)?))?$/i;

/** "Check", "Bet 3.3bb", "All-in". */
export function formatActionCode(code: string): string {
  if (PASSIVE_CODE.test(code)) return capitalized(actionKindOf(code));
  const [, verb, chips] = SIZING_CODE.exec(code) ?? [];
  if (!verb) return withVerbWord(code).trim();
  const word = capitalized(actionKindOf(verb.toUpperCase()));
  return chips ? `${word} ${formatSolverBb(Number(chips))}` : word;
}

/** In running text: "bet 3.3bb". */
export const actionWords = (code: string) => withoutTrailingZeros(formatActionCode(code)).toLowerCase();

/** The code by which the actions of one solve are compared: "bet 33", the number as it is written. */
export const rawActionKey = (code: string) =>
  (PASSIVE_CODE.test(code) ? actionKindOf(code) : withVerbWord(code)).toLowerCase().replace(/\s+/g, ' ').trim();

/** The same for actions of different writers: "B 33.0" and "B 033" are both "bet 33". */
export const actionKey = (code: string) =>
  rawActionKey(code).replace(/\d+(?:\.\d+)?/g, number => String(Number(number)));

/** A bet, a raise or an all-in. */
export const isSizedAggression = (code: string) => /^[bra]/i.test(code);

/** In chips. An all-in without an amount is larger than any bet. */
export function actionSizeOf(code: string): number {
  const [chips] = /\d+(?:\.\d+)?/.exec(code) ?? [];
  if (chips) return Number(chips);
  return /^a/i.test(code) ? Number.POSITIVE_INFINITY : 0;
}

/** The places of a menu's actions in the order of display: all-ins, bets and raises from large to small, the others. */
export function orderActionMenu(menu: readonly string[]): number[] {
  const groupOf = (code: string) => {
    const group = [/^a/i, /^[br]/i, /^[xc]/i].findIndex(pattern => pattern.test(code));
    return group < 0 ? 3 : group;
  };
  const sizeOf = (code: string) => (isSizedAggression(code) ? actionSizeOf(code) : 0);
  return [...menu.keys()].sort((a, b) => {
    const [codeA, codeB] = [menu[a]!, menu[b]!];
    return groupOf(codeA) - groupOf(codeB) || smallestFirst(sizeOf(codeB), sizeOf(codeA));
  });
}

export const sortActionMenu = (menu: readonly string[]) => orderActionMenu(menu).map(place => menu[place]!);

/** The label of a button in a row, which names the verb only once: "Check", "Bet 3.3bb", "10bb". */
export function shortActionLabel(code: string, position: number, row: readonly string[]): string {
  if (!isSizedAggression(code)) return formatActionCode(code);
  const words = withoutTrailingZeros(formatActionCode(code));
  const isVerbNamed = row.slice(0, position).some(isSizedAggression);
  return isVerbNamed ? words.replace(/^(Bet|Raise|All-in) /, '') : words;
}

/** Up to which part of the pot a bet is called so. */
const BET_SIZE_LIMITS = { small: 0.38, medium: 0.85, large: 1.1 };

/** For sentences: "a small bet", "the all-in". Without a size or a pot the action's own words. */
export function describeSizing(code: string, potChips: number): string {
  const words = formatActionCode(code);
  if (words.startsWith('All')) return 'the all-in';
  const potShare = actionSizeOf(code) / potChips;
  if (!(potChips > 0 && potShare > 0)) return words.toLowerCase();
  if (/^r/i.test(code)) return potShare <= 2.5 ? 'a small raise' : 'a big raise';
  if (potShare <= BET_SIZE_LIMITS.small) return 'a small bet';
  if (potShare <= BET_SIZE_LIMITS.medium) return 'a medium bet';
  return potShare <= BET_SIZE_LIMITS.large ? 'a pot-sized bet' : 'an overbet';
}

/** "B 33%" as "Bet 33%". */
const withVerbWord = (code: string) =>
  code
    .replace(/^B\s+/, 'Bet ')
    .replace(/^R\s+/, 'Raise ')
    .replace(/^A(\s+|$)/, 'All-in ');

/** "2.50" as "2.5" and "3.0" as "3", where a blank or nothing follows. */
const withoutTrailingZeros = (text: string) =>
  text.replace(/\.(\d*?)0+(?=\s|$)/g, (_, decimals) => (decimals ? `.${decimals}` : ''));

// Two all-ins without an amount are equally large, but infinity less infinity is no number.
const smallestFirst = (a: number, b: number) => a - b || 0;
