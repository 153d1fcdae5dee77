import type { MessageBus } from 'dbus-native';

/** Where a program of the desktop listens on the bus. */
export type BusObject = { destination: string; path: string; interface: string };

const ANSWERS_WITHIN_MS = 5000;

/**
 * The bus on which the programs of a Linux desktop talk to each other, and where its tray and its notices are. Null where there
 * is none: then whoever wanted something of it goes without.
 */
export async function openSessionBus(): Promise<MessageBus | null> {
  if (process.platform !== 'linux') return null;
  try {
    const { sessionBus } = await import('./dbus');
    const bus = sessionBus({ plainValues: true, timeout: ANSWERS_WITHIN_MS });
    bus.connection.on('error', warn);
    return bus;
  } catch (error) {
    warn(error);
    return null;
  }
}

const warn = (error: unknown) => console.warn('[Main] There is no session bus (non-fatal):', (error as Error).message);
