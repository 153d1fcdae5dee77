const CLIENT_ID_KEY = 'ov_ga_client_id';

/** Names this installation to the analytics services. Made once, it survives restarts. */
export function ensureAnalyticsClientId(): string {
  const made = `${Date.now()}.${Math.random().toString(36).slice(2)}`;
  try {
    const stored = localStorage.getItem(CLIENT_ID_KEY);
    if (!stored) localStorage.setItem(CLIENT_ID_KEY, made);
    return stored || made;
  } catch {
    return made; // The page starts also without storage.
  }
}
