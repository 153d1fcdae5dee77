import { type ActionKind, actionKindOf, actionSizeOf, playOf } from '../../poker/actionCodes';
import { chipsToBb, formatBbShort } from '../../poker/numberFormats';

/** What somebody does. A check-raise is told only of a line. */
export type ActionNoun = ActionKind | 'check-raise';

export const isAggressiveKind = (kind: ActionNoun) => kind !== 'check' && kind !== 'call' && kind !== 'fold';

export const BASE_VERBS: Record<ActionNoun, string> = {
  check: 'check',
  bet: 'bet',
  raise: 'raise',
  call: 'call',
  fold: 'fold',
  'all-in': 'shove',
  'check-raise': 'check-raise',
};
export const PAST_TENSE: Record<ActionNoun, string> = {
  check: 'checked',
  bet: 'bet',
  raise: 'raised',
  call: 'called',
  fold: 'folded',
  'all-in': 'shoved',
  'check-raise': 'check-raised',
};

/** "raise to 10" becomes "raises to 10", unless several do it. */
export const thirdPerson = (phrase: string, isPlural = false) => (isPlural ? phrase : phrase.replace(/^[\w-]+/, '$&s'));

/** In big blinds, as a line is told: "3.3". Null where the code has no size. */
function sizeFromActionCode(code: string): string | null {
  const bb = chipsToBb(actionSizeOf(code));
  return bb > 0 && Number.isFinite(bb) ? String(Number(bb.toFixed(1))) : null;
}

/** "bet 3.3bb" */
export function actionCodeWords(code: string): string {
  const [kind, size] = [actionKindOf(code), sizeFromActionCode(code)];
  if (!size || !(kind === 'bet' || kind === 'raise')) return kind;
  return kind === 'bet' ? `bet ${size}bb` : `raise to ${size}bb`;
}

/** The pot of the solve and that of the hand, in big blinds. */
export type PotSizes = { tree: number | null; real: number | null };

/** "4.5bb", or "33% pot" where only the solve's pot is known. */
export function betSizeText(code: string, { tree, real }: PotSizes): string | null {
  const bb = chipsToBb(actionSizeOf(code));
  if (!tree || !(bb > 0) || !Number.isFinite(bb)) return null;
  return real ? formatBbShort((bb / tree) * real) : `${Math.round((bb / tree) * 100)}% pot`;
}

/** "bet 12bb", "raise to 30bb", "all-in", "call" */
export function mixRowLabel(code: string, isFacing: boolean, pots: PotSizes): string {
  const play = playOf(code, isFacing);
  if (actionKindOf(code) === 'all-in') return 'all-in';
  const size = play === 'bet' || play === 'raise' ? betSizeText(code, pots) : null;
  return size ? `${play} ${play === 'raise' ? 'to ' : ''}${size}` : play;
}

/** "bets 12bb", "moves all in" */
export const mixRowVerb = (label: string) => (label === 'all-in' ? 'moves all in' : thirdPerson(label));
