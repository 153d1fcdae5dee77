import { apiClient } from '../service';
import { createSolverClient } from './solverClient';

/** The page's client for solves. */
export const studyClient = createSolverClient({
  get baseUrl() {
    return apiClient.baseURL;
  },
  fetchImpl: authorizedFetch,
});

/** Takes the user's token along to the service, and nowhere else: stored artifacts lie at strangers' addresses. */
async function authorizedFetch(url: string, request: RequestInit): Promise<Response> {
  if (!isOfService(url)) return fetch(url, { ...request, credentials: 'omit' });
  const headers = new Headers(request.headers);
  const token = await apiClient.currentToken();
  if (token) headers.set('Authorization', `Bearer ${token}`);
  return fetch(url, { ...request, headers, credentials: 'omit', redirect: 'error' });
}

/** "https://api.example" is also how "https://api.example.org" begins. */
function isOfService(url: string): boolean {
  const base = apiClient.baseURL.replace(/\/$/, '');
  return base !== '' && url.startsWith(base) && ['', '/', '?', '#'].includes(url.charAt(base.length));
}
