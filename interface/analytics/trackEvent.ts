import { captureProductEvent } from './productAnalytics';
import { sendWebEvent } from './webAnalytics';

export type EventParams = Record<string, string | number | boolean | string[] | null | undefined>;

const REPEAT_MS = 750;
const HOUR_MS = 3_600_000;
const MANY_KEYS = 200;

/** When each event, with its parameters, was last sent. */
const sentAtMs = new Map<string, number>();

/** Sends an event to both analytics services. False when the same event was sent just before. */
export function trackEvent(name: string, params: EventParams = {}, { dedupeMs = REPEAT_MS } = {}): boolean {
  const present = Object.fromEntries(
    Object.entries(params).filter(([, value]) => value !== null && value !== undefined && value !== ''),
  );
  if (dedupeMs > 0 && isRepeat(`${name}:${sortedJson(present)}`, dedupeMs)) return false;
  captureProductEvent(name, present);
  sendWebEvent(name, present);
  return true;
}

function isRepeat(key: string, windowMs: number) {
  const nowMs = Date.now();
  const lastMs = sentAtMs.get(key);
  // A repeat leaves the time as it is: the window doesn't grow.
  if (lastMs !== undefined && nowMs - lastMs < windowMs) return true;
  sentAtMs.set(key, nowMs);
  if (sentAtMs.size > MANY_KEYS) {
    for (const [old, ms] of sentAtMs) if (nowMs - ms > HOUR_MS) sentAtMs.delete(old);
  }
  return false;
}

const sortedJson = (params: EventParams) => JSON.stringify(Object.entries(params).sort(([a], [b]) => (a < b ? -1 : 1)));
