import { RANK_WORDS } from '../../../../handHistory/told/cardWords';
import { isSizedAggression } from '../../../../poker/actionCodes';
import { cardNamed } from '../cardNamed';
import { isKind, OWN_HAND } from '../holdings';
import { JUDGED, OF_OWN_PLAY, type Reading } from './reading';

const SUIT = '(?:club|diamond|heart|spade)s?';
const CARD = `(?:(?:10|[2-9tjqka])[cdhs]|(?:${Object.keys(RANK_WORDS).join('|')}|[2-9tjqka]) of ${SUIT})`;

/** What somebody can hold, and does with it. The first that fits counts. */
export const OF_HANDS: readonly Reading[] = [
  // "Do I want a club in my hand or not?", "Do I want the Td here?", "Is it better to have the ace of clubs?"
  {
    said: new RegExp(
      `^(?=.*\\b(?:better|worse|good|bad|want|prefer|rather|matter|helps?)\\b).*\\b(?:(?:have|having|hold|holding) (?:an?|the|my|any) (?:${CARD}|${SUIT})(?! (?:draw|flush))\\b|(?:${CARD}|${SUIT}) (?:in my hand|to (?:have|hold))\\b|(?:want|prefer) (?:the |my )?${CARD}\\b)`,
      'i',
    ),
    not: /\b(?:turn|river|comes?|coming|he|his|him|if i)\b/i,
    isMeant: ({ condition }) => condition === null,
    means: (_, text) => ({
      subject: 'ownCards',
      card: cardNamed(new RegExp(`\\b(?:${CARD}|${SUIT})\\b`, 'i').exec(text)![0]),
      holdings: [],
      actions: [],
      streets: [],
      isPast: false,
    }),
  },
  // "Does my kicker even matter here?"
  {
    said: /\b(?:(?:my|the|ace|king|queen|jack|ten|nine|\w) kicker\b[^?.]*(?:\bmatter|\bcount|\btoo\b|\bgood enough\b|\?|$)|(?:better|worse|bigger|other|another|higher|lower) kicker\b)/i,
    not: /\b(?:he|his|him|they|villain|top pair|honestly|and with)\b/i,
    of: ['equity', 'choice', 'comparison', 'blockers', 'standing', 'unknown', 'frequency', 'callWorth'],
    means: ({ actions }) => ({ subject: 'ownCards', card: null, holdings: [], size: null, actions }),
  },
  // "What else do I jam as a bluff?"
  {
    said: /\bas (?:an? )?bluffs?\b/i,
    of: ['preflopRange', 'bettingRange'],
    isMeant: ({ isAboutOpponent, holdings }) => !isAboutOpponent && holdings.length === 0,
    means: { subject: 'bluffs', streets: [] },
  },
  // "What does he continue with?" Who raises goes on, too.
  {
    said: /\b(?:continu\w*|go(?:es|ing)? on|keeps? going|stays? in|carr(?:y|ies) on)\b/i,
    not: /\b(?:calls?|raises?)\b/i,
    of: ['reply', 'replyHands', 'standing'],
    isMeant: ({ actions }) => actions.join() === 'call',
    means: { actions: ['call', 'raise'] },
  },
  // "What hands does BB normally bet 5 with?"
  {
    said: /\b(?:what|which|wat) hands? (?:does |do |did |would |will )?(?:he|she|they|villain|opponent|utg|hj|co|btn|sb|bb|the \w+)\b/i,
    of: ['bettingRange'],
    isMeant: ({ actions }) => actions.length > 0,
    means: { subject: 'replyHands', isAboutOpponent: true },
  },
  // "72% are better than mine, what are those? Flushes?"
  {
    said: /\b(?:better|worse|beats?|ahead)\b[^?]*\b(?:what|which)(?: ones| hands)? are (?:those|these|they)\b/i,
    of: ['standing', 'equity', 'opponentRange'],
    means: ({ actions }, _, before) => ({
      subject: 'standing',
      holdings: [],
      // Who has heard of his own raise means the hands that go on.
      ...(actions.length === 0 && before?.subject === 'comparison' && before.actions.some(isSizedAggression)
        ? { actions: ['call', 'raise'], isAboutOpponent: true }
        : {}),
    }),
  },
  // "No, me folding the turn."
  {
    said: /^(?:no,? )?(?:i mean |like |not him,? )*me\b/i,
    of: ['reply', 'replyHands', 'hisReason'],
    means: { subject: 'choice', isAboutOpponent: false, holdings: [], condition: null },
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
  // "How do I know when to fire the turn and when to check?" The hands that do so tell it.
  {
    said: /\bhow do i know when\b|\bwhen is (?:it|that|this) (?:right|good|correct|ok)\b/i,
    of: ['choice', 'comparison', 'frequency'],
    means: { subject: 'bettingRange', holdings: [], condition: null },
  },
  // "Which bluffs is he missing for a call?"
  {
    said: /\bbluffs?\b[^?]*\b(?:missing|lack)|\b(?:missing|lack)[^?]*\bbluffs?\b/i,
    of: ['bluffs', 'neededBluffs', 'bettingRange', 'replyHands'],
    means: { subject: 'turningPoint', actions: [], isAboutOpponent: true },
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
  // "What did he have that folded?"
  {
    said: /\b(?:that|what|which) (?:he |she |they )?folded\b/i,
    of: ['opponentRange'],
    means: { subject: 'replyHands', actions: ['fold'] },
  },
  // "How tight does he have to be for this to be a fold?", "What would he have to be shoving for me to let it go?"
  {
    said: /\bhow (?:tight|wide|loose|strong)(?! (?:is |are |must |should )?(?:my|i)\b)[^?]*\b(?:for|before|until|till)\b[^?]*\b(?:fold|call|muck|pays?|even|let (?:it|this|that) go|laydown|lay (?:it|this) down)\b|\bfrom what (?:shov|jamm)ing\b|\bwhat (?:would|does|must|should|range)\b[^?]*\b(?:he|she|they|villain)\b[^?]*\b(?:for|before|until|till)\b[^?]*\b(?:fold|muck|let (?:it|this|that) go)\b|\b(?:against|versus|vs) (?:what|which) (?:range|hands)\b[^?]*\bfold\b/i,
    not: /\b(?:he|she|they|villain) (?:to )?folds?\b/i,
    means: {
      subject: 'turningPoint',
      actions: ['fold'],
      holdings: [],
      size: null,
      condition: null,
      isAboutOpponent: false,
    },
  },
];
