import type { DesktopBridge } from '../bridge/desktopBridge';
import type { EventChannel, Events } from '../bridge/events';

type Members = { [Namespace in keyof DesktopBridge]?: Partial<DesktopBridge[Namespace]> };

/** Of an event's data, what matters to a test. */
type Parts<Payload extends unknown[]> = { [Index in keyof Payload]: Partial<Payload[Index]> };

/** Gives code of the page a bridge with the members that a test needs. The test itself then sends the events. */
export function givePageBridge(members: Members = {}) {
  const listeners = new Map<EventChannel, Set<(...payload: never[]) => void>>();
  const on = (channel: EventChannel, listener: (...payload: never[]) => void) => {
    const ours = listeners.get(channel) ?? new Set();
    listeners.set(channel, ours.add(listener));
    return () => ours.delete(listener);
  };
  const send = <Channel extends EventChannel>(channel: Channel, ...payload: Parts<Events[Channel]>) => {
    for (const listener of listeners.get(channel) ?? []) listener(...(payload as never[]));
  };
  Object.assign(globalThis, { window: { ostelvan: { on, ...members } } });
  return { send };
}
