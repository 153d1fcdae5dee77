import Pusher, { type Channel } from 'pusher-js';
import { realtimeClientSettings } from '../../bridge/outside';
import { outside } from './outside';

/** A request goes out anyway after this long. */
const HEARD_WITHIN_MS = 1000;

let client: Pusher | null = null;

/** One connection serves the whole page. It opens when somebody first listens, and comes back by itself unless given up. */
function ensureRealtimeClient(current: Pusher | null): Pusher {
  if (current && !['disconnected', 'failed'].includes(current.connection.state)) return current;
  if (!outside.realtimeUrl) throw new Error('There is no analysis service.');
  const { key, options } = realtimeClientSettings(outside.realtimeUrl);
  return new Pusher(key, options);
}

/** What is to be done for the events of a channel, by their names. */
export type HandlersOf<Events> = { [Name in keyof Events]?: (data: Events[Name]) => void };

/** Hears a channel of the service until `leave`. Whoever asks for something on it waits for `isHeard` first. */
export function joinChannel<Events>(name: string, handlers: HandlersOf<Events>) {
  client = ensureRealtimeClient(client);
  const ours = client;
  const channel = ours.subscribe(name);
  for (const [event, handler] of Object.entries(handlers)) channel.bind(event, handler as () => void);
  const isJoined = () => ours.channel(name) === channel;
  return {
    channel,
    isJoined,
    isHeard: heard(channel),
    leave() {
      channel.unbind_all();
      if (isJoined()) ours.unsubscribe(name);
    },
  };
}

/** What is sent before would be missed. */
const heard = (channel: Channel) =>
  new Promise<void>(resolve => {
    if (channel.subscribed) return resolve();
    setTimeout(resolve, HEARD_WITHIN_MS);
    channel.bind('pusher:subscription_succeeded', () => resolve());
  });
