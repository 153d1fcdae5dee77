/*
 * Reads and stores the language of the coach's replies under one preference key.
 */
import { COACH_REPLY_LANGUAGES } from '../coach/coachReplyLanguages';
import { userApiClient } from '../service/userApiClient';

const PREFERENCE = 'analysisLanguage';

export async function readCoachLanguage(): Promise<string> {
  const stored = await window.ostelvan.db.getPreference(PREFERENCE);
  // A missing or no longer offered id falls back to the first language of the list, which must not
  // be empty.
  const language = COACH_REPLY_LANGUAGES.find(({ id }) => id === stored) ?? COACH_REPLY_LANGUAGES[0]!;
  return language.id;
}

/** Keeps the language on this computer and, for a signed-in user, in his account. */
export async function saveCoachLanguage(id: string) {
  try {
    await window.ostelvan.db.setPreference(PREFERENCE, id);
  } catch (error) {
    console.error('[Onboarding] Failed to save coach language locally:', error);
  }
  // Tried even if the local write failed; neither failure reaches the caller.
  try {
    await userApiClient.updatePreference(PREFERENCE, id);
  } catch (error) {
    console.log('[Onboarding] Failed to sync coach language to account:', error);
  }
}
