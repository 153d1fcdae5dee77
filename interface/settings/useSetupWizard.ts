import { useNavigate } from 'react-router';
import { useAction } from '../kit/action';

/** Begins the first run again. Until it has ended, every address leads there. */
export function useSetupWizard() {
  const navigate = useNavigate();
  return useAction('Failed to start the setup wizard', async () => {
    await window.ostelvan.db.setPreference('onboarding_complete', 'false');
    dispatchEvent(new Event('onboarding-reset'));
    navigate('/onboarding');
  });
}
