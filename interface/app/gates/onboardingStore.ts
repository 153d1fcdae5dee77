import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';

/** Whether the first run is behind the user. Null until that is known. */
const onboardingStore = createStore<{ isComplete: boolean | null }>(() => ({ isComplete: null }));

export const useOnboarding = () => useStore(onboardingStore, state => state.isComplete);

/** Reads the stored flag once. Later changes come as events of the page. */
export function followOnboarding() {
  const set = (isComplete: boolean) => onboardingStore.setState({ isComplete });
  addEventListener('onboarding-complete', () => set(true));
  addEventListener('onboarding-reset', () => set(false));
  window.ostelvan.db.getPreference('onboarding_complete').then(
    stored => {
      // It can be opened again to add rooms. Loaded anew, it would only begin once more.
      if (stored === 'true' && location.hash.startsWith('#/onboarding')) history.replaceState(null, '', '#/');
      set(stored === 'true');
      console.log('[App] Onboarding complete:', stored === 'true', stored);
    },
    error => {
      console.error('Failed to check onboarding status:', error);
      set(false);
    },
  );
}
