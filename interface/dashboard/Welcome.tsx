/*
 * Greets the user by name above a line on what can be done here, which low windows leave out.
 */
import { useAuthStore } from '../account/authStore';

export function Welcome() {
  // `||` also passes over an empty given name; with neither name the heading is just "Welcome
  // back."
  const name = useAuthStore(({ user }) => user?.given_name || user?.nickname);
  return (
    <header>
      <h1 className="type-heading low:text-[22px] low:leading-7">
        Welcome back{name && `, ${name}`}
        <span className="text-accent">.</span>
      </h1>
      <p className="mt-1 text-text-2 low:hidden">Review sessions, analyze hands, or import new data</p>
    </header>
  );
}
