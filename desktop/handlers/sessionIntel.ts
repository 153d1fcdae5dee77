import type { Handlers } from '../../bridge/requests';
import { emptyGlobal } from '../analytics/globalIntel';
import { emptyLocal } from '../analytics/localIntel';
import { runWithQueryWorker } from '../processes/runWithQueryWorker';
import type { Services } from '../services';
import { orAnswer } from './answers';

/** Reports about sessions. Where none can be made, the page gets one without sections. */
export const sessionIntelHandlers = (services: Services) =>
  ({
    'sessionIntel:getGlobal': orAnswer(
      async () => (services.vov ? runWithQueryWorker(services, 'vov', 'getGlobalIntel') : emptyGlobal()),
      () => emptyGlobal(),
      '[sessionIntel:getGlobal]',
    ),
    'sessionIntel:getLocal': orAnswer(
      async (id, options) =>
        services.vov && id ? runWithQueryWorker(services, 'vov', 'getLocalIntel', id, options) : emptyLocal(id),
      (_error, id) => emptyLocal(id),
      '[sessionIntel:getLocal]',
    ),
  }) satisfies Partial<Handlers>;
