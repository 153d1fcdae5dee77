import { timesOf } from './amounts';
import { SEAT, seatCalled } from './seatWords';
import type { ToldGame, ToldPlayer, ToldSeat, ToldStack } from './toldHand';

/** Notes what a description says about stacks, and answers the text without them: a stack must not be read as a bet. */
export function readStacks(text: string, game: ToldGame): string {
  const inBb = ({ amount, unit }: ToldStack) => (unit === 'bb' ? amount : game.blinds ? amount / game.blinds.bb : null);
  const isDeep = ([, stack]: readonly [ToldSeat, ToldStack]) => (inBb(stack) ?? stack.amount) > LARGEST_RAISE_BB;
  const unlisted = text.replace(LIST, (list, word: string | undefined) => {
    const told = [...list.matchAll(LISTED)].map(([, seat, amount]) => [seatCalled(seat!)!, stackIn(amount!)] as const);
    // "CO 2.5, BTN 8" are raises, "BB 55" may be his cards.
    const isSure = told.length > 1 && (told.every(isDeep) || !isRaising(told.map(([, stack]) => stack)));
    if ((!word && !isSure) || told.some(([, { amount }]) => amount === 0)) return list;
    for (const [seat, stack] of told) game.stacks[seat] = stack;
    return ' ';
  });
  const firstDeedAt = unlisted.search(FIRST_DEED);
  return unlisted.replace(AMOUNTS, (written, opening: string, amount: string, closing: string, at: number) => {
    const start = at + opening.length;
    const stack = stackIn(amount);
    if (stack.amount === 0) return written;
    const owner = ownerOf({
      before: LAST_SENTENCE.exec(unlisted.slice(Math.max(0, start - LONGEST_SENTENCE), start))![0],
      after: unlisted.slice(start + amount.length, start + amount.length + LONGEST_SENTENCE),
      bb: inBb(stack) ?? 0,
      isBare: /^\d{1,2}$/.test(amount),
      isNoHand: /[1-9][01]|1\d/.test(amount),
      isOpening: firstDeedAt < 0 || at < firstDeedAt,
    });
    if (owner === null) return written;
    if (owner === 'all') {
      // "40 deep". At a table whose blinds are told it may be money.
      const isDeep = stack.unit === null && !game.blinds && /^[- ]*deep/i.test(unlisted.slice(start + amount.length));
      game.stacks.all = isDeep ? { ...stack, unit: 'bb' } : stack;
    } else if (owner !== 'nobody') game.stacks[owner] = stack;
    return closing.endsWith(')') && !opening.startsWith('(') ? ' )' : ' ';
  });
}

/** "CO 2.5bb, BTN 8bb": each raise is far above the one before. Bare numbers may be raises whatever they are. */
const isRaising = (amounts: ToldStack[]) =>
  amounts.every(({ amount, unit }, i) => unit === null || i === 0 || amount >= LEAST_TIMES * amounts[i - 1]!.amount);
const LEAST_TIMES = 1.5;

/** What stands around an amount. */
type Place = {
  /** In the same sentence. */
  before: string;
  after: string;
  /** In big blinds. Zero where nobody has told the blinds. */
  bb: number;
  /** Without a unit it may be anything: cards, a bet, a number of players. */
  isBare: boolean;
  /** It can't be two cards. */
  isNoHand: boolean;
  /** Nobody has done more than fold. */
  isOpening: boolean;
};

/**
 * An amount belongs to what stands beside it: to a player or a seat, to everybody, or to what somebody does. Then it is a bet, and
 * the answer null.
 */
function ownerOf({ before, after, bb, isBare, isNoHand, isOpening }: Place): ToldPlayer | 'all' | 'nobody' | null {
  if (SHARED_BEHIND.test(after) || SHARED_BEFORE.test(before)) return 'all';
  // "BB has 30."
  if (isBare && isNoHand && HOLDS.test(before) && /^ *(?:[,.;)]|$)/.test(after)) return nearestIn(before);
  if (isBare) return DEEP_BEHIND.test(after) ? (HOLDS.test(before) ? nearestIn(before) : 'all') : null;
  if (POT_BEFORE.test(before) || /^ +more\b/i.test(after)) return null;
  // What is left on a later street tells nothing about the start.
  if (/^ +(?:behind|left)\b/i.test(after)) return isOpening ? 'all' : 'nobody';
  if (HOLDS.test(before)) return nearestIn(before);
  // "MTT, 3bb, UTG with K7s"
  if (bb < LEAST_STACK_BB && bb > 0)
    return isOpening && ALONE_BEFORE.test(before) && ALONE_BEHIND.test(after) ? 'all' : null;
  const isBeside = BESIDE.test(before) && (isOpening || bb >= 30 || DOES.test(after));
  if (isBeside) return nearestIn(before);
  if (DEEP_BEHIND.test(after)) return 'all';
  if (BET_BEFORE.test(before) || BET_BEHIND.test(after)) return null;
  if (WITH.test(before)) return nearestIn(before);
  const next = NEXT.exec(after);
  if (next) return seatCalled(next[1]!)!;
  return isOpening && bb > 0 ? 'all' : null;
}

/** Who has less is hardly told of: it is a bet. */
const LEAST_STACK_BB = 5;
const LARGEST_RAISE_BB = 12;
const LONGEST_SENTENCE = 200;
const LAST_SENTENCE = /(?:[^.;!?\n]|\.(?=\d))*$/;

/** The words with which a description begins to tell the play. */
export const DEED = '(?:raise|open|bet|call|fold|limp|jam|shove|check|flop|defend|squeeze|3b(?!b)|all.?in)';
const FIRST_DEED = new RegExp(DEED.replace('fold|', ''), 'i');
export const HOLDING = '[2-9TJQKA]{2}[so]?\\b';

const BB = '(?:bbs?|big blinds?|bigs|blinds)';
/** "$1,500", "25k", "40bb", as one group. */
export const AMOUNT = `((?<![\\w./+])(?:[$€£] ?)?\\d+(?:,\\d{3})*(?:\\.\\d+)?[km]?(?:[ -]?(?:${BB}|x|dollars|bucks|chips)(?!\\w)| ?[$€£])?(?![\\w%/+]|[.,]\\d|-(?:max|handed|way|bet|\\d)))`;
/** Alone in its brackets, or at the end of them: "BTN (32bb)", "hero (CO, 150bb)". */
const AMOUNTS = new RegExp(
  `(\\( *|, *(?=[^(),]*\\))|)${AMOUNT}( *\\)| +and(?= +(?:open[- ]?)?(?:moves|opens|raises|limps|jams|shoves|calls)\\b)|)`,
  'gi',
);
/** "Stacks: CO 100, BTN 45bb", "SB (15bb), BB (9bb)" */
const LIST = new RegExp(
  `(\\bstacks?(?: are| were)?:? +)?(?<!\\w)(?:${SEAT} \\(?${AMOUNT}\\)?(?:, | and |(?! ?\\w)))+`,
  'gi',
);
const LISTED = new RegExp(`(${SEAT}) \\(?${AMOUNT}`, 'gi');

const PERSON = `(?<!\\w)(?:i(?:['’]?(?:m|ve))?|hero|me|my|he|she|they|villain|opp(?:onent)?|fish|reg|whale|${SEAT})(?!\\w)`;
const ABOUT = '(?: +(?:about|around|only|just|roughly|exactly|an?|the))*';
const HAS = `(?:['’]s|am|is|was|have|has|had|got|start(?:s|ed)?(?: the hand)? with|sit(?:s|ting)?(?: on| with)?|playing|down to|at|with|w\\/|stack:?(?: of)?)(?!\\w)`;
const SHARED_BEFORE =
  /(?:\beff(?:ective)?\.?(?: stacks?)?|(?<!\bmy )\bstacks?|\bdepth|\bdeep(?:er)?|\bshallower)(?: +(?:is|are|was|were|of|at|with))*:? *$/i;
const SHARED_BEHIND = /^[- ]*(?:eff\b|effective|each\b)/i;
const DEEP_BEHIND = /^[- ]*(?:deep|(?:starting )?stacks?)\b/i;
const ALONE_BEFORE = /^[^a-z]*$/i;
const ALONE_BEHIND = new RegExp(`^ *(?:[,.;]|(?:in|on|at)\\b|${SEAT})`, 'i');
const POT_BEFORE = /\bpot(?: is| was| of|:)? *$/i;
const HOLDS = new RegExp(`(?:${PERSON}(?: *${HAS})+|\\bi['’]?ve)${ABOUT} *$|${PERSON}(?: *\\( *| *\\([^()]*, *)$`, 'i');
/** "Hero (SB) 12bb" */
const BESIDE = new RegExp(`${PERSON}\\)? *$`, 'i');
const DOES = /^ +(?:min-?)?(?:opens|raises|limps|jams|shoves|calls)\b/i;
/** "12bb CO jams", "13bb in the CO, 23bb BTN" */
const NEXT = new RegExp(
  `^ +(?:(?:in|on|at) +)?(?:the +)?(${SEAT})(?= +(?:min-?)?(?:opens|raises|limps|jams|shoves|calls)\\b| *(?:[,.;]|$))`,
  'i',
);
const BET_BEFORE = new RegExp(
  `(?:${DEED}[a-z]*(?: it)?|\\b(?:to|for|it|by|makes?|made|puts?(?: in)?|ships?|rips?))${ABOUT} *\\(?$`,
  'i',
);
const BET_BEHIND =
  /^ +(?:(?:open|re|over|check)-?)?(?:raise|open|[3-5]-?bet|c?-?bet|jam|shove|squeeze|all[- ]in|iso)\b/i;
/** "On the BTN with AJo and 30bb", "opens off 50bb". In "I 3-bet QQ 14bb" it is a bet. */
const WITH = new RegExp(
  `(?:\\b(?:with|w\\/|off|and(?: +${HAS})?)${ABOUT}|(?<!${DEED}[^,]*)\\b${HOLDING},?) *\\(?$`,
  'i',
);

/** The player or seat that is named last. */
function nearestIn(before: string): ToldPlayer {
  const person = [...before.matchAll(PEOPLE)].at(-1)?.[0] ?? 'i';
  if (/^(?:i|i['’]?(?:m|ve)|hero|me|my)$/i.test(person)) return 'hero';
  return seatCalled(person) ?? 'villain';
}
const PEOPLE = new RegExp(PERSON, 'gi');

/** "25k" are chips, which count like money. */
export function stackIn(text: string): ToldStack {
  const times = timesOf(/\d([km])/i.exec(text)?.[1]);
  const amount = Number.parseFloat(text.replace(/[^\d.]/g, '')) * times;
  const isMoney = times > 1 || /[$€£]|dollars|bucks|chips/i.test(text);
  return { amount, unit: isMoney ? 'money' : /[a-z]/i.test(text) ? 'bb' : null };
}
