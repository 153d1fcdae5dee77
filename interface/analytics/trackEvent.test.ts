/*
 * Sends events through trackEvent under a fake clock and checks which of them reach a stubbed
 * fetch. Product analytics is not started here, so the posts are those of web analytics alone. The
 * times of sent events outlive a test, so the tests use different event names.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { givePageBridge } from '../../testing/pageBridge';
import { outside } from '../service/outside';
import { analytics } from './analytics';
import { trackEvent } from './trackEvent';

const posts: { url: string; body: { events: { name: string; params: object }[] } }[] = [];

beforeEach(() => {
  // Also fakes `Date.now()`, by which repeats are measured.
  vi.useFakeTimers();
  posts.length = 0;
  givePageBridge();
  outside.webAnalytics = { url: 'http://analytics.test', measurementId: 'M-1', apiSecret: 'secret' };
  vi.stubGlobal('fetch', async (url: string, { body }: { body: string }) =>
    posts.push({ url, body: JSON.parse(body) }),
  );
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('an event leaves without its empty parameters, and not again within its window', () => {
  expect(trackEvent('seen', { hands: 1, room: '', live: false })).toBe(true);
  vi.advanceTimersByTime(500);
  expect(trackEvent('seen', { live: false, hands: 1 })).toBe(false); // the order of parameters says nothing
  // Now 800 ms after the first sending, past the window of 750. The dropped call at 500 ms did not
  // move its start.
  vi.advanceTimersByTime(300);
  expect(trackEvent('seen', { hands: 1, live: false })).toBe(true);
  // A window of 0 skips the check, so the same event leaves again at once.
  expect(trackEvent('seen', { hands: 1, live: false }, { dedupeMs: 0 })).toBe(true);

  expect(posts).toHaveLength(3);
  expect(posts[0]!.url).toBe('http://analytics.test/mp/collect?measurement_id=M-1&api_secret=secret');
  const session_id = expect.stringMatching(/^\d+$/);
  expect(posts[0]!.body.events).toEqual([
    { name: 'seen', params: { session_id, engagement_time_msec: '100', hands: 1, live: false } },
  ]);
});

test('each event has its own window', () => {
  analytics.importFailed({ reason: 'disk' });
  // Still inside the ten seconds of this event, so the second 'disk' is dropped, while 'network'
  // differs and leaves.
  vi.advanceTimersByTime(9000);
  analytics.importFailed({ reason: 'disk' });
  analytics.importFailed({ reason: 'network' });
  analytics.viewSession(7, null);
  expect(posts.map(({ body }) => body.events[0]!.name)).toEqual(['import_failed', 'import_failed', 'view_session']);
  // The 7 replaces the session id that web analytics would put in itself.
  expect(posts[2]!.body.events[0]!.params).toMatchObject({ session_id: 7 });
});
