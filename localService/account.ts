import { type Endpoints, forUser, refuse } from './ground/http';
import type { State } from './ground/state';

/** What belongs to a user's account, and what he writes to the makers. */
export function accountEndpoints(state: State): Endpoints {
  const readPreferences = state.prepare<[userId: string], { key: string; value: string }>(
    'SELECT key, value FROM preferences WHERE user_id = ?',
  );
  const writePreference = state.prepare(`
    INSERT INTO preferences (user_id, key, value) VALUES (?, ?, ?)
    ON CONFLICT (user_id, key) DO UPDATE SET value = excluded.value
  `);
  const insertFeedback = state.prepare('INSERT INTO feedback (user_id, subject, message, sent_at) VALUES (?, ?, ?, ?)');

  const { name: service } = state.prepare<[], { name: string }>('SELECT name FROM service').get()!;

  return {
    'GET /v1/my-preferences': forUser(({ user }) => ({
      preferences: Object.fromEntries(readPreferences.all(user.id).map(({ key, value }) => [key, JSON.parse(value)])),
    })),
    'PUT /v1/my-preferences': forUser(({ user, body: { key, value } }) => {
      if (typeof key !== 'string' || value === undefined) return refuse(400, 'A preference needs a key and a value');
      writePreference.run(user.id, key, JSON.stringify(value));
    }),
    'GET /v1/my-profile': forUser(({ user }) => ({
      data: { user_id: user.id, name: user.name, created_at: user.createdAt, service },
    })),
    'POST /v1/feedback': ({ user, body: { subject, message } }) => {
      if (typeof message !== 'string' || !message) return refuse(400, 'Feedback needs a message');
      insertFeedback.run(user?.id, typeof subject === 'string' ? subject : null, message, new Date().toISOString());
    },
  };
}
