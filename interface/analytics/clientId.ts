import { readLocal, writeLocal } from '../kit/localStore';

const CLIENT_ID_KEY = 'ov_ga_client_id';

/** Names this installation to the analytics services. Made once, it survives restarts. */
export function ensureAnalyticsClientId(): string {
  const stored = readLocal(CLIENT_ID_KEY);
  if (stored) return stored;
  const made = `${Date.now()}.${Math.random().toString(36).slice(2)}`;
  writeLocal(CLIENT_ID_KEY, made);
  return made;
}
