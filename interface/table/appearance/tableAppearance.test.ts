/*
 * Checks the appearance store together with what it keeps on this computer and sends to the
 * account. A test fills storage and served, calls open to start a fresh copy of the modules, may
 * sign somebody in through the auth store and lets fake time pass; then it looks at the store, the
 * storage and the recorded puts. The storage outlives open, which is how a restart of the
 * application is played.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { AnswerOf } from '../../../bridge/service';
import { givePageBridge } from '../../../testing/pageBridge';

const anna = { user: { sub: 'auth0|anna' }, isAuthenticated: true };
const puts: { key: string; value: unknown }[] = [];
const storage = new Map<string, string>();
/**
 * An Error makes the read of the account fail. It is looked at on each call, so a test can change
 * the answer midway.
 */
let served: { tableTheme?: string; tablePreferences?: unknown } | Error;
let token: string | null;

beforeEach(() => {
  // Makes the next open import the stores anew; otherwise the state of one test would leak into
  // the following one.
  vi.resetModules();
  vi.useFakeTimers();
  puts.length = 0;
  storage.clear();
  served = {};
  token = 'secret';
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => storage.get(key) ?? null,
    setItem: (key: string, value: string) => storage.set(key, value),
    removeItem: (key: string) => storage.delete(key),
  });
  givePageBridge({
    auth: { getToken: async () => ({ success: true, token }) },
    db: { getPreference: async () => null, setPreference: async () => ({ success: true }) },
  });
});
afterEach(() => void vi.useRealTimers());

/**
 * The imports are dynamic so that they happen after vi.resetModules. The spies go onto the fresh
 * apiClient and have to be in place before startTableAppearance begins to follow the account.
 */
async function open() {
  const { apiClient } = await import('../../service/apiClient');
  const get = vi.spyOn(apiClient, 'get').mockImplementation(async () => {
    if (served instanceof Error) throw served;
    const data: AnswerOf<'GET /v1/my-preferences'> = { preferences: served };
    return { data, status: 200 } as never; // the mocked function answers for every path
  });
  vi.spyOn(apiClient, 'put').mockImplementation(async (_path, body) => {
    puts.push(structuredClone(body) as (typeof puts)[number]);
    return { data: undefined, status: 200 } as never;
  });
  const { authStore } = await import('../../account/authStore');
  const { progressStore } = await import('../../progress/progressStore');
  const { startTableAppearance, tableAppearanceStore } = await import('./tableAppearanceStore');
  startTableAppearance();
  return { get, authStore, progressStore, appearance: tableAppearanceStore.getState };
}

/**
 * The async form also lets promises run between the timers, which the mocked reads and sends need.
 */
const settle = () => vi.advanceTimersByTimeAsync(500);

test('the account wins over this computer, and what was changed before it was read wins over both', async () => {
  storage.set('tableTheme', 'copper').set('tablePreferences', '{"showHud":true,"soundVolume":0.1,"chipStyle":null}');
  served = { tableTheme: 'wine', tablePreferences: { soundVolume: 0.9, fourColorDeck: true, coachMode: 'calm' } };
  const { get, authStore, appearance } = await open();
  expect(appearance()).toMatchObject({ themeId: 'copper', preferences: { showHud: true, displayAsBB: true } });

  appearance().updatePreference('soundVolume', 0.3);
  await settle();
  expect(puts).toEqual([]); // nobody is signed in

  authStore.setState(anna);
  await settle();
  // A new user object with the same sub must not cause a second read; the call count at the end
  // proves it.
  authStore.setState({ user: { ...anna.user } });
  await settle();
  // Each field shows its source: showHud and the null of chipStyle come from this computer,
  // fourColorDeck and coachMode from the account, and soundVolume is the change to 0.3 that beats
  // both 0.1 and 0.9.
  const preferences = { showHud: true, soundVolume: 0.3, fourColorDeck: true, coachMode: 'calm', chipStyle: null };
  expect(appearance()).toMatchObject({ themeId: 'wine', preferences });
  expect(JSON.parse(storage.get('tablePreferences')!)).toMatchObject(preferences);
  // The theme was not changed by hand, so it is not sent. The preferences go as a whole record
  // although one field changed.
  expect(puts).toEqual([{ key: 'tablePreferences', value: appearance().preferences }]);
  expect(get).toHaveBeenCalledTimes(1);
});

test('nothing is sent while the preferences of the account can not be read; the next change tries again', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  served = new Error('offline');
  const { authStore, appearance } = await open();
  authStore.setState(anna);
  appearance().setTheme('slate');
  await settle();
  expect(puts).toEqual([]);

  served = { tableTheme: 'wine', tablePreferences: { showHud: true } };
  appearance().toggleDisplayAsBB();
  await settle();
  await settle();
  // Slate was chosen before wine could be read and so wins, showHud arrives with the later read,
  // and displayAsBB was toggled from its default of true.
  expect(appearance()).toMatchObject({ themeId: 'slate', preferences: { showHud: true, displayAsBB: false } });
  expect(puts.map(({ key }) => key)).toEqual(['tableTheme', 'tablePreferences']);
});

test('changes that follow each other leave once for each key', async () => {
  const { authStore, appearance, progressStore } = await open();
  authStore.setState(anna);
  await settle();
  for (const volume of [0.1, 0.2, 0.3]) appearance().updatePreference('soundVolume', volume);
  appearance().setTheme('slate');
  appearance().setTheme('no such theme');
  appearance().updatePreference('playerStackStyle', 'racer');
  await settle();
  expect(puts).toEqual([
    { key: 'tableTheme', value: 'slate' },
    { key: 'tablePreferences', value: expect.objectContaining({ soundVolume: 0.3, playerStackStyle: 'review' }) },
  ]);
  expect(progressStore.getState().tasks.customizeTable).toBe(true);

  puts.length = 0;
  appearance().resetPreferences();
  expect([storage.get('tableTheme'), storage.get('tablePreferences')]).toEqual([undefined, undefined]);
  await settle();
  expect(puts.map(({ key }) => key)).toEqual(['tableTheme', 'tablePreferences']);
  expect(appearance()).toMatchObject({ themeId: 'eucalyptus', preferences: { playerStackStyle: 'minimal' } });

  puts.length = 0;
  token = null;
  appearance().toggleDisplayAsBB();
  await settle();
  expect(puts).toEqual([]);
  expect(storage.get('tablePreferences')).toContain('"displayAsBB":false');
});

test('a choice that never reached the account is sent at the next start, to that account alone', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  served = { tableTheme: 'wine' };
  const first = await open();
  first.authStore.setState(anna);
  await settle();
  first.appearance().setTheme('slate'); // and the application is closed at once

  // Dropping the timers plays the closing of the application: the waiting send does not happen,
  // while the storage stays.
  vi.clearAllTimers();
  vi.resetModules();
  const other = await open();
  other.authStore.setState({ user: { sub: 'auth0|bert' }, isAuthenticated: true });
  await settle();
  // The storage held slate at this start, but the account of this user wins, and the unsent choice
  // is left for its owner.
  expect(other.appearance().themeId).toBe('wine');
  expect(puts).toEqual([]);

  vi.resetModules();
  const next = await open();
  next.authStore.setState(anna);
  await settle();
  // By now the storage says wine, written when the other account was read, so slate has to come
  // from the unsent record kept under this sub.
  expect(next.appearance().themeId).toBe('slate');
  expect(puts).toEqual([{ key: 'tableTheme', value: 'slate' }]);
  expect(storage.get('tableAppearanceUnsent.auth0|anna')).toBe('{}');
});

test.each([
  ['no JSON', '{', 'minimal'],
  ['no record', '"pill"', 'minimal'],
  ['an empty seat style', '{"playerStackStyle":null}', 'minimal'],
  ['an older name', '{"playerStackStyle":"racer"}', 'review'],
])('a stored record that is %s', async (_name, stored, seatStyle) => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  storage.set('tablePreferences', stored).set('tableTheme', 'gone');
  const { appearance } = await open();
  expect(appearance()).toMatchObject({ themeId: 'eucalyptus', preferences: { playerStackStyle: seatStyle } });
  // Spreading the string "pill" would give the keys 0 to 3, so it has to be refused before the
  // merge.
  expect(Object.keys(appearance().preferences)).not.toContain('0');
});
