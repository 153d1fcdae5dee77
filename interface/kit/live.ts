import { useEffect } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { EventChannel } from '../../bridge/events';
import { keepEqual } from './keepEqual';

type LiveOptions<Value> = {
  /** What the log says when `read` fails, such as "Failed to load sessions". */
  failure: string;
  read: () => Promise<Value>;
  /** The events that change the data. */
  after: readonly EventChannel[];
  /** How long they have to pause before the data is read again. */
  settledMs: Pause;
};

/** A function where it depends on the event. */
type Pause = number | ((channel: EventChannel) => number);

type Live<Value> = ReturnType<typeof createLive<Value>>;

/**
 * Data that several parts show, or that changes while it is shown. What one component reads for itself comes from
 * `useLoaded`. For one of several things, such as a player, a function makes the live data of each, so that nothing of
 * another one is ever shown.
 */
export function createLive<Value>({ failure, read, after, settledMs }: LiveOptions<Value>) {
  const store = createStore<{ data: Value | null; hasFailed: boolean }>()(() => ({ data: null, hasFailed: false }));
  let reading: Promise<void> | null = null;
  let isOld = true; // something may have changed since the last reading began
  let listeners = 0;
  let subscriptions: (() => void)[] = [];

  const changed = () => {
    isOld = true;
  };

  /** Hears of changes until the function that it gives is called. While nobody does, the data counts as old. */
  function listen() {
    listeners += 1;
    if (listeners === 1) subscriptions = after.map(channel => window.ostelvan.on(channel, changed));
    return () => {
      listeners -= 1;
      if (listeners > 0) return;
      for (const unsubscribe of subscriptions) unsubscribe();
      changed();
    };
  }

  /** What is known. If it is old it is read first, once for all who ask. Null when it could never be read. */
  async function load() {
    while (isOld && reading) await reading; // it began before the change
    if (isOld) {
      reading = readNow().finally(() => {
        reading = null;
      });
    }
    await reading;
    return store.getState().data;
  }

  async function readNow() {
    const stopListening = listen();
    isOld = false;
    try {
      const data = await read();
      store.setState(known => ({ data: keepEqual(known.data, data), hasFailed: false }));
    } catch (error) {
      console.error(`${failure}:`, error);
      changed();
      store.setState({ hasFailed: true });
    }
    stopListening();
  }

  /** For whoever has just changed the data himself. */
  function reread() {
    changed();
    return load();
  }

  /** Keeps the data true until the function that it gives is called. */
  function follow() {
    const stops = [listen(), whenSettled(after, settledMs, load)];
    void load();
    return () => {
      for (const stop of stops) stop();
    };
  }

  return { store, follow, load, reread };
}

/** The data, which is kept true while the component is shown. It stays when a later reading fails. */
export function useLive<Value>({ store, follow, reread }: Live<Value>) {
  useEffect(follow, [follow]);
  const data = useStore(store, state => state.data);
  const hasFailed = useStore(store, state => state.hasFailed);
  return { data, hasFailed, reread };
}

// Somebody who plays at many tables, or imports a thousand files, makes no pause for minutes.
const LONGEST_WAIT_MS = 7000;

/** Calls `act` each time that these events have come and paused, until the function that it gives is called. */
export function whenSettled(after: readonly EventChannel[], settledMs: Pause, act: () => void) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let latestMs: number | null = null;
  const end = () => {
    latestMs = null;
    act();
  };
  const subscriptions = after.map(channel =>
    window.ostelvan.on(channel, () => {
      const nowMs = Date.now();
      const pauseMs = typeof settledMs === 'number' ? settledMs : settledMs(channel);
      latestMs ??= nowMs + Math.max(pauseMs, LONGEST_WAIT_MS);
      clearTimeout(timer);
      timer = setTimeout(end, Math.min(pauseMs, latestMs - nowMs));
    }),
  );
  return () => {
    clearTimeout(timer);
    for (const unsubscribe of subscriptions) unsubscribe();
  };
}
