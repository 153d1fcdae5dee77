/*
 * Draws the drills page, signed in unless the address has `isSignedOut` anywhere in its query.
 */
import { authStore } from '../../../interface/account/authStore';
import { DrillsPage } from '../../../interface/drills';

export const room = 'window';

/** `?isSignedOut=1` asks for the sign-in first. */
export const Scene = () => {
  authStore.setState({ isAuthenticated: !location.search.includes('isSignedOut') });
  return <DrillsPage />;
};
