import { ANY_SEAT, type CoachQuestion, OPPONENT, SEATS_BEFORE } from '../coachQuestion';
import { isKind } from '../holdings';
import type { Reading } from './reading';

/** A text with each of these in it, in any order. */
const withEach = (...words: string[]) => new RegExp(words.map(one => `(?=.*\\b(?:${one})\\b)`).join(''), 'i');

const EARLIER =
  /\b(an?|one|two|three|[1-4]|(?:a )?couple of|(?:a )?few) (?:or \w+ )?(?:seats?|places?|positions?|spots?) (?:earlier|before|further up|to the right)\b/i;
const COUNTS: Record<string, number> = { a: 1, an: 1, one: 1, 1: 1, three: 3, 3: 3, 4: 4 };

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

/** Stacks and seats before the flop. The first that fits counts. */
export const OF_PREFLOP: readonly Reading[] = [
  // "How many blinds until I stop shoving this?" "What's the least I need to open small instead?"
  {
    said: withEach(
      'how (?:many|much) (?:bbs?|big ?blinds?|blinds?|bigs?|chips)|how (?:deep|short)|(?:what|which|deepest|biggest|largest|max|smallest) (?:stack|depth)|least i need to (?:open|raise|min-?raise)|when (?:do|does|should|would) (?:i|it|this) (?:stop|start)|(?:short|shallow) enough',
      'enough|up to|from|before|until|till?|still|stop|start|limit|instead|better|deepest|max|good|ok(?:ay)?|fine|profitable',
      'shov\\w*|jam\\w*|push\\w*|all[- ]?in|rip\\w*|stick it in|call (?:that|it) off|call (?:that|this|his|a)|open(?:ing)? small|raise small|min-?raise',
    ),
    not: /\b(?:he|she|they|win|won|lose|lost|cost|earn|difference|pot|flop|turn|river)\b/i,
    means: { ...OF_STACKS, subject: 'choice', actions: ['all-in'] },
  },
  // "Was jamming better than the minraise?" asks for both.
  {
    said: withEach(
      'shov\\w*|jam\\w*|push\\w*|all[- ]?in|rip\\w*',
      'min[- ]?rais\\w*|small rais\\w*|rais\\w* small',
      'better|worse|over|vs|versus|or',
    ),
    not: /\bif (?:he|she|they|somebody|someone|anyone|i)\b|\b(?:flop|turn|river)\b/i,
    means: ({ depthBb, streets }) => ({
      subject: 'choice',
      isAboutOpponent: false,
      isOfStacks: false,
      actions: ['raise', 'all-in'],
      size: { than: 'smaller' },
      condition: null,
      isPast: false,
      streets: depthBb === null ? streets : ['preflop'],
    }),
  },
  // "Is A7 still a raise two places earlier?"
  {
    said: EARLIER,
    of: ['choice', 'frequency', 'comparison'],
    isMeant: ({ condition }) => !condition,
    means: (_, text) => ({
      streets: ['preflop'],
      seat: null,
      preflop: {
        ...{ raises: 0, versus: null, isRaised: false, isStreetNamed: true, isCalled: false },
        seat: `${SEATS_BEFORE}${COUNTS[EARLIER.exec(text)![1]!.toLowerCase()] ?? 2}`,
      },
    }),
  },
  // "And if I was sitting further up, like first to act?"
  {
    said: /\b(?:first to act|(?:further|farther) up|earl(?:y|ier) (?:position|seat))\b/i,
    not: /\b(?:utg|lj|lojack|mp|hj|hijack|co|cut-?off|btn|button|sb|bb|blinds?)\b/i,
    isMeant: ({ preflop, isAboutOpponent }) => Boolean(preflop?.seat) && !isAboutOpponent,
    means: ({ preflop }) => ({ seat: 'UTG', preflop: preflop && { ...preflop, seat: 'UTG' } }),
  },
  // "KK, QQ would 3bet pre, no?" The player speaks of himself as "I".
  {
    said: /(?<!\b(?:i|we|you) )\b(?:would|wouldn['’]?t|usually|always|normally) (?:\w+ ){0,2}(?:3-?bet|4-?bet|re-?raise)/i,
    not: /\b(?:would|wouldn['’]?t|should|do|can|could) (?:i|we|you|u)\b/i,
    of: ['choice', 'frequency', 'comparison'],
    isMeant: ({ holdings, condition, preflop }) =>
      holdings.length > 0 && !holdings.some(isKind) && !condition && !preflop?.seat && !preflop?.versus,
    means: ({ streets }) => ({
      subject: 'reply',
      isAboutOpponent: true,
      streets: streets.length > 0 ? streets : ['preflop'],
    }),
  },
  // "My friend says you never call a raise with 87": such a rule is one for the cards that are dealt.
  {
    said: /\b(?:never|always|ever|don['’]?t|shouldn['’]?t) (?:\w+ )?(?:call|defend|play)\w* (?:(?:to|against|vs) )?(?:an?|any) (?:raise|open|3-?bet)\b/i,
    of: ['choice', 'frequency', 'verdict', 'preflopRange'],
    isMeant: ({ holdings, condition, streets }) =>
      holdings.length > 0 && !holdings.some(isKind) && !condition && streets.length === 0,
    means: { subject: 'choice', streets: ['preflop'] },
  },
  // "Was his 3-bet too big?" "Is that a normal open?"
  {
    said: /\b(?:his|her|their|villain['’]?s?|(?:btn|button|co|cutoff|utg|bb|sb|blind)['’]?s) (?:open|3-?bet|4-?bet)\b[^?]*\b(?:too (?:big|small|much|large|little)|normal|usual|standard|big|small|tiny|huge)\b/i,
    of: ['mistakes', 'verdict', 'sizing', 'reply', 'hisVerdict', 'choice'],
    isMeant: ({ preflop, condition }) => Boolean(preflop) && !condition,
    means: ({ preflop }) => ({
      subject: 'sizing',
      size: null,
      isPast: false,
      isAboutOpponent: false,
      preflop: preflop && { ...preflop, seat: OPPONENT },
    }),
  },
  // "From which seat is it ok?", "Is that an open from everywhere?"
  {
    said: /\b(?:which|what) (?:seats?|positions?)\b|\bfrom where\b|\bfrom (?:every|any)(?:where| seat| position)\b/i,
    not: /\b(?:he|his|she|they|after the flop)\b/i,
    of: ['preflopRange', 'choice', 'frequency'],
    isMeant: ({ preflop, condition }) => preflop !== null && !preflop.seat && !preflop.versus && !condition,
    means: ({ preflop }) => ({
      subject: 'choice',
      streets: ['preflop'],
      preflop: preflop && { ...preflop, raises: 0, seat: ANY_SEAT },
    }),
  },
  // "Are sixes in his range before the flop at all?"
  {
    said: /\b(?:in|part of) (?:his|her|their) (?:\w+ )?range\b|\b(?:in|from|on|out of) (?:the )?(?:[bs]b|blinds?|big blind|small blind|button|btn|cut-?off|co|utg)\b/i,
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
];
