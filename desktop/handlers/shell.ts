/*
 * Passes the url on to `openExternal` and answers with its outcome.
 */
import type { Handlers } from '../../bridge/requests';
import { openExternal } from '../platform/openExternal';

export const shellHandlers = {
  'shell:openExternal': async url => openExternal(url),
} satisfies Partial<Handlers>;
