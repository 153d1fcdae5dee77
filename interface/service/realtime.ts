import type { Channel, default as Pusher } from 'pusher-js';
import { startEventReplay } from '../../bridge/eventReplay';
import { realtimeClientSettings } from '../../bridge/outside';
import { outside } from './outside';

export type Realtime = ReturnType<typeof createRealtime>;

/** What is to be done for the events of a channel, by their names. */
export type HandlersOf<Events> = { [Name in keyof Events]?: (data: Events[Name]) => void };

/** For a channel that has a log: what is lost on the way comes from there. */
type ReplayOptions = Pick<Parameters<typeof startEventReplay>[0], 'readLog' | 'onStalled'>;

/** Hears what the service tells on its realtime channels, over one connection that opens when it is first needed. */
export function createRealtime() {
  let opening: Promise<Pusher> | null = null;

  async function open(): Promise<Pusher> {
    if (!outside.realtimeUrl) throw new Error('No realtime service is configured');
    const { default: Client } = await import('pusher-js');
    const { key, options } = realtimeClientSettings(outside.realtimeUrl);
    return new Client(key, options);
  }

  function connect() {
    opening ??= open().catch(error => {
      opening = null;
      throw error;
    });
    return opening;
  }

  async function subscribe<Events>(name: string, handlers: HandlersOf<Events>, isWanted: () => boolean) {
    const client = await connect();
    if (!isWanted()) return null;
    if (client.connection.state !== 'connected') client.connect(); // nothing happens while it already tries
    const channel = client.subscribe(name);
    for (const [event, handler] of Object.entries(handlers)) channel.bind(event, handler as () => void);
    return { client, channel };
  }

  return {
    /** Opens the connection for who will soon listen and wants no time lost then. */
    prepare: () => void connect().catch(() => {}), // a failure is told to whoever listens
    /** `isHeard` resolves once nothing that is told on the channel is missed, and rejects when that can't be. */
    listen<Events>(name: string, handlers: HandlersOf<Events>, replay?: ReplayOptions) {
      let isLeft = false;
      const isWanted = () => !isLeft;
      const subscribed = subscribe(name, handlers, isWanted).then(found => {
        if (found && replay) startEventReplay({ ...replay, channel: found.channel, isActive: isWanted });
        return found;
      });
      return {
        isHeard: subscribed.then(found => found && hasSubscribed(found.channel)),
        leave() {
          isLeft = true;
          void subscribed.then(
            found => {
              found?.channel.unbind_all();
              found?.client.unsubscribe(name);
            },
            () => {}, // there is nothing to leave
          );
        },
      };
    },
    disconnect() {
      void opening?.then(
        client => client.disconnect(),
        () => {}, // it never opened
      );
      opening = null;
    },
  };
}

const hasSubscribed = (channel: Channel) =>
  new Promise<void>(resolve => {
    if (channel.subscribed) resolve();
    else channel.bind('pusher:subscription_succeeded', () => resolve());
  });
