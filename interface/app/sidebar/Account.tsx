/*
 * Draws the foot of the sidebar from the state of the auth store, in one of three forms: a cancel
 * row while a sign-in or a switch is under way, the account menu when there is a user, otherwise
 * the ways to sign in. Clicks call the store's actions, and the changed state selects the next
 * form. Errors leave the store through a toast.
 */
import { LoaderCircle, LogIn, LogOut, type LucideProps, UserRoundCog } from 'lucide-react';
import { useEffect } from 'react';
import type { AuthUser } from '../../../bridge/requests/auth';
import { firstSigns } from '../../../words/firstSigns';
import { primeAccountAge } from '../../account/accountAge';
import { authStore, useAuthStore } from '../../account/authStore';
import { classes } from '../../look/classes';
import { Menu } from '../../pieces/Menu';
import { useToast } from '../../toasts/ToastProvider';
import { SidebarEntry } from './SidebarEntry';
import { useNavClick } from './useNavClick';

/** Who is signed in, or the way to sign in. */
export function Account({ isNarrow }: { isNarrow: boolean }) {
  const user = useAuthStore(state => state.user);
  // Checked before `user` below, so somebody who is signed in and switches accounts also sees the
  // cancel row instead of his menu.
  const isBusy = useAuthStore(state => state.isLoading || state.isSwitchingAccount);
  const error = useAuthStore(state => state.error);
  const toast = useToast();
  // The actions are read without subscribing, as only the three values above need to cause a
  // render.
  const { cancelLogin, clearError, login, switchAccount } = authStore.getState();
  // Depends on the `sub` alone: a new user object for the same account does not run it again,
  // while signing out runs it with undefined.
  useEffect(() => primeAccountAge(user?.sub), [user?.sub]);
  // Clearing belongs to showing. An error left in the store would be shown again at the next
  // mount, and the same message twice in a row would not change the dependency, so the second
  // would stay unseen.
  useEffect(() => {
    if (!error) return;
    toast.error(error);
    clearError();
  }, [error, toast, clearError]);

  return (
    <div className="border-line border-t pt-3 low:pt-1">
      {isBusy ? (
        <SidebarEntry icon={Spinner} label="Cancel" isNarrow={isNarrow} onClick={cancelLogin} />
      ) : user ? (
        <AccountMenu user={user} isNarrow={isNarrow} />
      ) : (
        <>
          <SidebarEntry icon={LogIn} label="Sign in" isNarrow={isNarrow} onClick={login} />
          {!isNarrow && (
            <button
              type="button"
              onClick={switchAccount}
              className="h-8 w-full rounded-control pl-10 text-left text-[12px] text-text-2 transition hover:text-text"
            >
              Use a different account
            </button>
          )}
        </>
      )}
    </div>
  );
}

/**
 * The button reports 'profile' only if it is not marked as expanded at the moment of the click, so
 * the click that closes the menu is not counted as another visit.
 */
function AccountMenu({ user, isNarrow }: { user: AuthUser; isNarrow: boolean }) {
  const navClick = useNavClick();
  const { logout, switchAccount } = authStore.getState();
  return (
    <Menu
      placement="right-end"
      header={
        <div className="flex items-center gap-3 px-3 py-2">
          <Picture user={user} />
          <div className="type-small min-w-0">
            <p className="truncate font-medium">{user.name || 'User'}</p>
            <p className="truncate text-text-2">{user.email}</p>
          </div>
        </div>
      }
      items={[
        { label: 'Use a different account', icon: UserRoundCog, choose: switchAccount },
        { label: 'Sign out', icon: LogOut, choose: logout },
      ]}
    >
      <button
        type="button"
        aria-label={isNarrow ? 'Account' : undefined}
        onClick={event => event.currentTarget.ariaExpanded !== 'true' && navClick('profile')}
        className={classes(
          'type-small flex h-10 w-full items-center gap-3 rounded-control font-medium transition hover:bg-card-hover',
          isNarrow ? 'justify-center' : 'px-1.5',
        )}
      >
        <Picture user={user} />
        {!isNarrow && <span className="truncate">{user.given_name || user.name || 'Account'}</span>}
      </button>
    </Menu>
  );
}

/**
 * Hidden from screen readers in both forms, by the empty `alt` or by `aria-hidden`, because the
 * text beside it or the button's label already names the control.
 */
function Picture({ user }: { user: AuthUser }) {
  if (user.picture) return <img src={user.picture} alt="" className="size-7 shrink-0 rounded-full object-cover" />;
  // `||` also passes over empty strings: with an empty name the email supplies the initial, and
  // without either it comes from 'U'.
  const initial = firstSigns(user.name || user.email || 'U').toUpperCase();
  return (
    <span
      className="grid size-7 shrink-0 place-items-center rounded-full bg-good font-semibold text-on-accent"
      aria-hidden
    >
      {initial}
    </span>
  );
}

/**
 * `className` stands after the spread, so it replaces a class that the entry passes in.
 */
const Spinner = (props: LucideProps) => <LoaderCircle {...props} className="animate-spin" />;
