import type { BettingStreet } from '../../../../handHistory/handRecord';
import { isSizedAggression } from '../../../../poker/actionCodes';
import type { CoachQuestion, Condition } from '../coachQuestion';
import { JUDGED } from '../coachQuestion';
import { isKind, OWN_HAND, readHoldings, SHOWN } from '../holdings';
import { OF_OWN_PLAY, type Reading } from './reading';

const isOfHisHands = ({ subject, isAboutOpponent }: CoachQuestion) =>
  isAboutOpponent && ['standing', 'replyHands', 'reply', 'opponentRange', 'bluffs'].includes(subject);

const FAR_BACK = 3;
/** The player's own bet that a talk was about: one that he supposed, or the one that he was told to make. */
function betSpokenOf(before: CoachQuestion | null, far = FAR_BACK): Condition | null {
  if (!before || far === 0) return null;
  const { subject, size, condition, actions, streets, isAboutOpponent, follows } = before;
  if (condition?.by === 'player' && isSizedAggression(condition.action)) return condition;
  const isAdvised = subject === 'sizing' && size === null && condition === null && !isAboutOpponent;
  const open = { raise: null, size: null, street: null, seat: null, after: null, isTold: false };
  if (isAdvised) return { ...open, by: 'player', action: actions.find(isSizedAggression) ?? 'bet', isInstead: true };
  return streets.length === 0 ? betSpokenOf(follows, far - 1) : null;
}

const ofHisOuts = ({ holdings, streets, subject, isPast }: CoachQuestion): Partial<CoachQuestion> => ({
  subject: 'nextCards',
  // His outs on the turn are river cards.
  streets: subject === 'nextCards' && isPast ? streets : streets.map(street => (street === 'flop' ? 'turn' : 'river')),
  isAboutOpponent: true,
  isPast: true,
  actions: [],
  holdings: [...holdings.filter(holding => !isKind(holding)), SHOWN].slice(0, 1),
});

/** "After calling my 3-bet", "he checked the turn" */
const CAME_BY =
  /\b(call|check)(?:s|ed|ing)?(?: (?!and\b|or\b|then\b)[\w-]+){0,4}? (?:(flop|turn|river)|pre-?flop|(?:3|4|three|four)[- ]?bet|open|before the flop)\b/i;
const OWN_CALL = /\b(?:i|we|me) (?:just |only )?(?:call|check)/i;
const MISSED = /\b(?:what|which|how many|about|have|had)(?: \w+){0,2} (?:missed|bricked|busted)\b/i;

const BOARD_SAID = /\bon (?:an? |the )?([2-9TJQKA]{4,5})\b(?! ?(?:bb|chips))/;

/** What somebody can hold, and does with it. The first that fits counts. */
export const OF_HANDS: readonly Reading[] = [
  // "Which kings does he have after calling the flop?", "He checked the turn, so he has no ace?"
  {
    said: CAME_BY,
    not: OWN_CALL,
    of: ['opponentRange'],
    isMeant: ({ condition, isAboutOpponent }) =>
      isAboutOpponent && (condition === null || (condition.by === 'opponent' && condition.isTold && !condition.after)),
    means: ({ holdings }, text) => {
      const [, action, street] = CAME_BY.exec(text)!;
      const deed = { raise: null, size: null, isInstead: false, seat: null, after: null, isTold: true };
      // "He called me preflop, so how many queens does he have?" asks for those that he has now.
      const isOfNow = !street && !/\b(?:after|once|when|by)\b/i.test(text);
      return {
        streets: [],
        preflop: null,
        seat: null,
        holdings: holdings.length > 0 ? holdings : readHoldings(text.replace(/\b(?:no|any) (?=\w)/gi, 'a ')),
        condition: isOfNow
          ? null
          : {
              ...deed,
              by: 'opponent',
              action: action!.toLowerCase() as 'call' | 'check',
              street: (street?.toLowerCase() ?? 'preflop') as BettingStreet,
            },
      };
    },
  },
  // "What missed?", "So it's about the missed clubs. How many combos has he?"
  {
    said: MISSED,
    not: /\b(?:i|i['’]ve|my|me|mine|we|should|value|bet|bluff\w*)\b/i,
    of: ['bluffs', 'board', 'opponentRange', 'nextCards'],
    isMeant: ({ actions, condition }) => actions.length === 0 && condition === null,
    means: (_, text) => {
      const missed = readHoldings(text).filter(isKind);
      return {
        subject: 'opponentRange',
        isAboutOpponent: true,
        holdings: missed.length > 0 ? missed : ['a draw'],
        card: null,
        isGuess: false,
      };
    },
  },
  // "24% sets? Which ones?" The hands of that kind, where they were spoken of: among those that call, or bet.
  {
    said: /\b(?:which|what) (?:ones?|hands?|combos?|sets?|trips|flush(?:es)?|straights?|full houses?|boats?|two pairs?|(?:over|top |second )?pairs?|draws?)\b/i,
    not: /\b(?:beats?|better|worse|ahead|behind|possible|(?:do|can|should|have) i|my)\b/i,
    of: ['standing', 'opponentRange', 'replyHands', 'reply', 'equity'],
    isMeant: ({ holdings, condition }, before) =>
      holdings.some(isKind) && condition === null && before !== null && isOfHisHands(before),
    means: ({ holdings, streets }, _, before) => ({
      subject: before!.actions.length > 0 ? 'replyHands' : 'opponentRange',
      isAboutOpponent: true,
      holdings: holdings.filter(isKind),
      actions: before!.actions,
      condition: before!.condition,
      streets: streets.length > 0 ? streets : before!.streets,
    }),
  },
  // "Does he have flushes often enough to give up a value bet?"
  {
    said: /\b(?:he|she|they|villain) (?:\w+ )?(?:have|has|had)\b[^?]*\b(?:often|enough|many|lots?)\b/i,
    not: /\b(?:folds?|why|if|should|do i|can i)\b/i,
    of: ['reply', 'replyHands', 'equity', 'comparison'],
    isMeant: ({ holdings }, _, text) => holdings.length > 0 || readHoldings(text).length > 0,
    means: ({ holdings }, text) => ({
      subject: 'opponentRange',
      isAboutOpponent: true,
      actions: [],
      condition: null,
      holdings: holdings.length > 0 ? holdings : readHoldings(text),
    }),
  },
  // "What worse hand bets three times?" Who bets the river so has bet before. "What beats me at the end?"
  {
    said: /\b(?:(?:three|3) (?:times|streets|barrels)|triple|(?:all|every) (?:three )?streets?|at the end)\b/i,
    not: /\b(?:do|should|can|did|would) (?:i|we)\b/i,
    of: ['standing', 'replyHands', 'bluffs', 'opponentRange'],
    isMeant: ({ streets }) => streets.length !== 1 || streets[0] === 'preflop',
    means: { streets: ['river'] },
  },
  // "What bluffs has he got on A7293?" So many cards lie there on the river.
  {
    said: BOARD_SAID,
    of: ['standing', 'replyHands', 'reply', 'bluffs', 'opponentRange'],
    isMeant: ({ streets }) => streets.length === 0,
    means: (_, text) => ({ streets: [BOARD_SAID.exec(text)![1]!.length === 5 ? 'river' : 'turn'] }),
  },
  // "Which hands does he raise?" "How many of those are draws, like J9?"
  {
    said: /\bhow (?:many|much|often) (?:of )?(?:those|these|them|that|his (?:\w+ )?(?:hands|bets|shoves|jams|raises|all-ins))\b/i,
    not: /\b(?:beats?|better|worse|ahead|behind|call|fold)\b/i,
    of: ['nextCards', 'reply', 'replyHands', 'opponentRange'],
    isMeant: ({ card }, before) => card === null && before !== null && before.subject !== 'nextCards',
    means: ({ holdings, actions }, text, before) => {
      const named = holdings.length > 0 ? holdings : readHoldings(text);
      const kinds = named.filter(isKind);
      const isOfPlay = actions.length > 0 || (isOfHisHands(before!) && before!.actions.length > 0);
      return {
        subject: isOfPlay ? 'replyHands' : 'opponentRange',
        isAboutOpponent: true,
        actions: actions.length > 0 ? actions : before!.actions,
        holdings: kinds.length > 0 ? kinds : named,
      };
    },
  },
  // "So his jams are all draws?" "And the rest is what?"
  {
    said: /\bthe rest\b|^\W*(?:and )?rest\b/i,
    of: ['opponentRange', 'replyHands', 'reply'],
    isMeant: (_, before) => before !== null && isOfHisHands(before) && before.actions.length > 0,
    means: (_, __, before) => ({ ...before, subject: 'replyHands', holdings: [] }),
  },
  // "What chance did he have to get there?", "No, his outs."
  {
    said: /\b(?:his|her|their|villain['’]?s) (?:\w+ )?(?:outs|chances?)\b|\b(?:he|she|they|villain) (?:have|has|had|got) (?:\w+ )?outs\b|\bouts (?:did|does|do|had|has) (?:he|she|they|villain)\b|\b(?:cards?|outs)\b[^?]*\b(?:sav(?:es?|ed)|help(?:s|ed)?|rescued?) (?:him|her|them|villain)\b|\b(?:chances?|odds|likely|how often)\b[^?]*\b(?:he|she|they|him|villain)\b[^?]*\b(?:get(?:s|ting)? there|got there|hit(?:s|ting)?|catch(?:es)?|improves?|draws? out|sucks? out|outdraws?)\b/i,
    of: ['nextCards', 'odds', 'equity', 'opponentRange', 'reply', 'unknown'],
    isMeant: ({ condition, streets }) => condition === null && !streets.includes('preflop'),
    means: ofHisOuts,
  },
  // "He had a draw, how many cards did he have to hit?"
  {
    said: /\b(?:he|she|they|villain)\b/i,
    not: /\b(?:i|i['’]m|me|my|mine|we|you)\b/i,
    of: ['nextCards'],
    isMeant: ({ condition, streets, card }) => condition === null && card === null && !streets.includes('preflop'),
    means: ofHisOuts,
  },
  // "When did he get ahead of me?"
  {
    said: /\b(?:did|had|was|has) (?:he|she|they|villain) (?:\w+ )?(?:overta(?:ke|ken)|pass(?:ed)?|catch|caught|(?:get |got |gotten )?ahead|(?:have|had) me (?:beat|beaten|behind))\b/i,
    of: ['equity', 'standing', 'opponentRange', 'rangeAdvantage', 'reply'],
    isMeant: ({ condition }) => condition === null,
    means: { subject: 'equity', isAboutOpponent: true, isPast: true, actions: [] },
  },
  // "Was his river bet a bluff?", "Did he have the straight already?" It is about the hand that he had.
  {
    said: /\b(?:was|were) (?:he|she|they|villain|that|it|his|her|their)\b[^?]*\bbluff|\b(?:did|had) (?:he|she|they|villain) (?:\w+ )?(?:have|had|got|hit|made?)\b|\b(?:he|she|villain) (?:\w+ )?had (?:what|it|the|an?)\b/i,
    not: /\b(?:i|folded)\b/i,
    of: ['bluffs', 'opponentRange'],
    isMeant: ({ isAboutOpponent }) => isAboutOpponent,
    means: { isPast: true },
  },
  // "Why didn't he raise the flop?"
  {
    said: /\bwhy (?:did|would|does)(?:n['’]?t (?:he|she|they|villain)| (?:he|she|they|villain) not)\b/i,
    of: ['hisReason'],
    means: { isPast: true },
  },
  // "Does he ever bluff there? People at my stakes never do."
  {
    said: /\b(?:does|do|is|would|will|can|could|did) (?:he|she|they|villain) (?:\w+ )?bluff(?:ing|s)?\b/i,
    of: ['unknown'],
    means: { subject: 'bluffs', isAboutOpponent: true },
  },
  // "Bet 9.8bb." "What would he fold to that?", "And what else calls me then?" The bet that was spoken of last is meant.
  {
    said: /\b(?:that|then|else)\b/i,
    of: ['reply', 'replyHands', 'standing'],
    isMeant: ({ actions, condition, streets, isPast }, before) =>
      !isPast &&
      streets.length === 0 &&
      actions.length > 0 &&
      actions.every(type => type === 'call' || type === 'fold') &&
      (condition === null || (condition.by === 'player' && condition.action === 'bet' && condition.size === null)) &&
      betSpokenOf(before) !== null,
    means: (_, __, before) => ({ condition: betSpokenOf(before) }),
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
  // "And if he has AK, do I still call?"
  {
    said: /\b(?:if|and|but) (?:he|she|they|villain) (?:(?:could|might|may) have|has|had|have|holds?|got)\b/i,
    of: [...OF_OWN_PLAY, ...JUDGED, 'callWorth', 'nextCards', 'opponentRange', 'unknown'],
    isMeant: ({ holdings, preflop }) => holdings.length > 0 && preflop === null,
    means: { subject: 'equity', actions: [], condition: null },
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
