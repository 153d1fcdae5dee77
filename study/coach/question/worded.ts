import type { BettingStreet } from '../../../handHistory/handRecord';
import { type ActionKind, isSizedAggression } from '../../../poker/actionCodes';
import type { AskedSubject, CoachQuestion } from './coachQuestion';
import { hisRangeIn } from './hisRange';
import { isKind, OWN_HAND, readHoldings, SHOWN } from './holdings';
import type { SaidQuestion } from './saidQuestions';
import type { AskedSize } from './sizes';
import { talkQuestion } from './talk';

/** What some words mean, whatever else the model has read beside them. */
type Reading = {
  said: RegExp;
  /** Words that turn it around. */
  not?: RegExp;
  /** Any subject, where none is named. */
  of?: readonly AskedSubject[];
  isMeant?: (question: CoachQuestion) => boolean;
  means: Partial<CoachQuestion> | ((question: CoachQuestion, text: string) => Partial<CoachQuestion>);
};

const OF_OWN_PLAY: readonly AskedSubject[] = ['choice', 'comparison', 'frequency', 'options', 'sizing'];
const OF_ANY_PLAY: readonly AskedSubject[] = [
  ...(['unknown', 'mistakes', 'verdict', 'review', 'choice', 'reply', 'hisReason'] as const),
];
const OF_LUCK: readonly AskedSubject[] = [...OF_ANY_PLAY, 'nextCards', 'equity'];
const JUDGED: readonly AskedSubject[] = ['mistakes', 'verdict'];
const AFTER_FLOP: readonly BettingStreet[] = ['flop', 'turn', 'river'];
const ANY_PLAY: ActionKind[] = ['check', 'call', 'fold', 'bet', 'raise'];
const MISTAKES_OF_ALL: Partial<CoachQuestion> = {
  subject: 'mistakes',
  streets: ['preflop', 'flop', 'turn', 'river'],
  holdings: [],
  actions: [],
  condition: null,
  size: null,
  isAboutOpponent: false,
};

/** A text with each of these in it, in any order. */
const withEach = (...words: string[]) => new RegExp(words.map(one => `(?=.*\\b(?:${one})\\b)`).join(''), 'i');

const OF_STACKS: Partial<CoachQuestion> = {
  streets: ['preflop'],
  size: null,
  isPast: false,
  isAboutOpponent: false,
  condition: null,
  seat: null,
  preflop: null,
  depthBb: null,
  isOfStacks: true,
};

/** Up to which bet a call pays. */
const LARGEST_CALL: Partial<CoachQuestion> = {
  subject: 'sizing',
  isAboutOpponent: true,
  actions: ['call'],
  size: null,
  condition: null,
};

/** The first that fits counts. */
const READINGS: readonly Reading[] = [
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
  // "So next time bet the flop smaller or just check?"
  {
    said: /\bnext time\b[^?]*\bor\b/i,
    of: ['unknown'],
    means: (_, text) => ({
      subject: 'choice',
      actions: ANY_PLAY.filter(play => new RegExp(`\\b${play}`, 'i').test(text)),
      streets: AFTER_FLOP.filter(street => new RegExp(`\\b${street}\\b`, 'i').test(text)),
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
  // "Why not the small one?"
  {
    said: /\bwhy not (?:the |a )?(?:small|big|large|tiny|huge)\w*(?: (?:one|size|bet|raise))?\b/i,
    of: ['comparison', 'hisReason'],
    isMeant: ({ actions, isAboutOpponent }) => !isAboutOpponent || !actions.some(isSizedAggression),
    means: (_, text) => ({
      subject: 'sizing',
      isAboutOpponent: false,
      holdings: [],
      actions: ['bet'],
      size: { than: /\bwhy not (?:the |a )?(?:small|tiny)/i.test(text) ? 'smaller' : 'larger' },
    }),
  },
  // "What does the extra 2bb do for me?"
  {
    said: /\b(?:extra|additional)\b/i,
    of: ['comparison'],
    isMeant: ({ size, actions }) => size !== null && actions.every(isSizedAggression),
    means: { subject: 'sizing', size: { than: 'larger' } },
  },
  // "Did he play it well, or was he lucky?" All that he did with the hand that he showed is told.
  {
    said: /\b(?:did|was|were|is) (?:he|she|they|villain)\b[^?]*\b(?:play(?:ed)? (?:it |that |this )?(?:well|ok(?:ay)?|good|right|bad(?:ly)?|fine|correctly)|punt(?:ed|ing)?|crazy|an idiot|(?:make|made) a mistake)\b|\b(?:call|shove|jam|bet|raise|all[- ]?in|play) (?:by|from) (?:him|her|them|villain)\b|\bhis (?:call|shove|jam|bet|raise|all[- ]?in|play)\b[^?]*\b(?:right|wrong|ok(?:ay)?|good|bad|mistake|crazy|stupid|correct)\b/i,
    not: /\bshould i\b|\bif i\b/i,
    isMeant: ({ condition }) => condition === null || condition.isTold,
    means: ({ streets }) => ({
      ...MISTAKES_OF_ALL,
      // "Was his call pre ok?"
      streets: streets.join() === 'preflop' ? streets : MISTAKES_OF_ALL.streets,
      subject: 'reply',
      holdings: [SHOWN],
      isAboutOpponent: true,
      preflop: null,
      seat: null,
    }),
  },
  // "How many blinds until I stop shoving this?" "What's the least I need to open small instead?"
  {
    said: withEach(
      'how (?:many|much) (?:bbs?|big ?blinds?|blinds?|bigs?|chips)|how (?:deep|short)|(?:what|which|deepest|biggest|largest|max|smallest) (?:stack|depth)|least i need|when (?:do|does|should|would) (?:i|it|this) (?:stop|start)',
      'up to|from|before|until|till?|still|stop|start|limit|instead|better|deepest|max|good|ok(?:ay)?|fine|profitable',
      'shov\\w*|jam\\w*|push\\w*|all[- ]?in|rip\\w*|stick it in|call (?:that|it) off|call (?:that|this|his|a)|open(?:ing)? small|raise small|min-?raise',
    ),
    not: /\b(?:he|she|they|win|won|lose|lost|cost|earn|difference|pot|flop|turn|river)\b/i,
    means: { ...OF_STACKS, subject: 'choice', actions: ['all-in'] },
  },
  // "Was jamming better than the minraise?" asks for both.
  {
    said: withEach(
      'shov\\w*|jam\\w*|push\\w*|all[- ]?in|rip\\w*',
      'min-?rais\\w*|small rais\\w*|rais\\w* small',
      'better|worse|over|vs|versus|or',
    ),
    not: /\bif (?:he|she|they|somebody|someone|anyone|i)\b|\b(?:flop|turn|river)\b/i,
    means: {
      subject: 'choice',
      isAboutOpponent: false,
      isOfStacks: false,
      actions: ['raise', 'all-in'],
      size: { than: 'smaller' },
      condition: null,
      isPast: false,
    },
  },
  // "And if I was sitting further up, like first to act?"
  {
    said: /\b(?:first to act|(?:further|farther) up|earl(?:y|ier) (?:position|seat))\b/i,
    not: /\b(?:utg|lj|lojack|mp|hj|hijack|co|cut-?off|btn|button|sb|bb|blinds?)\b/i,
    isMeant: ({ preflop, isAboutOpponent }) => Boolean(preflop?.seat) && !isAboutOpponent,
    means: ({ preflop }) => ({ seat: 'UTG', preflop: preflop && { ...preflop, seat: 'UTG' } }),
  },
  // "Are sixes in his range before the flop at all?"
  {
    said: /\b(?:in|part of) (?:his|her|their) (?:\w+ )?range\b/i,
    of: ['preflopRange', 'opponentRange'],
    isMeant: ({ holdings, streets }) => holdings.length > 0 && streets.join() === 'preflop',
    means: { subject: 'reply', isAboutOpponent: true },
  },
  // "What would I need for him to fold more?"
  {
    said: /\b(?:what|how)\b[^?]*\b(?:need|make|get|gets|makes)\b[^?]*\bfold (?:more|wider)\b/i,
    of: ['neededFolds', 'reply', 'hisReason'],
    means: { isOfStacks: true },
  },
  // "Was his bet too big?" His usual sizes tell.
  {
    said: /\bhis (?:bet|raise)\b[^?]*\btoo (?:big|small|much|little)\b/i,
    means: { subject: 'reply', isAboutOpponent: true, holdings: [], size: null, condition: null },
  },
  // "What do I take away from this?"
  {
    said: /\b(?:what|how|anything|rule|lesson)\b[^?]*\b(?:next time|lessons?|learn|take ?away|take from (?:this|that|it)|remember|in (?:the )?future)\b|\bnext time\b[^?]*\bagain\b/i,
    of: OF_ANY_PLAY,
    means: MISTAKES_OF_ALL,
  },
  // "How would you play it, street by street?"
  {
    said: /\bstreet by street\b|\b(?:each|every) street\b|\bhow (?:would|should) (?:you|i) have played (?:this|that|the) (?:whole )?hand\b/i,
    not: /\b(?:pre-?flop|flop|turn|river)\b/i,
    of: OF_ANY_PLAY,
    isMeant: ({ holdings }) => holdings.length === 0,
    means: { ...MISTAKES_OF_ALL, subject: 'choice', isPast: false },
  },
  // "So he just got lucky on the last card?"
  {
    said: /\b(?:he|she|they|villain)\b[^?]*\b(?:lucky|luck(?:ed)? out|suck(?:ed)? ?out|binked|spiked)\b[^?]*\b(?:last card|river|turn|end)\b/i,
    not: /\bi (?:play|did|do)\b|\bouts\b/i,
    of: [...OF_LUCK, 'opponentRange', 'standing', 'bluffs'],
    means: talkQuestion({ ofHand: 'luck' }),
  },
  // "Did I play it badly, or was he lucky?"
  {
    said: /\b(?:or|just|only|was i|was (?:it|that|this))\b[^?]*\b(?:(?:un)?luck(?:y|ily)?|coolers?|coolered|bad beat|suck(?:ed)? ?out)\b/i,
    not: /\b(?:did|does) (?:he|she|they|villain) (?:play|do)\b/i,
    of: OF_LUCK,
    // "Was the last call good or just luck?" is about that call.
    isMeant: ({ streets, actions }) => streets.length !== 1 || actions.length === 0,
    means: MISTAKES_OF_ALL,
  },
  // "Could I have lost less?"
  {
    said: /\b(?:lost|lose|losing) less\b|\b(?:got|get|gotten|getting|way)\b[^?]{0,12}(?:out|away|off)\b[^?]{0,20}\bcheaper\b|\bsaved? (?:myself )?(?:some|any|a few) (?:money|chips|blinds|bbs?)\b/i,
    not: /\b(?:small(?:er)?|check|call|fold|bet|rais)/i,
    of: [...OF_LUCK, ...OF_OWN_PLAY],
    isMeant: ({ condition, depthBb, isAboutOpponent }) => !condition && !depthBb && !isAboutOpponent,
    means: talkQuestion({ ofHand: 'cheaper' }),
  },
  // "All my mistakes added up?"
  {
    said: /\bin total\b|\btotal (?:damage|cost|loss)\b|\bal(?:l |l)?together\b|\badded up\b|\badd (?:it|them|that|everything) (?:all )?up\b/i,
    of: JUDGED,
    isMeant: ({ size }) => size === null,
    means: talkQuestion({ ofHand: 'givenUp' }),
  },
  {
    said: /\b(?:won|win) more with (?:this|that|it)\b/i,
    of: OF_ANY_PLAY,
    means: MISTAKES_OF_ALL,
  },
  // "And if he has AK, do I still call?"
  {
    said: /\b(?:if|and|but) (?:he|she|they|villain) (?:(?:could|might|may) have|has|had|have|holds?|got)\b/i,
    of: [...OF_OWN_PLAY, ...JUDGED, 'callWorth', 'nextCards', 'opponentRange', 'unknown'],
    isMeant: ({ holdings, preflop }) => holdings.length > 0 && preflop === null,
    means: { subject: 'equity', actions: [], condition: null },
  },
  // "What do you mean by strong hands alone?"
  {
    said: /\bstrong hands alone\b|\bmean by (?:the )?strong hands\b|\b(?:what|which) are (?:the|these|those|his) strong hands\b/i,
    not: /\bbeats? (?:me|mine)\b/i,
    of: ['source', 'unknown', 'bettingRange', 'replyHands', 'standing'],
    means: { subject: 'opponentRange', isAboutOpponent: true, actions: [], holdings: [], condition: null },
  },
  // "Did I play it ok apart from the river?"
  {
    said: /\b(?:apart from|except(?: for)?|besides|other than) the (?:river|turn|flop)\b/i,
    of: JUDGED,
    isMeant: ({ streets }) => streets.length === 1,
    means: ({ streets }) => ({ streets: AFTER_FLOP.filter(street => !streets.includes(street)), actions: [] }),
  },
  // "How do I know when to fire the turn and when to check?" The hands that do so tell it.
  {
    said: /\bhow do i know when\b|\bwhen is (?:it|that|this) (?:right|good|correct|ok)\b/i,
    of: ['choice', 'comparison', 'frequency'],
    means: { subject: 'bettingRange', holdings: [], condition: null },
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
    said: /\bwhich (?:one )?(?:do i|to|should i) (?:do|pick|choose|take)\b|\bwhen do i (?:do|pick|choose|take) which\b|\bwhat\b[^?]*\bdepends?\b|\bdepends? on what\b|\bwhat (?:decides|tips|swings)\b|\bwhat would make (?:it|this|that) a (?:call|fold)\b|\bhow (?:do|would|should|can) i (?:decide|choose)\b/i,
    not: /\bsizes?\b/i,
    of: ['source', 'callWorth', ...OF_OWN_PLAY],
    isMeant: ({ condition }) => condition === null,
    means: { subject: 'turningPoint', actions: [], size: null },
  },
  // "Which bluffs is he missing for a call?"
  {
    said: /\bbluffs?\b[^?]*\b(?:missing|lack)|\b(?:missing|lack)[^?]*\bbluffs?\b/i,
    of: ['bluffs', 'neededBluffs', 'bettingRange', 'replyHands'],
    means: { subject: 'turningPoint', actions: [], isAboutOpponent: true },
  },
  // "Only 0.2? So calling is fine, too?"
  {
    said: /\b(?:fine|ok(?:ay)?|alright|good|possible) (?:too|as well|also)\b|\balso (?:fine|ok(?:ay)?|good|alright|possible)\b|\bjust as good\b/i,
    of: [...OF_OWN_PLAY, ...JUDGED, 'callWorth'],
    isMeant: ({ subject, actions, condition, size, isPast }) =>
      actions.length === 1 && condition === null && size === null && !(isPast && JUDGED.includes(subject)),
    means: { subject: 'asGood', isPast: false },
  },
  // "Why fold if I have 46% and only need 33?"
  {
    said: /\bwhy\b[^?]*\d[^?]*\bneed/i,
    of: ['source'],
    means: { subject: 'comparison' },
  },
  // "43% fold, why isn't that enough?"
  {
    said: /\bwhy (?:is|was)n['’]?t (?:that|it|this) enough\b|\bfigures? (?:come|came) about\b/i,
    of: ['comparison'],
    means: { subject: 'source' },
  },
  // "He had the ace. But why is checking wrong?" The check was the player's.
  {
    said: /\bwhy (?:is|was) (?:(?:check|bet|call|fold|rais)ing|(?:the|my|a) (?:check|bet|call|fold|raise))\b[^?]*\b(?:wrong|bad|worse|mistake|better|good|right)\b/i,
    not: /\bwhy\b[^?]*\b(?:he|his|him|she|her|they|their|villain)\b/i,
    of: ['hisReason'],
    means: { subject: 'comparison', isAboutOpponent: false },
  },
  // "I bet though better hands call? Why?"
  {
    said: /\bbetter (?:hands? |ones? )?(?:would )?calls?\b[^.]*\bwhy\b|\bwhy\b[^.]*\bbetter (?:hands? |ones? )?(?:would )?calls?\b/i,
    of: ['standing'],
    means: { subject: 'comparison', actions: ['bet'], isAboutOpponent: false, condition: null },
  },
  // "Bottom pair?? Is that a bluff?", "Was my bet for value or a bluff?"
  {
    said: /\b(?:is|was|isn['’]?t|wasn['’]?t) (?!there)(?:[\w-]+ ){1,5}?(?:an? |for )(?:thin |pure |semi-?)?(?:bluff|value)(?: ?bet)?\b(?!-? ?catch)|\b(?:bluff(?:ing)?|value(?: ?bet(?:ting)?)?) or (?:(?:as|is it|just|for|an?) )*(?:bluff|value)/i,
    not: /\b(?:he|his|him|they|their|villain|which|what|how|why|always|good|better|best|worth|spot|fold|call|catch\w*)\b/i,
    of: ['valueBets', 'bluffs', 'comparison', 'choice', 'frequency', 'unknown', 'verdict', 'mistakes', 'standing'],
    means: ({ holdings, actions, condition, size }) => ({
      subject: 'valueBets',
      isAboutOpponent: false,
      actions: [...actions, condition?.action].includes('all-in') ? ['all-in'] : [],
      condition: null,
      size: size ?? condition?.size ?? null,
      holdings: holdings.length > 0 ? holdings : [OWN_HAND],
    }),
  },
  // "When do I fold top pair?" Its hands are told one by one.
  {
    said: /\bwhen (?:do|should|can|must|would) (?:i|we|you)\b/i,
    of: ['choice'],
    isMeant: ({ holdings, actions, card }) =>
      card === null && actions.length > 0 && holdings.length > 0 && holdings.every(isKind),
    means: { subject: 'frequency' },
  },
  // "If I check the river and he bets?" The check is on the river, too.
  {
    said: /\b(?:check|call)(?:ing)?(?: (?:back|behind))?(?: on)?(?: the)? river\b/i,
    isMeant: ({ condition }) => condition?.by === 'opponent' && condition.after?.street === null,
    means: ({ condition }) => ({
      streets: ['river'],
      condition: { ...condition!, street: 'river', after: { ...condition!.after!, street: 'river' } },
    }),
  },
  // "Does it matter that I have hearts, and there is one heart out there?"
  {
    said: /\bback[- ]?door\b|\b(?:one|1|a single|only a|another) (?:heart|spade|club|diamond) (?:is )?(?:out there|there|on (?:the )?(?:board|flop|table)|lies|lying)\b/i,
    not: /\b(?:beats?|ahead|came|hit|got there|made)\b/i,
    of: ['blockers', 'nextCards', 'equity', 'board', 'unknown', 'comparison', 'rangeAdvantage'],
    isMeant: ({ actions, isAboutOpponent }) => actions.length === 0 && !isAboutOpponent,
    means: { subject: 'nextCards', streets: ['turn'], holdings: ['a flush'], card: 'some', condition: null },
  },
  // "I mean on the actual river, when do I fold?" It lies there.
  {
    said: /\b(?:actual|real) (?:flop|turn|river)\b/i,
    of: ['nextCards'],
    isMeant: ({ actions }) => actions.length > 0,
    means: { subject: 'choice', card: null },
  },
  // "What turn cards would have been good for me?" Not what comes after the turn is meant.
  {
    said: /\bturns\b|\bturn cards?\b/i,
    not: /\b(?:river|card|it|that) turns\b/i,
    of: ['nextCards'],
    means: ({ card }) => ({ streets: ['turn'], card: card ?? 'some' }),
  },
  // "No, I mean betting out instead of checking."
  {
    said: /\b(?:bet|lead|donk|fir|barrel)\w*\b[^?.!]*\binstead of (?:a )?check(?:ing)?\b/i,
    of: OF_OWN_PLAY,
    isMeant: ({ card, condition, isPast }) => card === null && condition === null && !isPast,
    means: { subject: 'comparison', actions: ['bet', 'check'] },
  },
  // "What did he have that folded?"
  {
    said: /\b(?:that|what|which) (?:he |she |they )?folded\b/i,
    of: ['opponentRange'],
    means: { subject: 'replyHands', actions: ['fold'] },
  },
  // "Who has the range advantage on K94?"
  {
    said: /\bon (?:an? |the )?(?=[A-Z]*\d|[A-Z]{3})[2-9TJQKA]{3}(?:r|tt|m)?\b/,
    isMeant: ({ streets }) => streets.length === 0,
    means: { streets: ['flop'] },
  },
  // "Where did I punt it?", "Did I lose value somewhere?" asks for the dearest play of all.
  {
    said: /\b(?:some|any)?where\b|\boverall\b/i,
    of: JUDGED,
    isMeant: ({ streets, actions }) => streets.length + actions.length === 0,
    means: MISTAKES_OF_ALL,
  },
  // "All in?? Can't I just call?" repeats the advice, and supposes nothing.
  {
    said: /^(?:going |go )?(?:all[- ]?in|shove|jam|fold|call|raise|bet|check)\b[^?.!]{0,12}\?\?/i,
    isMeant: ({ condition }) => condition?.by === 'opponent',
    means: { condition: null },
  },
  // "Call with only nines??" wants the reason for what was said, whatever decision it was about.
  {
    said: /\?\?|^(?:really|seriously|wait|huh)\b/i,
    not: /\b(?:what|how) (?:if|about)\b|\bif i\b/i,
    of: ['comparison'],
    isMeant: ({ isAboutOpponent, actions }) => !isAboutOpponent && actions.length > 0,
    means: { actions: [] },
  },
  // Who slow-plays has checked or called.
  {
    said: /\bslow[- ]?play/i,
    isMeant: ({ isPast, actions }) => isPast && actions.includes('check'),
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
    said: /\b(?:bad|wrong|mistake|dumb|stupid|terrible|awful|horrible|crazy|spewy|punt|chicken|coward\w*|greedy|nitty|silly|loose|optimistic|station|sticky|fishy|donkey|(?:burn|light|set)(?:ing|t)? money)\b/i,
    not: /\b(?:not|no|never|isn['’]?t|wasn['’]?t)\b[^.?!]{0,20}\b(?:bad|wrong|terrible|dumb|mistake)\b/i,
    of: ['verdict'],
    means: { subject: 'mistakes' },
  },
  // "How tight does he have to be for this to be a fold?"
  {
    said: /\bhow (?:tight|wide|loose)\b[^?]*\b(?:for|before|until|till)\b[^?]*\b(?:fold|call|muck|pays?|even)\b|\bfrom what (?:shov|jamm)ing\b/i,
    means: { subject: 'neededBluffs', actions: [], holdings: [], size: null },
  },
  // "What does 14 do that 7 doesn't?"
  {
    said: /\d/,
    of: ['comparison'],
    isMeant: ({ size, figures, actions }) => size !== null && figures.length > 1 && actions.length === 0,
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
  // "Call with what? I only have a draw."
  {
    said: /\bi(?:['’]ve)? (?:only|just) (?:have|had|got|get)\b|\bi(?:['’]ve)? (?:have|got) (?:only|nothing|just)\b/i,
    of: ['bettingRange'],
    means: { subject: 'comparison', holdings: [] },
  },
  // "66% vs a jam, isn't that enough?"
  {
    said: /\b(?:jam|shove|push|all[- ]?in)\b/i,
    of: ['neededFolds'],
    means: { actions: ['all-in'], size: null },
  },
  // "What do I do before he bets?" is asked where a check was possible.
  {
    said: /\bbefore (?:he|she|they|villain|the \w+|co|btn|sb|bb|utg) (?:bets?|jams?|jammed|shoves?|shoved|raises?|raised|leads?)\b/i,
    of: OF_OWN_PLAY,
    isMeant: ({ actions }) => !actions.includes('check'),
    means: ({ actions }) => ({ actions: [...actions, 'check'] }),
  },
];

const FIRST_IN =
  /\bfold(?:s|ed)? (?:a?round )?to me\b|\bfirst (?:one )?in\b|\bnobody (?:has |had )?(?:opened|raised)\b/i;

/** "And from the cutoff, if it's folded to me?" */
const asFirstIn = (question: CoachQuestion): CoachQuestion =>
  question.preflop?.seat && question.preflop.raises === null && !question.condition && !question.isAboutOpponent
    ? { ...question, streets: ['preflop'], preflop: { ...question.preflop, raises: 0 } }
    : question;

const BEFORE_FLOP =
  /\bpre-?flop\b|\bbefore the flop\b|\b(?:call|fold)(?:ing|ed)?(?: (?:to|the|his|her|that|a)){0,2} [3-5][- ]?bet\b/i;
const STREET_NAMED = /(?<!\bnot )\b(?:on|the|my|his|that|this) (?:\w+ )?(flop|turn|river)\b/gi;

function streetsSaid({ subject }: CoachQuestion, text: string): BettingStreet[] {
  if (BEFORE_FLOP.test(text)) return ['preflop'];
  // "I meant the river, not the flop. Why isn't 43% enough?"
  const named = subject === 'source' ? [...text.matchAll(STREET_NAMED)].map(([, street]) => street!.toLowerCase()) : [];
  return named.length === 1 ? (named as BettingStreet[]) : [];
}
const FIGURE = /(?<![\w.])\d+(?:\.\d+)?(?![\d.]|-?bet)/g;

const WEAKEST = /\b(?:worst|weakest|lowest|thinnest|how thin)\b/i;

/** "What if he had 30bb?" */
const BOTH = /\b(?:me too|both|we|us|each)\b/i;
const HIS_STACK =
  /\b(?:he|she|they|villain|opponent|the (?:bb|sb|btn|button|blinds?|shover)) (?:only |just )?(?:had|has|have|was|is|sits?)\b/i;

/** "Who calls the big one?" means the biggest, and "Who calls a bigger one?" the next. */
const THE_MOST = /\bthe (?:big|small|large|tiny|huge)(?:g?er|g?est|r|st)?\b(?! blind)/i;
const asMost = (size: AskedSize | null) => (size && 'than' in size ? { ...size, isMost: true as const } : size);

/** A question with what its very words tell beside what the model has read. */
export function asWorded(read: CoachQuestion, text: string): CoachQuestion {
  const worded = asRead(read, text);
  if (!THE_MOST.test(text)) return worded;
  const { size, condition } = worded;
  return { ...worded, size: asMost(size), condition: condition && { ...condition, size: asMost(condition.size) } };
}

function asRead(read: CoachQuestion, text: string): CoachQuestion {
  const told = FIRST_IN.test(text) ? asFirstIn(read) : read;
  const question: CoachQuestion = {
    ...told,
    streets: told.streets.length > 0 ? told.streets : streetsSaid(told, text),
    isHisDepth: read.depthBb !== null && HIS_STACK.test(text) && !BOTH.test(text),
    figures: text.match(FIGURE) ?? [],
    isOfWeakest: (read.subject === 'bettingRange' || read.subject === 'valueBets') && WEAKEST.test(text),
  };
  const reading = READINGS.find(
    ({ said, not, of, isMeant }) =>
      (of?.includes(question.subject) ?? question.subject !== 'source') &&
      (isMeant?.(question) ?? true) &&
      said.test(text) &&
      !not?.test(text),
  );
  if (!reading) return withHisRange(question, text);
  const { means } = reading;
  return { ...question, ...(typeof means === 'function' ? means(question, text) : means) };
}

const OF_HIS_RANGE: readonly AskedSubject[] = ['unknown', 'choice', 'equity', 'callWorth'];
const ONLY = /\b(?:he|she|they|villain|guy|people|who) (?:only|just)\b/i;
const OF_HANDS = /\b(?:%|percent) of (?:his |all )?hands\b|\bonly \d+ ?% of hands\b/i;
const ANY_TWO = /\b(?:any (?:two|2)|100 ?%|every hand)\b/i;
const SHARE =
  /\b(?:only|just|top|best|like|plays?|shoves?|jams?|opens?|raises?)\b[^.?!]{0,30}?\b(\d{1,2}) ?(?:%|percent|pct)/i;

/** "He only shoves pairs", "the top 20%": before the flop the charts have an answer to that. */
function withHisRange(question: CoachQuestion, text: string): CoachQuestion {
  const hisRange = OF_HIS_RANGE.includes(question.subject) ? hisRangeIn(text) : null;
  if (hisRange) return { ...question, hisRange };
  // "He only shoves sets and two pair."
  const kinds = question.subject === 'unknown' && ONLY.test(text) ? readHoldings(text).filter(isKind) : [];
  if (kinds.length > 0) return { ...question, holdings: kinds };
  const isOfShare = question.subject === 'unknown' || (question.subject === 'choice' && OF_HANDS.test(text));
  const share = isOfShare ? (ANY_TWO.test(text) ? 100 : SHARE.exec(text)?.[1]) : undefined;
  return share ? { ...question, subject: 'unknown', size: { potShare: Number(share) / 100, isOpen: true } } : question;
}

/** All that may stand for a street: "at the end", "my c-bet", "the first bet" */
const STREET_SAID =
  /flop|\b(?:pre|turn|river|ot[ftr]|streets?|end|last|final|next|first|second|third|earlier|before|beginning|c-?bet|barrel)/i;

/** "Which hands does he bluff with?" leaves the street to the talk, whatever the model takes it for. A plan for cards to come has its own. */
export function withoutGuessedStreet(one: SaidQuestion, text: string, about: CoachQuestion | null): SaidQuestion {
  const isPlan = about?.subject === 'nextCards' || Boolean(about?.card);
  const isOfCards = one.subject === 'nextCards' || (isPlan && one.subject !== 'replyHands');
  const isGuessed = one.streets.length === 1 && AFTER_FLOP.includes(one.streets[0] as BettingStreet);
  return isGuessed && !isOfCards && !STREET_SAID.test(text) ? { ...one, streets: [] } : one;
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
