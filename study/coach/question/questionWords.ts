/** What a question can be about. */
export const SUBJECTS = [
  'choice',
  'comparison',
  'source',
  'options',
  'frequency',
  'sizing',
  'callWorth',
  'verdict',
  'mistakes',
  'review',
  'odds',
  'pot',
  'neededFolds',
  'neededBluffs',
  'defence',
  'commitment',
  'impliedOdds',
  'equity',
  'standing',
  'nextCards',
  'board',
  'blockers',
  'rangeAdvantage',
  'rangeDuel',
  'threeBet',
  'opponentRange',
  'replyHands',
  'reply',
  'bluffs',
  'bettingRange',
  'valueBets',
  'preflopRange',
  'unknown',
] as const;

/**
 * What is asked of the whole hand, or beside a play: whether the other one played right, a rule to remember, luck, whether another card in
 * his hand would matter, what a decision hangs on, whether another play is as good, how to lose less or win more, which play was the worst,
 * and what all mistakes cost together.
 */
const WIDER_SUBJECTS = [
  'hisVerdict',
  'lesson',
  'luck',
  'ownCards',
  'turningPoint',
  'asGood',
  'cheaper',
  'winMore',
  'dearest',
  'givenUp',
] as const;

/** The same as before, nothing about the hand, and another language than English. */
const OTHER_SUBJECTS = ['again', 'nothing', 'foreign'] as const;

export const SAID_DEEDS = [
  'check',
  'call',
  'fold',
  'bet',
  'raise',
  'all-in',
  'open',
  '3-bet',
  '4-bet',
  '5-bet',
  'limp',
] as const;
export const SAID_STREETS = ['preflop', 'flop', 'turn', 'river', 'all-streets'] as const;
export const SAID_SEATS = ['UTG', 'UTG+1', 'UTG+2', 'LJ', 'HJ', 'MP', 'CO', 'BTN', 'SB', 'BB', 'them'] as const;

/** What a question says behind its subject, in this order: each of these words at most once. */
export const DETAILS = [
  'his',
  'past',
  ...SAID_DEEDS,
  'size',
  ...SAID_STREETS,
  'hands',
  'from',
  'vs',
  'card',
  'deep',
  'folded',
] as const;

/**
 * The words in which the model says what a message asks. Sizes, cards and depths are none of them: for these it points at the first
 * and the last sign of the text that tell them.
 */
export const QUESTION_WORDS = [
  'end',
  // Another question
  'and',
  ...SUBJECTS,
  ...OTHER_SUBJECTS,
  ...DETAILS,
  // What it supposes, or tells: who did what
  'if',
  'told',
  'instead',
  'he',
  'I',
  ...SAID_SEATS,
  // The model has learned these last, and knows its words by their places.
  ...WIDER_SUBJECTS,
] as const;

export type Subject = (typeof SUBJECTS)[number];
type WiderSubject = (typeof WIDER_SUBJECTS)[number];
export type SaidSubject = Subject | (typeof OTHER_SUBJECTS)[number] | WiderSubject;
export type SaidDeed = (typeof SAID_DEEDS)[number];
export type SaidStreet = (typeof SAID_STREETS)[number];
export type SaidSeat = (typeof SAID_SEATS)[number];
export type QuestionWord = (typeof QUESTION_WORDS)[number];

export const SAID_SUBJECTS: readonly SaidSubject[] = [...SUBJECTS, ...OTHER_SUBJECTS, ...WIDER_SUBJECTS];
