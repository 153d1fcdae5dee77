import type { Handlers } from '../../bridge/requests';
import { failing } from './missing';

const notReady = failing('Parser service not initialized');

export const parserHandlers = {
  'parser:parseFile': notReady,
  'parser:parseContent': notReady,
} satisfies Partial<Handlers>;
