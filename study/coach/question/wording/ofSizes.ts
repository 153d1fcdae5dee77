import { isSizedAggression } from '../../../../poker/actionCodes';
import type { AskedSubject, CoachQuestion } from '../coachQuestion';
import { JUDGED } from '../coachQuestion';
import { SHOWN } from '../holdings';
import { OF_OWN_PLAY, type Reading } from './reading';

/** Up to which bet a call pays. */
const LARGEST_CALL: Partial<CoachQuestion> = {
  subject: 'sizing',
  isAboutOpponent: true,
  actions: ['call'],
  size: null,
  condition: null,
};

/** The answers to these say how much a play wins. */
const OF_WORTH: readonly AskedSubject[] = [...OF_OWN_PLAY, ...JUDGED, 'callWorth', 'asGood', 'source'];

const LINE =
  /\bwhere(?:['’]?s| is| are| exactly is)?\b[^?]*\b(?:line|limit|border(?:line)?|cut-?off|threshold|boundary|tipping point)\b|\b(?:where|when|at (?:what|which) point) (?:does|do|did|would|is|will) (?:it|this|that) (?:\w+ )?(?:turn|turns|become|change|flip|switch|start|stop)\w*\b[^?]*\b(?:call|fold)/i;

const OTHER_FIGURE =
  /\b(?:could|should|would|can) (?:it|that|this) (?:have been|be|rather be|better be) (\d+(?:\.\d+)?)(?! ?(?:%|x\b|times))/i;

/** "Tens call and queens 4-bet" */
const isOfHands = ({ holdings, preflop, streets, figures }: CoachQuestion) =>
  holdings.length > 0 || preflop !== null || (streets.includes('preflop') && figures.length === 0);

/** Bets and raises, and how large they are. The first that fits counts. */
export const OF_SIZES: readonly Reading[] = [
  // "Is 2bb on the flop dumb?" Who names a size asks about it.
  {
    said: /\bis (?:an? )?\d+(?:\.\d+)?(?: ?bbs?| blinds)?\b[^?]*\b(?:dumb|stupid|silly|bad|ok|okay|fine|good|right)\b/i,
    not: /\b(?:he|his|call|fold)\b/i,
    of: JUDGED,
    isMeant: ({ size, condition }) => size !== null && !condition,
    means: { subject: 'sizing', holdings: [] },
  },
  // "Should I have bet huge to get him out?"
  {
    said: /\bto (?:get|push|force|chase|drive|blow|scare|knock|make) (?:him|her|them|villain) (?:out|off|away|fold)\b/i,
    of: ['choice', 'sizing', 'comparison'],
    isMeant: ({ subject, size, isPast, actions, streets, condition }) =>
      (size !== null || subject === 'sizing') &&
      isPast &&
      actions.some(isSizedAggression) &&
      !streets.includes('preflop') &&
      condition === null,
    means: { subject: 'sizing', holdings: [SHOWN] },
  },
  // "How much must I bet to get KT to fold?", "What size does a king still pay?"
  {
    said: /\b(?:how (?:big|much|large|small)|(?:what|which) (?:\w+ )?siz(?:e|ing))\b[^?]*\b(?:fold|call|pay)/i,
    of: ['sizing', 'reply'],
    isMeant: ({ subject, holdings, condition, isAboutOpponent }) =>
      holdings.length > 0 && condition?.by !== 'opponent' && !(subject === 'sizing' && isAboutOpponent),
    means: (_, text) => ({
      subject: 'sizing',
      isAboutOpponent: false,
      actions: [/\bfold/i.test(text) ? 'fold' : 'call'],
      size: null,
      condition: null,
    }),
  },
  // "So 6 is a call and 16 is a fold, where's the line?" The answer tells it of the bet and of the hands.
  {
    said: LINE,
    not: /\b(?:(?:rais|check|jam|shov|open)\w*|[345]?-?bet(?:s|ting)?)\b/i,
    of: [...OF_WORTH, 'bettingRange', 'preflopRange', 'equity', 'unknown', 'turningPoint'],
    isMeant: (question, before) =>
      !isOfHands(question) && !(before && isOfHands(before) && before.streets.includes('preflop')),
    means: { ...LARGEST_CALL, holdings: [], streets: [] },
  },
  // "So tens call and queens 4-bet, where's the line?" All hands between them show it.
  { said: LINE, of: ['preflopRange'], isMeant: isOfHands, means: { holdings: [] } },
  // "And if he'd made it 10 instead of 18?" Both are bets of the street that is spoken of, unless it says otherwise.
  {
    said: /\bmade it \d+(?:\.\d+)?(?: ?bbs?)? (?:instead of|and not|not|rather than) \d/i,
    not: /\bpre|\b[345]-?bet|\bopen/i,
    isMeant: ({ condition, streets }) =>
      condition?.by === 'opponent' && condition.size !== null && !streets.includes('preflop'),
    means: ({ condition }) => ({ preflop: null, condition: { ...condition!, raise: null } }),
  },
  // "How much less would he have to bet?"
  {
    said: /\bhow much (?:less|smaller|cheaper|lower)\b[^?]*\b(?:he|she|they|villain|his|the bet)\b/i,
    not: /\b(?:i|me|my|win|wins|lose|loses|worth)\b/i,
    means: LARGEST_CALL,
  },
  // "How often must he fold for the all-in to be as good as the call?"
  {
    said: /\b(?:as good as|same as|equal(?: to)?|better than|match|beat)\b[^?]*\b(?:call|check)/i,
    of: ['neededFolds'],
    isMeant: ({ actions, condition }) => [...actions, condition?.action].some(type => type && isSizedAggression(type)),
    means: ({ actions, condition }, text) => ({
      subject: 'turningPoint',
      actions: [
        ...[...actions, ...(condition ? [condition.action] : [])].filter(isSizedAggression),
        /\bcheck/i.test(text) ? 'check' : 'call',
      ],
      condition: null,
      isAboutOpponent: false,
    }),
  },
  // "Ok, so 1bb. Is that a lot?"
  {
    said: /\b(?:is|was|are) (?:that|it|this|\d+(?:\.\d+)? ?(?:bbs?|big blinds?|blinds?)?) (?:even |really |actually )?(?:a lot|much|a big deal|big|significant|huge)\b|\d ?(?:bbs?|big blinds?|blinds?)\b[^?]*\b(?:who cares|(?:that|it)['’]?s (?:nothing|peanuts|not much)|a lot or)\b/i,
    not: /\b(?:he|his|him|bet|pot|stack|raise|size)\b|%/i,
    isMeant: ({ holdings, condition }, before) =>
      holdings.length === 0 &&
      !condition &&
      before !== null &&
      OF_WORTH.includes(before.subject) &&
      !before.isAboutOpponent,
    means: (_, __, before) => ({ subject: 'difference', actions: before!.actions, size: null }),
  },
  // "What would tip it towards a call, a smaller bet?", "How big a bet is too much for this hand?"
  {
    said: /\b(?:tip|tilt|swing|turn|make)s? (?:it|this|that|things)\b[^?]*\b(?:call|fold)\b[^?]*\b(?:size|smaller|bigger|larger)\b|\b(?:smaller|bigger|larger) (?:bet|size|raise)\b[^?]*\b(?:make|turn)s? (?:it|this|that)\b[^?]*\b(?:call|fold)\b|\b(?:bet|raise|size)\b[^?]*\btoo (?:big|much|large|expensive) (?:for (?:(?:this|that|my) hand|me)|to call)\b|\bat what (?:price|size|bet)\b/i,
    not: /\b(?:my|i) (?:\w+ )?(?:bet|raised?|size|sizing)\b/i,
    of: ['choice', 'comparison', 'sizing', 'mistakes', 'callWorth', 'reply', 'unknown'],
    means: LARGEST_CALL,
  },
  // "You said 15.8bb, what's the difference to 15?"
  {
    said: /\byou (?:just |also )?(?:said|told me|wrote)\b|\bdifference (?:to|between|from|with) (?:the )?\d/i,
    of: ['callWorth', 'choice', 'comparison', 'odds', 'equity', 'source'],
    isMeant: ({ figures, actions, condition }) =>
      figures.length > 1 && !condition && actions.every(type => type === 'call' || type === 'fold'),
    means: { subject: 'source', explained: 'callWorth', actions: [], size: null },
  },
  // "Is 2bb dumb when there's a flush draw?" It lies there, and says nothing of his own hand.
  {
    said: /\bthere ?(?:['’]?s|is|are|was|were) (?:an? |two |2 )?(?:flush|straight)?[- ]?draws?\b|\bdraws? (?:possible|out there|around|on (?:the )?(?:board|flop|turn))\b/i,
    of: ['choice', 'sizing', 'comparison'],
    isMeant: ({ holdings, isAboutOpponent }) =>
      !isAboutOpponent && holdings.length > 0 && holdings.every(one => one.endsWith('draw')),
    means: { holdings: [] },
  },
  // "Was it better to bet small or to check?"
  {
    said: /\bbet\b[^?]*\bor\b[^?]*\bcheck\b|\bcheck\b[^?]*\bor\b[^?]*\bbet\b/i,
    not: /\bwhy\b/i,
    of: ['choice', 'comparison'],
    isMeant: ({ size, isAboutOpponent }) => size !== null && !isAboutOpponent,
    means: (_, text) => ({
      subject: 'choice',
      actions: ['check', 'bet'],
      isPast: /\b(?:was|did|should i (?:have|of))\b/i.test(text),
    }),
  },
  // "Was my turn bet the right size?" wants to hear of the others, too.
  {
    said: /\b(?:right|good|ok(?:ay)?|correct|fine|bad|wrong) siz(?:e|ing)\b|\bsiz(?:e|ing)\b[^?]{0,20}\b(?:right|good|ok(?:ay)?|correct|fine|bad|wrong|off)\b/i,
    not: /\b(?:what|which|how)\b/i,
    of: [...JUDGED, 'sizing'],
    isMeant: ({ isAboutOpponent }) => !isAboutOpponent,
    means: ({ actions, size }, text) => ({
      subject: /\b(?:bad|wrong|off)\b/i.test(text) ? 'mistakes' : 'verdict',
      actions: actions.length > 0 ? actions : ['bet'],
      size: size ?? { than: 'larger' },
      isPast: true,
    }),
  },
  // "13 on the turn feels kinda small", "40 into what, sixty? Too much?"
  {
    said: /\b(?:too|kind(?:a| of)|a (?:little|bit|tad)|rather|pretty|(?:feels?|felt|seems?|looks?|looked)(?: (?:so|very|really))?) (?:small|big|large|tiny|huge|little|much|low|high|timid|weak|light)\b/i,
    not: /\b(?:why|if|he|his|him|he['’]?s|call(?:ing)?|fold(?:ing)?|to pay|than)\b/i,
    of: ['pot', 'comparison'],
    isMeant: ({ actions, figures, condition, holdings, streets }) =>
      figures.length > 0 &&
      !condition &&
      holdings.length === 0 &&
      !streets.includes('preflop') &&
      actions.every(isSizedAggression),
    means: ({ figures }) => ({
      subject: 'mistakes',
      actions: ['bet'],
      size: { bb: Number(figures[0]), unit: 'open' },
      isPast: true,
    }),
  },
  // "I made it 4 into a pot of 10. Could it be 8?"
  {
    said: OTHER_FIGURE,
    of: [...JUDGED, 'sizing', 'comparison', 'choice'],
    isMeant: ({ condition, isAboutOpponent, actions }) =>
      !condition && !isAboutOpponent && actions.length > 0 && actions.every(isSizedAggression),
    means: (_, text) => ({
      subject: 'sizing',
      size: { bb: Number(OTHER_FIGURE.exec(text)![1]), unit: 'open' },
      otherSize: null,
      isPast: true,
    }),
  },
  // "What is the reason for that size?"
  {
    said: /\breason\b[^?]*\bsiz(?:e|ing)\b|\bwhy (?:that|this) (?:size|sizing|much|amount)\b/i,
    of: ['sizing', 'comparison'],
    isMeant: ({ size, isAboutOpponent }) => size === null && !isAboutOpponent,
    means: { subject: 'sizing', size: { than: 'larger' } },
  },
  // "Why small, if they all win the same?"
  {
    said: /\bwhy (?:bet |go )?(?:small|big|large|little|tiny|huge)\b/i,
    of: ['comparison'],
    isMeant: ({ size }) => size !== null && 'than' in size,
    means: ({ size }) => ({
      subject: 'sizing',
      size: { than: size && 'than' in size && size.than === 'smaller' ? 'larger' : 'smaller' },
    }),
  },
];
