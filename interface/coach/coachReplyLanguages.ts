import languages from './data/coachReplyLanguages.json';

export type CoachReplyLanguage = {
  /** The value of the preference `analysisLanguage`. */
  id: string;
  label: string;
  native: string;
  recommended?: boolean;
};

/** The languages in which the coach, the analyses and the drills can write. The default stands first. */
export const COACH_REPLY_LANGUAGES: readonly CoachReplyLanguage[] = languages;
