import type { Handlers } from '../../bridge/requests';
import { openExternal } from '../platform/openExternal';

export const shellHandlers = {
  'shell:openExternal': openExternal,
} satisfies Partial<Handlers>;
