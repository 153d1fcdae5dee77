import { authStore, followServices, followSignIns } from '../account/authStore';
import { ensureAnalyticsClientId } from '../analytics/clientId';
import { initProductAnalytics } from '../analytics/productAnalytics';
import { followOnboarding } from './gates/onboardingStore';
import { loadFirstScreen } from './routes';

const IDLE_WITHIN_MS = 3000;

/** What happens once for each load of the page, before anything is drawn. Nothing here waits for another. */
export function startPage() {
  loadFirstScreen();
  ensureAnalyticsClientId();
  requestIdleCallback(initProductAnalytics, { timeout: IDLE_WITHIN_MS });
  followSignIns();
  followServices();
  void authStore.getState().checkAuth();
  followOnboarding();
}
