/*
 * Builds the page's object by walking two lists of channels. Each request becomes a function that
 * passes its arguments on to the connection, and each subscription one that registers a listener
 * there. A few members are then renamed, doubled or added by hand. The final cast means that the
 * compiler doesn't check the result against its type.
 */
import type { DesktopBridge } from '../../../bridge/desktopBridge';
import { SUBSCRIPTIONS } from '../../../bridge/events';
import { REQUESTS } from '../../../bridge/requests';
import type { PageConnection } from './connection';

type Members = Record<string, (...args: never[]) => unknown>;

/** Makes the object that the page sees, from the two lists: a request "db:getHands" becomes `db.getHands`. */
export function createBridge(
  connection: Omit<PageConnection, 'onContextMenu' | 'onDesktopNotice'>,
  platform: string,
): DesktopBridge {
  const { request, notify, on, removeListeners } = connection;
  const bridge: Record<string, Members> = {};

  for (const channel of Object.keys(REQUESTS)) {
    const [namespace, member] = channel.split(':') as [string, string];
    bridge[namespace] ??= {};
    bridge[namespace][member] = (...args: unknown[]) => request(channel, args);
  }
  // This has to follow the requests: it creates no namespace itself, so one without any request
  // would fail here.
  for (const [namespace, members] of Object.entries(SUBSCRIPTIONS)) {
    for (const [member, event] of Object.entries(members)) {
      // These hear the first value of an event only; `on` hears all.
      bridge[namespace]![member] = (listener: (...payload: unknown[]) => void) =>
        on(event, (...payload) => listener(...payload.slice(0, 1)));
    }
  }
  const { 'context-menu': contextMenu, ...namespaces } = bridge;
  return {
    ...namespaces,
    contextMenu,
    db: { ...bridge.db, getSettings: bridge.db!.getAllPreferences },
    vov: {
      ...bridge.vov,
      // Clears these events for everyone, also for listeners that were added through `on`.
      removeClassificationListeners: () => Object.values(SUBSCRIPTIONS.vov).forEach(removeListeners),
    },
    platform: {
      name: platform,
      isMac: platform === 'darwin',
      isWindows: platform === 'win32',
      isLinux: platform === 'linux',
    },
    on,
    log: (message: string) => notify('log', message),
  } as unknown as DesktopBridge;
}
