import { outside } from '../service';
import { ensureAnalyticsClientId } from './clientId';
import type { EventParams } from './trackEvent';

type AnalyticsUser = { user_id?: string; email?: string; name?: string };

let isStarted = false;
/** Who is signed in. Known before the start too, since the sign-in is read earlier. */
let user: AnalyticsUser | null = null;
/** What goes with every event. */
let common: EventParams = {};

/** Starts product analytics once. Events from before are lost. */
export async function initProductAnalytics() {
  if (isStarted || !outside.productAnalytics.url) return;
  isStarted = true;
  common = { platform: 'desktop', os: window.ostelvan.platform.name || 'unknown' };
  addEventListener('pagehide', () => send('page_leave', {}));
  if (user) identify(user);
  try {
    common = { ...common, app_version: await window.ostelvan.updater.getVersion() };
  } catch (error) {
    console.warn('[Analytics] The version is not known (non-fatal):', error);
  }
}

export function identifyAnalyticsUser(signedIn: AnalyticsUser) {
  if (!signedIn.user_id) return;
  user = signedIn;
  if (isStarted) identify(signedIn);
}

/** Sets properties of the signed-in user. */
export function setAnalyticsPersonProperties(person: EventParams) {
  if (isStarted) send('person', {}, person);
}

/** Forgets the signed-in user. */
export function resetAnalytics() {
  user = null;
}

/** Sends an event to product analytics alone, however often it comes. */
export function captureProductEvent(name: string, params: EventParams = {}) {
  if (isStarted) send(name, params);
}

const identify = (signedIn: AnalyticsUser) => send('identify', {}, signedIn);

function send(event: string, params: EventParams, person?: EventParams) {
  const { url, projectKey } = outside.productAnalytics;
  const body = {
    project: projectKey,
    client: ensureAnalyticsClientId(),
    user: user?.user_id, // without one no profile is kept
    event,
    properties: { ...common, ...params },
    person,
    time: new Date().toISOString(),
  };
  // It must also leave while the page is being closed.
  fetch(`${url}/events`, { method: 'POST', body: JSON.stringify(body), keepalive: true }).catch(() => {}); // one that gets lost harms nobody
}
