import type { BettingStreet } from '../../../handHistory/handRecord';
import type { ActionKind } from '../../../poker/actionCodes';
import KNOWN from './data/knownWords.json';
import { readHoldings } from './holdings';

/** "If he bets pot": what a question takes for given, where the hand may have gone another way. */
export type Condition = Deed & {
  by: Actor;
  /** "If CO bets" */
  seat: string | null;
  /** "If I bet and he raises": what the player does before. */
  after: Deed | null;
  /** "He bets pot. Should I call?" tells what has happened. */
  isTold: boolean;
};
type Deed = {
  action: ActionKind;
  size: AskedSize | null;
  street: BettingStreet | null;
  /** "If he had shoved": in place of what was done. */
  isInstead: boolean;
};
type Actor = 'player' | 'opponent';
export type AskedSize = { potShare: number } | { bb: number } | { than: 'larger' | 'smaller' };

// After a number "bb" is a size.
const SEATS = '(?:utg(?:\\+\\d)?|lj|hj|mp|co|btn|sb|(?<!\\d ?)bb)';
const OPPONENT = `(?:he|${SEATS})`;
const PLAYER = '(?:i|we|you)';

/** A 3-bet is a raise. */
export const ACTIONS: [ActionKind, RegExp][] = [
  ['check', /\bcheck(?:s|ed|ing)?\b(?![- ]?rais)/],
  ['call', /\bcall(?:s|ed|ing)?\b/],
  ['fold', /\bfold(?:s|ed|ing)?\b/],
  ['bet', /(?<![3-6]-? ?)\bbet(?:s|ting)?\b|\boverbet/],
  ['raise', /\b(?:re-?|min-?)*rais(?:e|es|ed|ing)\b|\bcheck[- ]?rais|\b[3-6]-?bet/],
  ['all-in', /\ball[- ]?in\b|\bjam|\bshov|\bpush/],
];

export const STREETS: [BettingStreet, RegExp][] = [
  ['preflop', /\bpre-?(?:flop)?\b|before the flop|\b[34]-?bet(?!.*\b(?:flop|turn|river|changes?)\b)/],
  ['flop', /(?<!pre-?|before the )\bflop\b/],
  ['turn', /\bturn\b/],
  ['river', /\briver\b/],
];

/** All of a table's names that are said. */
export const found = <Name>(table: [Name, RegExp][], text: string) =>
  table.filter(([, said]) => said.test(text)).map(([name]) => name);

/** Words for a kind of player. No solve knows how these play: its opponent has no habits. */
const PLAYER_KIND =
  /\b(?:stations?|fish|fishy|whales?|nits?|maniacs?|lags?|tags?|rocks?|regs?|regulars?|beginners?|recreationals?|amateurs?|pros?)\b|\b(?:an?|most|some|good|bad|weak|strong|loose|tight|passive|aggressive|better|worse) (?:\w+ )?(?:players?|opponents?|villains?|people)\b|\b(?:somebody|someone|player) (?:who|that)\b|, who\b|\b(?:people|nobody|everybody|everyone|population|pool|field)\b|(?<!\d )\bplayers\b/;
/** Neither has it another hand or pot, a street that is still to come, or the price that the opponent gets. */
const OTHER_DECISION =
  /\b(?:next|last|previous) (?:streets?|hands?|time|session|orbit)\b|\b(?:give|lay|offer)(?:ing)? him\b|\bin an? [34]-?bet pot\b/;

const IF = '(?:if|when|after|once|unless|suppos(?:e|ing)|assum(?:e|ing)|imagin(?:e|ing)|in case|say)';
const REASON =
  '(?:because|since|as|given|considering|knowing|(?:i|we) (?:think|believe|guess|feel|know|suspect|expect|bet|am sure|have an? \\w+ that)|my (?:read|guess|feeling) is|(?:it )?(?:seems|looks|feels) like)';
const AND = '(?:and|but|so|then|now|also|that|like|even|maybe|probably|obviously)';

const BETWEEN_CLAUSES = new RegExp(
  ` ?[,;:] ?| -+ | (?=(?:if|unless) )| (?=(?:${AND} )*(?:${IF}|${REASON}) (?:that )?(?:${PLAYER}|${OPPONENT}|his) )| (?=(?:and|but) (?:then )?(?:${PLAYER}|${OPPONENT}) )`,
);
const CLAUSE = new RegExp(
  `^(?:${AND} )*(?<supposing>(?:${IF} (?:that )?)?)(?:(?:${AND}|${REASON}) )*(?:(?<opponent>he\\b|${SEATS}(?= (?:is|was|has|had|also|never|always|only|just|goes|[34]-?bet|\\w+(?:s|ed)\\b)))|(?<player>${PLAYER}\\b)|(?:his [\\w ]+ (?:is|are|was|were|seems?|looks?|makes?)\\b)) ?(?<deed>.*)`,
);
/** "If he bets what should I do": the question begins without a comma. */
const NEXT_QUESTION = new RegExp(
  ` (?:${AND} )*(?:(?:should|do|does|did|can|could|would|will|is|am|are) (?:${PLAYER}|he|it|this|that|my|an?|\\w+ing)\\b|(?:what|how|which|why)\\b|(?<!\\b(?:my|our|an?|the|to|half|sized|min|not|just|simply|only) )(?:call|fold|raise|check|bet|shove|jam)(?: or [\\w-]+)?$)`,
);

/** A bet that somebody answers, as in "to a raise" or "call a half pot bet". The other player has made it. */
const OBJECT =
  /\b(?:to|against|versus|vs\.?|call|calls|calling|facing) an? ((?:[\w%/.-]+ )*?(?:[3-6]-?bet|over-?bet|bet|raise|shove|jam|all[- ]?in))\b/;
/** "Call 50bb" */
const CALLED_SIZE = /\bcall(?:s|ed|ing)? (?:for |off )?\d+(?:\.\d+)? ?bbs?\b/;
/** "A raise over my bet" */
const OVER_OWN =
  /\b(?:to|over|against|on|with)? ?(?:my|our|your) (?:[\w%/.-]+ )*?((?:[3-6]-?)?bet|raise|shove|jam|check|all[- ]?in)\b/;
/** Told of the opponent, and known to the solve. */
const IN_SOLVE = /^has (?:the |a )?(?:range|nuts?) advantage$/;
const HIS_HAND = /\b(?:against|versus|vs\.?|beat|beating|him on) ((?:[\w'-]+ ?){1,3})/;

type Split = {
  /** The question without what it takes for given. */
  main: string;
  condition: Condition | null;
  /** It supposes something that no solve knows, as in "if he is tired". */
  isUnclear: boolean;
};

/** Takes plain words. */
export function splitCondition(text: string): Split {
  const main: string[] = [];
  let isUnclear = PLAYER_KIND.test(text) || OTHER_DECISION.test(text) || namesHand(HIS_HAND.exec(text)?.[1] ?? '');
  let condition: Condition | null = null;
  let own: Deed | null = null;
  let isSupposed = false;
  for (const clause of text.split(BETWEEN_CLAUSES)) {
    const { supposing, opponent, player, deed: told } = CLAUSE.exec(clause)?.groups ?? {};
    if (told === undefined) {
      if (/^(?:if|unless) /.test(clause))
        isUnclear = true; // "if the turn pairs"
      else main.push(clause);
      continue;
    }
    // "If I bet and he raises" supposes both.
    isSupposed = Boolean(supposing) || (isSupposed && clause.startsWith('and '));
    const end = NEXT_QUESTION.exec(told)?.index ?? told.length;
    const said = told.slice(0, end);
    const deed = deedIn(said, !isSupposed);
    const isOfPlayer = player !== undefined && (!isSupposed || namesHand(said));
    if (opponent && deed) {
      const seat = opponent === 'he' ? null : opponent.toUpperCase();
      condition = { by: 'opponent', seat, ...deed, after: own ?? answeredIn(said), isTold: !isSupposed };
    } else if (player && isSupposed && deed && !condition) own = deed;
    else if (isOfPlayer || IN_SOLVE.test(said)) {
      main.push(clause);
      continue;
    } else isUnclear = true;
    main.push(told.slice(end).trim());
  }
  const asked = main.filter(Boolean).join(', ');
  condition ??= own && { by: 'player', seat: null, ...own, after: null, isTold: false };
  const called = condition === null && CALLED_SIZE.exec(asked)?.[0];
  if (called) {
    const bet = { action: 'bet' as const, size: sizeIn(called), street: null, isInstead: false };
    condition = { by: 'opponent', seat: null, ...bet, after: null, isTold: true };
  }
  const [, object] = (!condition && OBJECT.exec(asked)) || [];
  const faced = object ? deedIn(object) : null;
  if (!object || !faced) return { main: asked, condition, isUnclear };
  const by = isAboutOpponent(asked) ? 'player' : 'opponent';
  condition = { by, seat: null, ...faced, after: null, isTold: false };
  return { main: asked.replace(object, ''), condition, isUnclear };
}

const namesHand = (text: string) => readHoldings(text).some(holding => holding !== 'nothing');

const ABOUT_OPPONENT = new RegExp(
  `\\b(?:do|does|did|will|would|can|could|should|is|are|has|was|must|if|that|what|hands?|much|often|likely|chances?|odds|bluffs) ${OPPONENT}\\b|\\b(?:is|are|was|were|does|did|about|which of) his\\b|\\b(?:bet|call|fold|pay|raise)s? (?:me|my)\\b|\\bbluffed\\b|\\b(?:mak|gett?)(?:e|ing)? him (?:to )?fold\\b|\\bof his \\w+ (?:is|are)\\b`,
);
export const isAboutOpponent = (text: string) => ABOUT_OPPONENT.test(text);

/** "He raises my bet" */
const answeredIn = (text: string) => deedIn(OVER_OWN.exec(text)?.[1] ?? '');

/** What may stand beside an action without changing it. */
const BESIDE_DEED = new Set(KNOWN.besideDeed.flatMap(line => line.split(' ')));

/** "Folds to 70% of raises" */
const HABIT = /(?:%|percent|pct) of (?!(?:the |a )?pot)/;

/** Null where it is no play, or not only that: "is tired", "calls too much". */
function deedIn(text: string, isTold = false): Deed | null {
  if (HABIT.test(text)) return null;
  const deed = text.replace(OVER_OWN, '').replace(/\bopen(?:s|ed)\b/, 'raises');
  const action = ACTIONS.findLast(([, said]) => said.test(deed))?.[0];
  const rest = ACTIONS.reduce((left, [, said]) => left.replace(new RegExp(`(?:${said.source})\\w*`, 'g'), ' '), deed);
  // "If he checks and then raises" is more than one answer of his.
  const isOneDeed = found(ACTIONS, deed).length === 1 || action === 'all-in';
  if (!action || !(isOneDeed || isTold) || (rest.match(/[a-z'$€£]+/g) ?? []).some(word => !BESIDE_DEED.has(word)))
    return null;
  return {
    action,
    size: sizeIn(deed),
    street: found(STREETS, deed)[0] ?? null,
    isInstead: /\bhad\b|instead/.test(deed),
  };
}

const SIZES: [said: RegExp, size: (match: RegExpExecArray) => AskedSize][] = [
  [/(\d+(?:\.\d+)?) ?bbs?\b/, ([, bb]) => ({ bb: Number(bb) })],
  [/(?:bet|rais)\w* (?:to )?(\d+(?:\.\d+)?)\b(?! ?[%/x]| percent)/, ([, bb]) => ({ bb: Number(bb) })],
  [/(\d+(?:\.\d+)?) ?(?:%|percent|pct)/, ([, percent]) => ({ potShare: Number(percent) / 100 })],
  [/(\d) ?\/ ?(\d)/, ([, over, under]) => ({ potShare: Number(over) / Number(under) })],
  [/(\d+(?:\.\d+)?) ?(?:x|times) (?:the )?pot/, ([, times]) => ({ potShare: Number(times) })],
  [/two[- ]thirds/, () => ({ potShare: 2 / 3 })],
  [/third/, () => ({ potShare: 1 / 3 })],
  [/quarter/, () => ({ potShare: 0.25 })],
  [/half/, () => ({ potShare: 0.5 })],
  [/over-?bet/, () => ({ potShare: 1.5 })],
  [/\bpot\b/, () => ({ potShare: 1 })],
  [/bigger|larger|\bbig\b|\blarge\b|\bmore\b/, () => ({ than: 'larger' })],
  [/smaller|\bsmall\b|\bless\b/, () => ({ than: 'smaller' })],
];

export function sizeIn(deed: string): AskedSize | null {
  for (const [said, size] of SIZES) {
    const match = said.exec(deed);
    if (match) return size(match);
  }
  return null;
}
