import type { Channel, default as Pusher } from 'pusher-js';
import { startEventReplay } from '../../../bridge/eventReplay';
import { realtimeClientSettings } from '../../../bridge/outside';
import type { AnalysisChannelEvents, SessionChannelEvents } from '../../../bridge/service';
import type { Services } from '../../services';

export type Realtime = ReturnType<typeof createRealtime>;

/** What is to be done for the events of a channel, by their names. */
type HandlersOf<Events> = { [Name in keyof Events]?: (data: Events[Name]) => void };
type ReplayOptions = Pick<Parameters<typeof startEventReplay>[0], 'readLog' | 'onStalled'>;

/** The request goes out anyway after this long: what is told meanwhile can still be read in the log. */
const LISTENS_WITHIN_MS = 3000;
const FREQUENT_EVENT = /^(study_|llm_|pusher)/;

/** Hears what the service tells on its realtime channels, over one connection that opens when it is first needed. */
export function createRealtime(services: Services) {
  const channels = new Map<string, Channel>();
  let opening: Promise<Pusher> | undefined;
  let client: Pusher | undefined;

  async function open(): Promise<Pusher> {
    const realtimeUrl = (await services.outside)?.realtimeUrl;
    if (!realtimeUrl) throw new Error('There is no analysis service.');
    const { default: Client } = await import('pusher-js');
    const { key, options } = realtimeClientSettings(realtimeUrl);
    client = new Client(key, options);
    client.connection.bind('connected', () => console.log('[PusherService] Connected'));
    client.connection.bind('disconnected', () => console.log('[PusherService] Disconnected'));
    client.connection.bind('error', (error: unknown) => console.error('[PusherService] Connection error:', error));
    return client;
  }

  function subscribe<Events>(name: string, handlers: HandlersOf<Events>): Channel {
    if (!client) throw new Error('PusherService not initialized');
    unsubscribe(name);
    console.log(`[PusherService] Subscribing to ${name}`);
    const channel = client.subscribe(name);
    for (const [event, handler] of Object.entries(handlers)) channel.bind(event, handler as () => void);
    channel.bind_global((event: string) => {
      if (!FREQUENT_EVENT.test(event)) console.log(`[PusherService] ${name}: ${event}`);
    });
    channels.set(name, channel);
    return channel;
  }

  function unsubscribe(name: string) {
    const channel = channels.get(name);
    if (!channel) return;
    console.log(`[PusherService] Leaving ${name}`);
    channels.delete(name);
    channel.unbind_all();
    client?.unsubscribe(name);
  }

  return {
    /** Opens the connection. The first to need it waits for the address only, and the client comes back by itself. */
    async initialize() {
      opening ??= open().catch(error => {
        opening = undefined;
        throw error;
      });
      await opening;
    },

    /** Answers the name of the channel. */
    subscribeToSession(remoteSessionId: string, handlers: HandlersOf<SessionChannelEvents>): string {
      return subscribe(`session-${remoteSessionId}`, handlers).name;
    },

    /** Whatever is lost on the way is replayed from the log of the request. */
    subscribeToAnalysis(requestId: string, handlers: HandlersOf<AnalysisChannelEvents>, replay: ReplayOptions): string {
      const channel = subscribe(`analysis-${requestId}`, handlers);
      startEventReplay({ ...replay, channel, isActive: () => channels.get(channel.name) === channel });
      return channel.name;
    },

    /** Answers when the service tells us what happens on the channel, or is not expected to any more. */
    async listensTo(name: string) {
      const channel = channels.get(name);
      if (!channel || channel.subscribed) return;
      await new Promise<void>(resolve => {
        const timer = setTimeout(resolve, LISTENS_WITHIN_MS);
        channel.bind('pusher:subscription_succeeded', () => {
          clearTimeout(timer);
          resolve();
        });
      });
    },

    unsubscribe,
    disconnect() {
      for (const name of [...channels.keys()]) unsubscribe(name);
      client?.disconnect();
      client = undefined;
      opening = undefined;
    },
  };
}
