import type { EventChannel, Events, SUBSCRIPTIONS } from './events';
import type { Answer, RequestChannel, Requests } from './requests';

/**
 * The one object through which the page reaches the main process: `window.ostelvan`. It has the members that the lists of
 * requests and events give it, and no others.
 */
export type DesktopBridge = {
  [Namespace in Namespaces]: RequestMembers<Namespace> & SubscriptionMembers<Namespace>;
} & {
  db: { getSettings: RequestMembers<'db'>['getAllPreferences'] };
  vov: { removeClassificationListeners: () => void };
  contextMenu: { show: RequestMember<'context-menu:show'> };
  platform: { isMac: boolean; isWindows: boolean; isLinux: boolean; name: string };
  /** Hears any event with its whole payload. Answers the function that ends the subscription. */
  on: <Channel extends EventChannel>(channel: Channel, listener: (...payload: Events[Channel]) => void) => () => void;
  /** Writes a line into the main process's log. */
  log: (message: string) => void;
};

type Namespaces = Exclude<RequestChannel extends `${infer Namespace}:${string}` ? Namespace : never, 'context-menu'>;

type RequestMember<Channel extends RequestChannel> = (
  ...args: Parameters<Requests[Channel]>
) => Promise<Answer<Channel>>;
type RequestMembers<Namespace extends string> = {
  [Channel in RequestChannel as Channel extends `${Namespace}:${infer Member}`
    ? Member
    : never]: RequestMember<Channel>;
};

type SubscriptionMembers<Namespace extends string> = Namespace extends keyof typeof SUBSCRIPTIONS
  ? {
      [Member in keyof (typeof SUBSCRIPTIONS)[Namespace]]: (
        listener: (...payload: FirstPayload<(typeof SUBSCRIPTIONS)[Namespace][Member]>) => void,
      ) => () => void;
    }
  : unknown;
type FirstPayload<Channel> = Channel extends EventChannel
  ? Events[Channel] extends []
    ? []
    : [Events[Channel][0]]
  : never;

declare global {
  interface Window {
    ostelvan: DesktopBridge;
  }
}
