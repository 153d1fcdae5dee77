/*
 * Subscribes to a channel and gathers its events in a list, which can be read by kind until the
 * caller leaves.
 */
import Pusher from 'pusher-js';
import { realtimeClientSettings } from '../bridge/outside';
import { realtimeUrlOf } from './localService';

/** Keeps what a service tells on a channel from now on. */
export async function listenTo(serviceUrl: string, channelName: string) {
  const { key, options } = realtimeClientSettings(realtimeUrlOf(serviceUrl));
  const client = new Pusher(key, options);
  const told: [event: string, data: Record<string, unknown>][] = [];
  const channel = client.subscribe(channelName);
  channel.bind_global((event: string, data: Record<string, unknown>) => told.push([event, data]));
  // Returns only once the subscription stands: what a test triggers earlier might be told before
  // anybody listens.
  await new Promise<void>(resolve => channel.bind('pusher:subscription_succeeded', () => resolve()));
  return {
    ofKind: (kind: string) => told.filter(([event]) => event === kind).map(([, data]) => data),
    leave: () => client.disconnect(),
  };
}
