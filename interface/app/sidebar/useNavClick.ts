import { useLocation } from 'react-router';
import { accountAgeDays } from '../../account/accountAge';
import { analytics } from '../../analytics/analytics';

/** Reports what was chosen in the sidebar, and from where. */
export function useNavClick() {
  const { pathname } = useLocation();
  return (item: string) =>
    analytics.navClick({ item, surface: 'sidebar', from_path: pathname, account_age_days: accountAgeDays() });
}
