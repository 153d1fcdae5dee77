import { isBetOrRaise } from '../../../poker/actionCodes';
import type { AskedSubject, CoachQuestion } from './coachQuestion';
import { hisRangeIn } from './hisRange';
import type { SaidQuestion } from './saidQuestions';

const FIRST_IN =
  /\bfold(?:s|ed)? (?:a?round )?to me\b|\bfirst (?:one )?in\b|\bnobody (?:has |had )?(?:opened|raised)\b/i;

/** "And from the cutoff, if it's folded to me?" */
const asFirstIn = (question: CoachQuestion): CoachQuestion =>
  question.preflop?.seat && question.preflop.raises === null && !question.condition && !question.isAboutOpponent
    ? { ...question, streets: ['preflop'], preflop: { ...question.preflop, raises: 0 } }
    : question;

/** "So was that bet bad?" wants no "no" that means "yes". */
const ASKS_FOR_FAULT =
  /\b(?:bad|wrong|mistake|dumb|stupid|terrible|awful|horrible|crazy|spewy|punt|chicken|coward\w*|greedy|nitty|silly|station|sticky|fishy|donkey|(?:burn|light|set)(?:ing|t)? money)\b/i;
const DENIED = /\b(?:not|no|never|isn['’]?t|wasn['’]?t)\b[^.?!]{0,20}\b(?:bad|wrong|terrible|dumb|mistake)\b/i;
/** "He only shoves the top 20%": before the flop the charts have an answer to that. */
const SHARE =
  /\b(?:only|just|top|best|like|plays?|shoves?|jams?|opens?|raises?)\b[^.?!]{0,30}?\b(\d{1,2}) ?(?:%|percent|pct)/i;

const SLOW_PLAY = /\bslow[- ]?play/i;
const OF_HANDS = /\b(?:%|percent) of (?:his |all )?hands\b|\bonly \d+ ?% of hands\b/i;

const FIGURE = /(?<![\w.])\d+(?:\.\d+)?(?![\d.]|-?bet)/g;

/** "How tight does he have to be for this to be a fold?" */
const WIDTH =
  /\bhow (?:tight|wide|loose)\b[^?]*\b(?:for|before|until|till)\b[^?]*\b(?:fold|call|muck|pays?|even)\b|\bfrom what (?:shov|jamm)ing\b/i;
const BEFORE_HIS_BET =
  /\bbefore (?:he|she|they|villain|the \w+|co|btn|sb|bb|utg) (?:bets?|jams?|jammed|shoves?|shoved|raises?|raised|leads?)\b/i;
const OF_OWN_PLAY: readonly AskedSubject[] = ['choice', 'comparison', 'frequency', 'options', 'sizing'];
const ANY_TWO = /\b(?:any (?:two|2)|100 ?%|every hand)\b/i;
const OF_HIS_RANGE: readonly AskedSubject[] = ['unknown', 'choice', 'equity', 'callWorth'];

const BEFORE_FLOP =
  /\bpre-?flop\b|\bbefore the flop\b|\b(?:call|fold)(?:ing|ed)?(?: (?:to|the|his|her|that|a)){0,2} [3-5][- ]?bet\b/i;

/** "Call with only nines??" wants the reason for what was said, whatever decision it was about. */
const isDoubt = ({ subject, isAboutOpponent, actions }: CoachQuestion, text: string) =>
  subject === 'comparison' && !isAboutOpponent && actions.length > 0 && DOUBT.test(text) && !WHAT_IF.test(text);
const REPEATED = /^(?:going |go )?(?:all[- ]?in|shove|jam|fold|call|raise|bet|check)\b[^?.!]{0,12}\?\?/i;
const DOUBT = /\?\?|^(?:really|seriously|wait|huh)\b/i;
const WHAT_IF = /\b(?:what|how) (?:if|about)\b|\bif i\b/i;

/** "What if he had 30bb?" */
const BOTH = /\b(?:me too|both|we|us|each)\b/i;
const HIS_STACK =
  /\b(?:he|she|they|villain|opponent|the (?:bb|sb|btn|button|blinds?|shover)) (?:only |just )?(?:had|has|have|was|is|sits?)\b/i;

const WHY_SIZE = /\bwhy (?:bet |go )?(?:small|big|large|little|tiny|huge)\b/i;
const ONLY_HAVE =
  /\bi(?:['’]ve)? (?:only|just) (?:have|had|got|get)\b|\bi(?:['’]ve)? (?:have|got) (?:only|nothing|just)\b/i;
const ON_AVERAGE = /\bon average\b|\bin the long run\b|\b(?:win|earn|make|made|won) me\b/i;
const SHOVE = /\b(?:jam|shove|push|all[- ]?in)\b/i;

/** "What do I take away from this?" "Did I play it badly, or was he lucky?" */
const WHOLE_HAND =
  /\b(?:what|how|anything|rule|lesson)\b[^?]*\b(?:next time|lessons?|learn|take ?away|take from (?:this|that|it)|remember|in (?:the )?future)\b|\b(?:or|just|only|was i|was (?:it|that|this))\b[^?]*\b(?:(?:un)?luck(?:y|ily)?|coolers?|coolered|bad beat|suck(?:ed)? ?out)\b/i;
const HIS_PLAY = /\b(?:did|does) (?:he|she|they|villain) (?:play|do)\b/i;
const OF_WHOLE_HAND: readonly AskedSubject[] = [
  ...(['unknown', 'mistakes', 'verdict', 'review', 'choice', 'reply', 'hisReason'] as const),
];
const MISTAKES_OF_ALL: Partial<CoachQuestion> = {
  subject: 'mistakes',
  streets: ['preflop', 'flop', 'turn', 'river'],
  holdings: [],
  actions: [],
  condition: null,
  size: null,
  isAboutOpponent: false,
};

/** A question with what its very words tell beside what the model has read. */
export function asWorded(read: CoachQuestion, text: string): CoachQuestion {
  const isHisDepth = read.depthBb !== null && HIS_STACK.test(text) && !BOTH.test(text);
  const told = FIRST_IN.test(text) ? asFirstIn(read) : read;
  const isNamed = told.streets.length === 0 && BEFORE_FLOP.test(text);
  const question: CoachQuestion = {
    ...told,
    streets: isNamed ? ['preflop'] : told.streets,
    isHisDepth,
    figures: text.match(FIGURE) ?? [],
  };
  if (question.subject === 'source') return question;
  // "All in?? Can't I just call?" repeats the advice, and supposes nothing.
  if (question.condition?.by === 'opponent' && REPEATED.test(text)) return { ...question, condition: null };
  if (isDoubt(question, text)) return { ...question, actions: [] };
  // Who slow-plays has checked or called.
  if (SLOW_PLAY.test(text) && question.isPast && question.actions.includes('check'))
    return { ...question, actions: [] };
  if (question.subject === 'verdict' && ASKS_FOR_FAULT.test(text) && !DENIED.test(text))
    return { ...question, subject: 'mistakes' };
  if (WIDTH.test(text)) return { ...question, subject: 'neededBluffs', actions: [], holdings: [], size: null };
  // "What does 14 do that 7 doesn't?"
  const isOfSizes = question.subject === 'comparison' && question.size && question.figures.length > 1;
  if (isOfSizes && question.actions.every(isBetOrRaise))
    return { ...question, subject: 'sizing', size: { than: 'larger' } };
  // "Why small, if they all win the same?"
  const { size } = question;
  if (question.subject === 'comparison' && size && 'than' in size && WHY_SIZE.test(text))
    return { ...question, subject: 'sizing', size: { than: size.than === 'smaller' ? 'larger' : 'smaller' } };
  // "Call with what? I only have a draw."
  if (question.subject === 'bettingRange' && ONLY_HAVE.test(text))
    return { ...question, subject: 'comparison', holdings: [] };
  // "How much did the call win me on average?"
  const isOfCall = question.actions.length === 1 && question.actions[0] === 'call' && !question.isAboutOpponent;
  if ((question.subject === 'mistakes' || question.subject === 'verdict') && isOfCall && ON_AVERAGE.test(text))
    return { ...question, subject: 'callWorth' };
  // "66% vs a jam, isn't that enough?"
  if (question.subject === 'neededFolds' && SHOVE.test(text)) return { ...question, actions: ['all-in'], size: null };
  // "Where did I punt it?" asks for the dearest play of all.
  const isOfDearest =
    question.subject === 'mistakes' &&
    question.streets.length + question.actions.length === 0 &&
    /\bwhere\b/i.test(text);
  if (isOfDearest || (OF_WHOLE_HAND.includes(question.subject) && WHOLE_HAND.test(text) && !HIS_PLAY.test(text)))
    return { ...question, ...MISTAKES_OF_ALL };
  // "What do I do before he bets?" is asked where a check was possible.
  const isEarlier =
    BEFORE_HIS_BET.test(text) && OF_OWN_PLAY.includes(question.subject) && !question.actions.includes('check');
  if (isEarlier) return { ...question, actions: [...question.actions, 'check'] };
  const hisRange = OF_HIS_RANGE.includes(question.subject) ? hisRangeIn(text) : null;
  if (hisRange) return { ...question, hisRange };
  // "And if he is tight, only 20% of hands?"
  const isOfShare = question.subject === 'unknown' || (question.subject === 'choice' && OF_HANDS.test(text));
  const share = isOfShare ? (ANY_TWO.test(text) ? 100 : SHARE.exec(text)?.[1]) : undefined;
  return share ? { ...question, subject: 'unknown', size: { potShare: Number(share) / 100, isOpen: true } } : question;
}

/** "No, the suited one" names a hand where one was spoken of, and "JhJs" is one wherever it stands. */
export const withSuits = (one: SaidQuestion, text: string): SaidQuestion =>
  (OF_RANGE.includes(one.subject) && OF_ONE_RANK.test(text)) ||
  (one.subject === 'again' && /\b(?:suited|off-?suit|unsuited)\b/i.test(text)) ||
  (['again', 'choice', 'comparison', 'frequency'].includes(one.subject) && TWO_CARDS.test(text))
    ? { ...one, hasHands: true }
    : one;
const OF_RANGE: readonly SaidQuestion['subject'][] = ['bettingRange', 'preflopRange'];
/** "Which kings do I fold?", "The worst ace that I can call with?" */
const OF_ONE_RANK = /\b(?:which|what|worst|weakest|lowest) (?:of my )?(?:ace|king|queen|jack|ten)s?\b/i;
const TWO_CARDS = /\b(?:10|[2-9TJQKA])[cdhs] ?(?:10|[2-9TJQKA])[cdhs]\b/;
