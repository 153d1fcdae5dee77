import { request } from './request';

/** Sessions while they are played. */
export const sessionsRequests = {
  'sessions:getLive': request<() => number[]>(),
};

export type SessionsEvents = {
  'sessions:ended': [SessionEndedEvent];
  'sessions:live-changed': [liveSessionIds: number[]];
  'sessions:analysis-changed': [{ kind: 'session' | 'sitting'; id: number }];
};

/** A session that was played until now. `credits` are its hands that are worth an analysis. */
export type SessionEndedEvent = { sessionId: number; title: string; handCount: number; credits: number };
