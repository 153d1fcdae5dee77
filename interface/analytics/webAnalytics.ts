import { outside } from '../service';
import { ensureAnalyticsClientId } from './clientId';
import type { EventParams } from './trackEvent';

/** Begins with the first event and ends with the page. */
let sessionId = '';

export function sendWebEvent(name: string, params: EventParams) {
  const { url, measurementId, apiSecret } = outside.webAnalytics;
  if (!url) return;
  sessionId ||= String(Date.now());
  const query = new URLSearchParams({ measurement_id: measurementId, api_secret: apiSecret });
  const event = { name, params: { session_id: sessionId, engagement_time_msec: '100', ...params } };
  fetch(`${url}/mp/collect?${query}`, {
    method: 'POST',
    body: JSON.stringify({ client_id: ensureAnalyticsClientId(), events: [event] }),
  }).catch(() => {}); // An event that gets lost harms nobody.
}
