import { authStore } from '../../account/authStore';
import { readLocal, writeLocal } from '../../kit/localStore';
import { apiClient } from '../../service/apiClient';
import type { TablePreferences } from './tablePreferences';

/** What the account keeps, under the keys that the service knows. */
export type AccountAppearance = { tableTheme?: string; tablePreferences?: Partial<TablePreferences> };
type Key = keyof AccountAppearance;
type Account = { userId: string; isRead: boolean; reading: Promise<void> | null };

const ADDRESS = '/v1/my-preferences';
// A slider changes its value many times on the way.
const QUIET_MS = 500;
/** Whoever quits at once, or plays offline, still has his choice sent at the next start. */
const unsentKey = (userId: string) => `tableAppearanceUnsent.${userId}`;

/**
 * Keeps the signed-in user's account equal to what he chooses here. Nothing is sent for a user before his own preferences
 * are read: the defaults of a new computer would overwrite them. `take` gets what the account holds, and what the user
 * changed before that was known.
 */
export function createAccountMirror(
  currentValue: (key: Key) => unknown,
  take: (served: AccountAppearance, changed: AccountAppearance) => void,
) {
  const timers = new Map<Key, ReturnType<typeof setTimeout>>();
  let account: Account | null = null;
  /** What the user chose and the account does not have yet. */
  let unsent: AccountAppearance = {};

  /** Follows the sign-in until the function that it gives is called. */
  const follow = () =>
    authStore.subscribe(
      ({ user }) => (user ? (user.sub ?? user.email ?? '') : null),
      userId => {
        if (userId === (account?.userId ?? null)) return;
        if (account) unsent = {}; // the choices of the user who left
        account = userId === null ? null : { userId, isRead: false, reading: null };
        if (userId !== null) unsent = merged(storedUnsent(userId), unsent);
        read();
      },
      { fireImmediately: true },
    );

  function save(change: AccountAppearance) {
    remember(merged(unsent, change));
    for (const key of Object.keys(change) as Key[]) {
      clearTimeout(timers.get(key));
      timers.set(
        key,
        setTimeout(() => send(key), QUIET_MS),
      );
    }
  }

  async function send(key: Key) {
    timers.delete(key);
    const own = account;
    if (!own?.isRead) return read(); // after which the change is sent
    const value = currentValue(key);
    try {
      if (!(await apiClient.currentToken())) return;
      await apiClient.put(ADDRESS, { key, value });
      const isLatest = own === account && !timers.has(key);
      if (isLatest) remember({ ...unsent, [key]: undefined });
    } catch (error) {
      console.error('Error saving preference to API:', error);
    }
  }

  function remember(appearance: AccountAppearance) {
    unsent = appearance;
    if (account) writeLocal(unsentKey(account.userId), JSON.stringify(unsent));
  }

  /** After a failure the next change tries again. */
  function read() {
    const own = account;
    if (!own) return;
    own.reading ??= readPreferences(own).finally(() => {
      own.reading = null;
    });
  }

  async function readPreferences(own: Account) {
    try {
      if (!(await apiClient.currentToken())) return;
      const { data } = await apiClient.get(ADDRESS);
      if (own !== account) return;
      own.isRead = true;
      take((data.preferences ?? {}) as AccountAppearance, unsent);
      save(unsent);
    } catch (error) {
      console.error('Error loading preferences from API:', error);
    }
  }

  return { follow, save };
}

const merged = (older: AccountAppearance, newer: AccountAppearance): AccountAppearance => ({
  ...older,
  ...newer,
  ...(newer.tablePreferences && { tablePreferences: { ...older.tablePreferences, ...newer.tablePreferences } }),
});

function storedUnsent(userId: string): AccountAppearance {
  try {
    return JSON.parse(readLocal(unsentKey(userId)) ?? '{}');
  } catch {
    return {}; // damaged
  }
}
