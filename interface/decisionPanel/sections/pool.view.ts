/*
 * Turns the pool data into the words and figures that the pool section shows. Tables map the short
 * codes of stances, confidences, sizes and actions to wording, and small functions apply them.
 * Codes without an entry don't throw: each function has something to fall back on. Nothing here
 * keeps state.
 */
import { roundTo } from '../../../figures/rounding';
import { mean } from '../../../figures/sums';
import type { DecisionPool } from '../../../study/decisionSnapshot';
import { capitalized } from '../../../words/forms';

export const POOL_STANCES: Partial<Record<string, { label: string; dot: string; advice: string }>> = {
  overfolds: {
    label: 'Over-folds',
    dot: 'bg-good',
    advice: 'Folds to it — a bluff check-raise prints',
  },
  sticky: {
    label: 'Calls too wide',
    dot: 'bg-caution',
    advice: 'Continues — check-raise for value, not as a bluff',
  },
  neutral: {
    label: 'Defends ~MDF',
    dot: 'bg-white/40',
    advice: 'Roughly break-even — not a clear bluff check-raise',
  },
};
export const CONFIDENCE_LABELS: Partial<Record<string, string>> = { high: 'High', med: 'Med', low: 'Low' };
/**
 * From best to worst. pressureView takes the first match, so the order decides the result.
 */
const CONFIDENCES = ['high', 'med', 'low'];

const SIZE_WORDS: Partial<Record<string, string>> = {
  small: '⅓ pot',
  half: '½ pot',
  big: 'big',
  pot: 'pot',
  overbet: 'overbet',
  allin: 'all-in',
};
const LINE_TOKENS: Partial<Record<string, string>> = {
  x: 'check',
  b: 'bet',
  c: 'call',
  r: 'raise',
  f: 'fold',
  xc: 'check-call',
  xr: 'check-raise',
  bc: 'bet-call',
  br: 'bet-raise',
  xb: 'check-bet',
};

/** "c-bet half" is "C-bet ½ pot". It follows "When you" or "your". */
export function actionPhrase(action = ''): string {
  if (!action) return 'bet';
  const words = action.trim().split(/\s+/);
  // A size counts as one only after another word: "bet big" is looked up by "big", while "pot"
  // alone stays "Pot".
  const size = words.length > 1 ? SIZE_WORDS[words.at(-1)!] : undefined;
  return capitalized(size ? `${words.slice(0, -1).join(' ')} ${size}` : words.join(' '));
}

/** "the turn pairs the board" is "Turn pairs the board". */
export const stripArticle = (text = '') => capitalized(text.replace(/^(?:an?|the)\s+/i, ''));

/** "x>xr" is "check › check-raise". Empty for a line of one street. */
export const formatLine = (line = '') =>
  line.includes('>')
    ? line
        .split('>')
        .map(token => LINE_TOKENS[token] ?? token)
        .join(' › ')
    : '';

/** The card in one line. */
export function poolPreview(pool: DecisionPool | null | undefined, poolRead: string | null | undefined): string | null {
  // The first part with something to tell wins: pressure, then check-raise, then showdown, and the
  // sentence last.
  const { pressure, checkRaise, showdown } = pool ?? {};
  const labelOf = (stance: string) => POOL_STANCES[stance]?.label ?? '';
  // The trim removes the leading space that an unknown stance, with its empty label, would leave.
  if (pressure?.stance) return `${labelOf(pressure.stance)} your ${actionPhrase(pressure.action)}`.trim();
  if (checkRaise?.stance) return `Check-raise — ${labelOf(checkRaise.stance).toLowerCase()}`;
  if (showdown?.strength) return `River bettor: ${showdown.strength}`;
  return poolRead || null;
}

type Pressure = NonNullable<DecisionPool['pressure']>;
/** What a slice can be cut by to be told as this board. */
const BOARD_CUT_DIMS = ['runout', 'board', 'suit', 'paired'];

/** Null where nothing is known of this board. */
export function pressureView({ onThisBoard = [] }: Pressure) {
  const [first] = onThisBoard;
  // Past this point the list has an entry, which Math.min and Math.max need: without any they
  // return infinities.
  if (!first) return null;
  const folds = onThisBoard.map(({ foldPct = 0 }) => foldPct);
  // Folds of 42, 55 and 48 read "42–55%" with the bar at 48, their rounded mean. Equal ends shrink
  // to one figure.
  const [least, most] = [Math.min(...folds), Math.max(...folds)];
  // If no slice is cut by one of these dimensions, the first slice lends its cut, so there is at
  // least one.
  const cuts = onThisBoard.filter(({ dim = '' }) => BOARD_CUT_DIMS.includes(dim));
  // The best confidence that any slice has: one "med" among several "low" gives "Med".
  const confidence = CONFIDENCES.find(one => onThisBoard.some(({ conf }) => conf === one)) ?? 'low';
  return {
    barPct: roundTo(mean(folds), 0),
    range: least === most ? `${least}%` : `${least}–${most}%`,
    cuts: (cuts.length > 0 ? cuts : [first]).map(({ cut }) => stripArticle(cut)),
    confidence: CONFIDENCE_LABELS[confidence]!,
  };
}
