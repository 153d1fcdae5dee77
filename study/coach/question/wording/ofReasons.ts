import type { ActionKind } from '../../../../poker/actionCodes';
import type { AskedSubject, CoachQuestion } from '../coachQuestion';
import { JUDGED } from '../coachQuestion';
import { AFTER_FLOP, ANY_PLAY, OF_OWN_PLAY, type Reading, SEVERAL_TIMES } from './reading';

/** The answers to these say how often the solver does so. */
const OF_FREQUENCY: readonly AskedSubject[] = [...OF_OWN_PLAY, ...JUDGED, 'callWorth', 'asGood'];

const isOfOnePlay = ({ isAboutOpponent, condition, size }: CoachQuestion) =>
  !isAboutOpponent && condition === null && size === null;
const AGAINST: Partial<Record<string, ActionKind[]>> = {
  call: ['call', 'fold'],
  fold: ['call', 'fold'],
  check: ['check', 'bet'],
  bet: ['check', 'bet'],
  raise: ['call', 'raise'],
};

/** Whether a play is right, and why. The first that fits counts. */
export const OF_REASONS: readonly Reading[] = [
  // "Then why did I call the flop if I fold the turn anyway?"
  {
    said: /\b(?:why|the point)\b[^?]*\bcall(?:ed|ing)?\b[^?]*\b(?:if|when|just to|only to|and then) (?:i(?:['’]m| am)? )?(?:\w+ ){0,2}?(?:fold(?:ing)?|giv(?:e|ing) up)\b/i,
    of: ['comparison', 'choice', 'callWorth', ...JUDGED],
    isMeant: ({ condition, isAboutOpponent, streets }) => !isAboutOpponent && !condition && streets.length > 0,
    means: ({ streets }) => ({
      subject: 'comparison',
      actions: ['call'],
      streets: streets.slice(0, 1),
      condition: {
        ...{ by: 'player', action: 'fold', raise: null, size: null, street: null },
        ...{ isInstead: false, seat: null, after: null, isTold: false },
      },
    }),
  },
  // "You say that I gave nothing up, but a call wins 1.2bb. Which is it?", "0%, but it's no mistake?", "It's a mistake, but only 0.3bb?"
  {
    said: /\b(?:but|how|why|though|yet)\b[^?]*\b(?:no|not an?|isn['’]?t (?:that|it|this) an?|wasn['’]?t (?:that|it|this) an?) mistake\b|\b(?:g[ai]ve(?:s|n)? (?:nothing|anything|it) up|(?:no|an?|said|say|call it) mistake)\b[^?]*\b(?:but|yet|though)\b/i,
    of: ['source', 'comparison', 'callWorth', ...JUDGED],
    isMeant: ({ isAboutOpponent }, before) => !isAboutOpponent && before !== null,
    means: { subject: 'source', explained: 'asGood', isPast: true },
  },
  // "You said that the fold was right, and now it's a call. Which is it?"
  {
    said: /\bwhich (?:one )?is it\b|\byou (?:just )?(?:said|say|told me)\b[^?]*\b(?:but|and|yet) now\b|\bmake up your mind\b|\bcontradict/i,
    of: ['source', ...OF_OWN_PLAY, ...JUDGED],
    isMeant: ({ figures, holdings, size }) => figures.length + holdings.length === 0 && size === null,
    means: { subject: 'verdict', actions: ANY_PLAY, isPast: true, holdings: [], size: null, condition: null },
  },
  // "50 50? How do I know which one to do?"
  {
    said: /\bwhich (?:one )?(?:do i|to|should i) (?:do|pick|choose|take)\b|\bwhen do i (?:(?:do|pick|choose|take) which|pick|choose|prefer|rather)\b|\bwhich half\b|\bwhat\b[^?]*\bdepends?\b|\bdepends? on what\b|\bwhat (?:decides|tips|swings)\b|\bwhat would make (?:it|this|that) a (?:call|fold)\b|\bhow (?:do|would|should|can) i (?:decide|choose)\b/i,
    not: /\bsizes?\b/i,
    of: ['source', 'callWorth', 'preflopRange', 'bettingRange', ...OF_OWN_PLAY],
    isMeant: ({ condition }) => condition === null,
    means: { subject: 'turningPoint', actions: [], size: null },
  },
  // "Only 16%? What does it do the other times?"
  {
    said: /\b(?:other|remaining) (?:times?|\d+ ?%)|\brest of (?:the|its|his) time\b|\bwhat(?: else)? (?:do|does|would) (?:it|he|the solver|solver|they)\b[^?]*\b(?:then|instead|otherwise)\b/i,
    not: /\bif (?:i|he|she|they)\b|\bwhen i\b|\bdepend/i,
    of: ['reply', 'unknown', 'source', ...OF_OWN_PLAY],
    isMeant: ({ holdings, card }, before) =>
      holdings.length === 0 &&
      !card &&
      before !== null &&
      !before.isAboutOpponent &&
      OF_FREQUENCY.includes(before.subject),
    means: { subject: 'options', isAboutOpponent: false, actions: [], size: null, condition: null },
  },
  // "Only 0.2? So calling is fine, too?"
  {
    said: /\b(?:fine|ok(?:ay)?|alright|good|possible) (?:too|as well|also)\b|\balso (?:fine|ok(?:ay)?|good|alright|possible)\b|\bjust as good\b/i,
    of: [...OF_OWN_PLAY, ...JUDGED, 'callWorth'],
    isMeant: ({ subject, actions, condition, size, isPast }) =>
      actions.length === 1 && condition === null && size === null && !(isPast && JUDGED.includes(subject)),
    means: { subject: 'asGood', isPast: false },
  },
  // "Why call now if I have to fold the river anyway?" The bets to come are in what a call wins.
  {
    said: /\bwhy (?:should i |would i |do i |even )?call\b[^?]*\b(?:if|when|and)\b[^?]*\bfold/i,
    of: ['comparison'],
    isMeant: ({ isAboutOpponent, condition, holdings }) =>
      !isAboutOpponent && condition === null && holdings.length === 0,
    means: { subject: 'source', actions: ['call'], explained: 'callWorth' },
  },
  // "So slowplaying was right?" "Was it right to wait until the river with the raise?" That was on the first streets.
  {
    said: /\bslow[- ]?play|\bwait(?:ed|ing)? (?:until|till?) the river\b/i,
    of: ['comparison', 'choice', 'asGood', ...JUDGED],
    isMeant: ({ isPast, streets }, _, text) => isPast && (streets.length === 0 || /\bwait/i.test(text)),
    means: { subject: 'verdict', streets: ['flop', 'turn'], actions: ['check', 'call'], holdings: [], size: null },
  },
  // "Why not? Top pair is top pair." He speaks of his own hand.
  {
    said: /\b(\w+(?: \w+)?) (?:is|are) (?:still |just )?\1\b/i,
    of: ['comparison', 'choice'],
    isMeant: ({ isAboutOpponent }) => !isAboutOpponent,
    means: { holdings: [] },
  },
  // "Why did he check it twice?", "Why doesn't he raise before, only call and check?"
  {
    said: new RegExp(`${SEVERAL_TIMES.source}|\\b(?:earlier|before(?! the flop)|slow[- ]?play\\w*)\\b`, 'i'),
    of: ['hisReason'],
    isMeant: ({ streets, condition }) => streets.length === 0 && condition === null,
    means: ({ actions }, text) => ({
      streets: [...AFTER_FLOP],
      actions: actions.includes('check') && /\bcall/i.test(text) ? ['check', 'call'] : actions,
    }),
  },
  // "Call with only nines??" wants the reason for what was said, whatever decision it was about.
  {
    said: /\?\?|^(?:really|seriously|wait|huh)\b/i,
    not: /\b(?:what|how) (?:if|about)\b|\bif i\b/i,
    of: ['comparison'],
    isMeant: ({ isAboutOpponent, actions }) => !isAboutOpponent && actions.length > 0,
    means: { actions: [] },
  },
  // "How much did the call win me on average?"
  {
    said: /\bon average\b|\bin the long run\b|\b(?:win|earn|make|made|won) me\b/i,
    of: JUDGED,
    isMeant: ({ actions, isAboutOpponent }) => actions.join() === 'call' && !isAboutOpponent,
    means: { subject: 'callWorth' },
  },
  // "So was that bet bad?" wants no "no" that means "yes".
  {
    said: /\b(?:bad|wrong|mistake|lost (?:money|value|chips)|misplayed|messed up|dumb|stupid|terrible|awful|horrible|crazy|spewy|punt|chicken|coward\w*|greedy|nitty|silly|loose|optimistic|station|sticky|fishy|donkey|(?:burn|light|set)(?:ing|t)? money)\b/i,
    not: /\b(?:not|no|never|isn['’]?t|wasn['’]?t)\b[^.?!]{0,20}\b(?:bad|wrong|terrible|dumb|mistake)\b/i,
    of: ['verdict'],
    means: { subject: 'mistakes' },
  },
  // "66% vs a jam, isn't that enough?"
  {
    said: /\b(?:jam|shove|push|all[- ]?in)\b/i,
    of: ['neededFolds'],
    means: { actions: ['all-in'], size: null },
  },
  // "Why bet if I fold to a raise anyway?"
  {
    said: /\bfold(?:ing)? to (?:a|his|any|the) (?:raise|shove|jam)\b[^?]*\bwhy\b|\bwhy\b[^?]*\bfold(?:ing)? to (?:a|his|any|the) (?:raise|shove|jam)\b/i,
    of: ['comparison'],
    isMeant: ({ actions, isAboutOpponent }) => !isAboutOpponent && actions.join() === 'bet',
    means: { actions: ['bet', 'check'], size: null, condition: null },
  },
  // "Why do I only call with a set?", "What do I lose by just calling?"
  {
    said: /\b(?:only|just) (?:an? )?call/i,
    of: ['comparison'],
    isMeant: question => isOfOnePlay(question) && question.actions.join() === 'call',
    means: { actions: ['call', 'raise'] },
  },
  // "How close was it?", "By how much?", "What do I lose if I give up?" measures a play by the one that stands against it.
  {
    said: /\bhow close\b|\bby how (?:much|many)\b|\bhow much (?:better|worse)\b|\b(?:how much|what)\b[^?]*\b(?:lose|cost|give up|gain)\b/i,
    of: ['comparison'],
    isMeant: question => isOfOnePlay(question) && question.actions.join() in AGAINST,
    means: ({ actions }) => ({ actions: AGAINST[actions.join()]! }),
  },
];
