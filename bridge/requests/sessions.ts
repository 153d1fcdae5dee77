import { request } from './request';

/** Sessions while they are played. */
export const sessionsRequests = {
  'sessions:getLive': request<() => number[]>(),
};

export type SessionsEvents = {
  'sessions:ended': [{ sessionId: number; title: string; handCount: number; credits: number }];
  'sessions:live-changed': [liveSessionIds: number[]];
  'sessions:analysis-changed': [{ kind: 'session' | 'sitting'; id: number }];
};
