import { type ReactNode, useRef } from 'react';
import { useAuth } from '../account/authStore';
import { DrillSignIn } from './signIn/DrillSignIn';

type SignInGateProps = { question?: ReactNode; children: ReactNode };

/** Drills are dealt and remembered for somebody. Who isn't signed in is asked for it, until he is. */
export function SignInGate({ question = <DrillSignIn />, children }: SignInGateProps) {
  const { isAuthenticated, isLoading } = useAuth();
  // A sign-in that runs leaves the question where it is. At the start nobody knows yet whether there is one.
  const isAsked = useRef(false);
  isAsked.current = !isAuthenticated && (isAsked.current || !isLoading);
  return isAsked.current ? question : children;
}
