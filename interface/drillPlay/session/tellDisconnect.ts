import { apiClient } from '../../service';
import { drillSessionStore } from './drillSessionStore';

/** Tells the service when the window closes in the middle of a session, until the function that it gives is called. */
export function tellDisconnect() {
  window.addEventListener('pagehide', disconnect);
  return () => window.removeEventListener('pagehide', disconnect);
}

/** There is no time for a new token, and nobody who would hear of a failure. */
function disconnect() {
  const { sessionId, status } = drillSessionStore.getState();
  if (!sessionId || status !== 'active') return;
  const { baseURL, accessToken } = apiClient;
  fetch(`${baseURL}/v1/drill-play/sessions/${encodeURIComponent(sessionId)}/end`, {
    method: 'POST',
    keepalive: true,
    headers: { 'Content-Type': 'application/json', ...(accessToken && { Authorization: `Bearer ${accessToken}` }) },
    body: JSON.stringify({ reason: 'disconnect' }),
  }).catch(() => {});
}
