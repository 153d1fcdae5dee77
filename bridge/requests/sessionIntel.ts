import { request } from './request';

/** How sessions went, told from the local hands alone. */
export const sessionIntelRequests = {
  'sessionIntel:getGlobal': request<() => unknown>(),
  'sessionIntel:getLocal': request<(sessionId: number, options?: unknown) => unknown>(),
};
