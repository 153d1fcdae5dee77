import type { BettingStreet } from '../../../../handHistory/handRecord';
import type { ActionKind } from '../../../../poker/actionCodes';
import type { AskedSubject, CoachQuestion } from '../coachQuestion';

/** What some words mean, whatever else the model has read beside them. */
export type Reading = {
  said: RegExp;
  /** Words that turn it around. */
  not?: RegExp;
  /** Any subject, where none is named. */
  of?: readonly AskedSubject[];
  /** `before` is what was asked last. */
  isMeant?: (question: CoachQuestion, before: CoachQuestion | null, text: string) => boolean;
  means:
    | Partial<CoachQuestion>
    | ((question: CoachQuestion, text: string, before: CoachQuestion | null) => Partial<CoachQuestion>);
};

export const OF_OWN_PLAY: readonly AskedSubject[] = ['choice', 'comparison', 'frequency', 'options', 'sizing'];
export const OF_ANY_PLAY: readonly AskedSubject[] = [
  ...(['unknown', 'mistakes', 'verdict', 'review', 'choice', 'reply', 'hisReason'] as const),
];
export const OF_LUCK: readonly AskedSubject[] = [...OF_ANY_PLAY, 'nextCards', 'equity'];
export const AFTER_FLOP: readonly BettingStreet[] = ['flop', 'turn', 'river'];
/** "He called two streets with 77", "Why did he check it twice?", "I called down", "My triple barrel" */
export const SEVERAL_TIMES =
  /\bcall(?:s|ed|ing)? (?:(?:him|her|them|it|that) )?down\b|\b(?:double|triple)[- ]barrel|\b(?:twice|both (?:times|streets|of)|(?:two|2|three|3|all|every|each) (?:\w+ )?(?:times?|streets?)|all the way|me down)\b/i;
export const ANY_PLAY: ActionKind[] = ['check', 'call', 'fold', 'bet', 'raise'];
export const MISTAKES_OF_ALL: Partial<CoachQuestion> = {
  subject: 'mistakes',
  streets: ['preflop', 'flop', 'turn', 'river'],
  holdings: [],
  actions: [],
  condition: null,
  size: null,
  isAboutOpponent: false,
};
