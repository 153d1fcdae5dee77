/*
 * Answers with the live ids, or an empty list while `sessionEnds` is unset.
 */
import type { Handlers } from '../../bridge/requests';
import type { Services } from '../services';

export const sessionsHandlers = (services: Services) =>
  ({
    'sessions:getLive': async () => services.sessionEnds?.liveIds() ?? [],
  }) satisfies Partial<Handlers>;
