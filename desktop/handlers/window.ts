/*
 * Passes the window buttons on to the window service. Without a window the actions do nothing, and
 * `window:isMaximized` answers false.
 */
import type { Handlers } from '../../bridge/requests';
import type { Services } from '../services';

export const windowHandlers = (services: Services) =>
  ({
    'window:minimize': async () => services.window?.minimize(),
    'window:maximize': async () => services.window?.toggleMaximized(),
    'window:close': async () => services.window?.close(),
    'window:isMaximized': async () => (await services.window?.isMaximized()) ?? false,
  }) satisfies Partial<Handlers>;
