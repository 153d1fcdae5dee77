import type { ActionKind } from '../../poker/actionCodes';

/** "If he bets pot": what the question takes for given, where the hand may have gone another way. */
export type Condition = { by: Actor; action: ActionKind; size: AskedSize | null };
export type Actor = 'player' | 'opponent';
export type AskedSize = { potShare: number } | { bb: number } | { than: 'larger' | 'smaller' };

export const OPPONENT = '(?:(?:the |my )?(?:opponent|villain)|he|she|they|utg(?:\\+\\d)?|mp|lj|hj|co|btn|button|sb|bb)';

/** A 3-bet is a raise. */
export const ACTIONS: [ActionKind, RegExp][] = [
  ['check', /\bcheck(?:s|ed|ing)?\b(?![- ]?rais)/],
  ['call', /\bcall(?:s|ed|ing)?\b/],
  ['fold', /\bfold(?:s|ed|ing)?\b/],
  ['bet', /(?<![3-6]-? ?)\bbet(?:s|ting)?\b|\bbarrel|\boverbet/],
  ['raise', /\bre-?rais|\brais(?:e|es|ed|ing)\b|\bcheck[- ]?rais|\b[3-6]-?bet/],
  ['all-in', /\ball[- ]?in\b|\bjam|\bshov/],
];

const PLAYER = '(?:i|we|you)';
const CLAUSE = new RegExp(
  `(?:^|[ ,])(?:if|when|after) (?=(?:${PLAYER}|${OPPONENT}) )(?:(${PLAYER})|${OPPONENT}) ([^,]+?)(?:,|$)`,
);
/** A bet that somebody answers, as in "to a raise" or "call a half pot bet". The other player has made it. */
const OBJECT =
  /\b(?:to|against|versus|vs\.?|call|calls|facing) an? ((?:[\w%.-]+ )*?(?:[3-6]-?bet|over-?bet|bet|raise|shove|jam|all[- ]?in))\b/;
const UNKNOWN = /(?:^|[ ,])if \w/;
/** Words for a kind of player. No solve knows how these play: its opponent has no habits. */
const PLAYER_KIND =
  /\b(?:(?:calling )?stations?|fish|whales?|nits?|nitty|maniacs?|lags?|rocks?|regs?|regulars?|beginners?|recreationals?)\b|\b(?:loose|tight|passive|aggressive|weak|bad|good|strong|recreational) (?:players?|opponents?|villains?)\b|\b(?:somebody|someone|people|players?|opponents?|villains?) (?:who|that)\b/;
const HABIT = /\b(?:never|always|(?<!how )often|rarely|seldom|hardly|too \w+|a lot)\b/;

type Split = {
  /** The question without what it takes for given. */
  main: string;
  condition: Condition | null;
  /** It supposes something that no solve knows, as in "if he is tired". */
  isUnclear: boolean;
};

/** Texts come in small letters. */
export function splitCondition(text: string): Split {
  if (PLAYER_KIND.test(text)) return { main: text, condition: null, isUnclear: true };
  const clause = CLAUSE.exec(text);
  if (clause) {
    const [whole, player, deed] = clause;
    const condition = HABIT.test(deed!) ? null : conditionOf(deed!, player ? 'player' : 'opponent');
    return { main: text.replace(whole, ' ').trim(), condition, isUnclear: condition === null };
  }
  const object = OBJECT.exec(text);
  const condition = object && conditionOf(object[1]!, isAboutOpponent(text) ? 'player' : 'opponent');
  if (!condition) return { main: text, condition: null, isUnclear: UNKNOWN.test(text) };
  return { main: text.replace(object[1]!, ''), condition, isUnclear: false };
}

const ASKS_OPPONENT = new RegExp(
  `\\b(?:do|does|did|will|would|can|could|should|is|are|has) ${OPPONENT}\\b|\\b(?:hands|much|often) ${OPPONENT} `,
);
export const isAboutOpponent = (text: string) => ASKS_OPPONENT.test(text);

function conditionOf(deed: string, by: Actor): Condition | null {
  const action = ACTIONS.findLast(([, said]) => said.test(deed))?.[0];
  return action ? { by, action, size: sizeIn(deed) } : null;
}

const SIZES: [said: RegExp, size: (match: RegExpExecArray) => AskedSize][] = [
  [/(\d+(?:\.\d+)?) ?bbs?\b/, ([, bb]) => ({ bb: Number(bb) })],
  [/(\d+(?:\.\d+)?) ?(?:%|percent)/, ([, percent]) => ({ potShare: Number(percent) / 100 })],
  [/(\d) ?\/ ?(\d)/, ([, over, under]) => ({ potShare: Number(over) / Number(under) })],
  [/two[- ]thirds/, () => ({ potShare: 2 / 3 })],
  [/third/, () => ({ potShare: 1 / 3 })],
  [/quarter/, () => ({ potShare: 0.25 })],
  [/half/, () => ({ potShare: 0.5 })],
  [/over-?bet/, () => ({ potShare: 1.5 })],
  [/\bpot\b/, () => ({ potShare: 1 })],
  [/bigger|larger|\bbig\b|\blarge\b|\bmore\b/, () => ({ than: 'larger' })],
  [/smaller|\bsmall\b|\bless\b/, () => ({ than: 'smaller' })],
];

function sizeIn(deed: string): AskedSize | null {
  for (const [said, size] of SIZES) {
    const match = said.exec(deed);
    if (match) return size(match);
  }
  return null;
}
