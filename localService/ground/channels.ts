import { type Endpoints, forUser } from './http';
import type { State } from './state';

export type ChannelEvent = { event: string; data: Record<string, unknown> };
export type Channels = ReturnType<typeof createChannels>;
/** Brings an event to the listeners of its channel. */
export type Delivery = (channel: string, deliver: () => void) => void;

type Listener = (event: ChannelEvent) => void;
type EventRow = { id: number; event: string; data: string; at_ms: number };

/**
 * What the service tells while it works. Every event is kept with its id, so that a listener who missed some can read them
 * later and knows the ones he has.
 */
export function createChannels(state: State, delivery: Delivery = (_channel, deliver) => deliver()) {
  const insert = state.prepare('INSERT INTO events (channel, event, data, at_ms) VALUES (?, ?, ?, ?)');
  const readFrom = state.prepare<[channel: string, id: number], EventRow>(
    'SELECT id, event, data, at_ms FROM events WHERE channel = ? AND id >= ? ORDER BY id',
  );
  const readLast = state.prepare<[channel: string], Pick<EventRow, 'at_ms'>>(
    'SELECT at_ms FROM events WHERE channel = ? ORDER BY id DESC LIMIT 1',
  );
  const listeners = new Map<string, Set<Listener>>();

  return {
    publish(channel: string, event: string, data: Record<string, unknown>) {
      const { lastInsertRowid: id } = insert.run(channel, event, JSON.stringify(data), Date.now());
      delivery(channel, () => {
        for (const listener of listeners.get(channel) ?? []) listener(withId(Number(id), event, data));
      });
    },

    /** Answers what ends the subscription. */
    subscribe(channel: string, listener: Listener) {
      const ours = listeners.get(channel) ?? new Set();
      listeners.set(channel, ours.add(listener));
      return () => {
        ours.delete(listener);
        if (ours.size === 0) listeners.delete(channel);
      };
    },

    /** The events from a cursor on; 0 is the first. */
    readLog(channel: string, cursor: number) {
      const last = readLast.get(channel);
      const rows = readFrom.all(channel, cursor);
      return {
        found: last !== undefined,
        events: rows.map(({ id, event, data }) => withId(id, event, JSON.parse(data))),
        next: rows.length > 0 ? rows.at(-1)!.id + 1 : cursor,
        idleMs: last ? Date.now() - last.at_ms : 0,
      };
    },
  };
}

const withId = (id: number, event: string, data: Record<string, unknown>): ChannelEvent => ({
  event,
  data: { ...data, _eid: String(id) },
});

export const eventLogEndpoints = (channels: Channels): Endpoints => ({
  'GET /v1/analysis-requests/:requestId/events': forUser(({ params, query }) => ({
    data: channels.readLog(`analysis-${params.requestId}`, Number(query.get('from')) || 0),
  })),
});
