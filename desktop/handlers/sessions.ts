import type { Handlers } from '../../bridge/requests';

export const sessionsHandlers = {
  'sessions:getLive': async () => [],
} satisfies Partial<Handlers>;
