import { COACH_REPLY_LANGUAGES } from '../coach/coachReplyLanguages';
import { userApiClient } from '../service/userApiClient';
import { useToast } from '../toasts';

/** Keeps the language of the coach on this computer and in the account, and tells the player how that went. */
export function useCoachLanguage() {
  const toasts = useToast();
  return async (id: string) => {
    const label = COACH_REPLY_LANGUAGES.find(language => language.id === id)?.label ?? id;
    try {
      await window.ostelvan.db.setPreference('analysisLanguage', id);
    } catch (error) {
      console.error('Failed to save coach language locally:', error);
    }
    try {
      await userApiClient.updatePreference('analysisLanguage', id);
      toasts.success(`Coach language set to ${label}`);
    } catch (error) {
      console.error('Failed to sync coach language to account:', error);
      toasts.error("Saved on this device, but couldn't sync to your account");
    }
  };
}
