/*
 * Checks the cached creation date of the account. Three queued answers serve anna's failed read,
 * her retry and bob's read, so the order of the calls matters.
 */
import { expect, test, vi } from 'vitest';
import type { UserProfile } from '../../bridge/service';
import { userApiClient } from '../service/userApiClient';
import { accountAgeDays, accountCreatedAt, primeAccountAge } from './accountAge';

test('the profile is read once for a user, again after a failure, and never counts for another', async () => {
  const answers: (() => Promise<UserProfile>)[] = [
    () => Promise.reject(new Error('offline')),
    async () => ({ createdAt: '2026-01-01T00:00:00Z' }),
    async () => ({}),
  ];
  const getProfile = vi.spyOn(userApiClient, 'getProfile').mockImplementation(() => answers.shift()!());

  expect(await accountCreatedAt('anna')).toBeNull();
  expect(accountAgeDays()).toBeUndefined();
  expect(await accountCreatedAt('anna')).toBe(Date.UTC(2026, 0, 1));
  // The date is known by now, so this sends no request and the count stays at two.
  primeAccountAge('anna');
  expect(getProfile).toHaveBeenCalledTimes(2);
  // One millisecond short of ten days, which is rounded down to nine.
  vi.useFakeTimers({ now: Date.UTC(2026, 0, 11) - 1 });
  expect(accountAgeDays()).toBe(9);
  vi.useRealTimers();

  expect(await accountCreatedAt('bob')).toBeNull();
  expect(accountAgeDays()).toBeUndefined();
});
