/*
 * Follows one user through sign-in, start and reset, and reads from the bodies given to a stubbed
 * fetch whom each event names. The order of the calls is what is tested, and the module starts
 * only once.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { givePageBridge } from '../../testing/pageBridge';
import { outside } from '../service/outside';
import { captureProductEvent, identifyAnalyticsUser, initProductAnalytics, resetAnalytics } from './productAnalytics';

afterEach(() => vi.unstubAllGlobals());

test('events count for whoever is signed in, also when he was before the start', async () => {
  const sent: { event: string; user?: string; properties: object }[] = [];
  vi.stubGlobal('fetch', async (_url: string, { body }: { body: string }) => sent.push(JSON.parse(body)));
  vi.stubGlobal('addEventListener', () => {});
  givePageBridge({ platform: { name: 'linux' }, updater: { getVersion: async () => '1.2.3' } });
  outside.productAnalytics = { url: 'http://analytics.test', projectKey: 'key' };

  identifyAnalyticsUser({ user_id: 'anna' });
  // Lost, as nothing has started, whereas the user named one line earlier is remembered and
  // identified at the start.
  captureProductEvent('too early');
  await initProductAnalytics();
  captureProductEvent('read', { article: 1 });
  resetAnalytics();
  captureProductEvent('left');

  expect(sent.map(({ event, user }) => [event, user])).toEqual([
    ['identify', 'anna'],
    ['read', 'anna'],
    ['left', undefined],
  ]);
  // The 'read' event carries the version because the start was awaited first.
  expect(sent[1]!.properties).toEqual({ platform: 'desktop', os: 'linux', app_version: '1.2.3', article: 1 });
});
