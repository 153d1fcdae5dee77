/**
 * What lies outside the application, as it was configured. The page finds it at `window.ostelvanOutside` before its own
 * scripts run; the main process uses the same. Whatever needs an address that is empty is left out.
 */
export type Outside = {
  /** The service's HTTP API. */
  serviceUrl: string;
  /** The service's realtime channels, with the key that its clients show: "wss://channels.example/app/KEY". */
  realtimeUrl: string;
  productAnalytics: { url: string; projectKey: string };
  webAnalytics: { url: string; measurementId: string; apiSecret: string };
  webSiteUrl: string;
  downloadUrl: string;
  supportMail: string;
};

/** Where the page lives, in development too. The service on this computer answers no other page. */
export const PAGE_ORIGIN = 'http://ostelvan.localhost';

/** In this file the service on this computer keeps everything. */
export const SERVICE_FILE = 'service.db';

/** So many changes its tables have had. The file of a newer version has had more. */
export const SERVICE_FILE_VERSION = 19;

/** What the service on this computer is told when it starts. */
export type LocalServiceStart = {
  folder: string;
  /** Any free one when left out. */
  port?: number;
  secrets?: ServiceSecrets;
};

/**
 * Each address of the service begins with a secret, since every program on this computer can reach it, also those of other users.
 * The sign-in page has its own: the address that a browser is started with can be read by everybody.
 */
export type ServiceSecrets = { service: string; signInPage: string };

/** A service at such an address comes back by itself, however bad the connection is. */
export const isOnThisComputer = (address: string) => /^https?:\/\/(localhost|127\.0\.0\.1)([:/]|$)/.test(address);
export const SERVICE_IS_STARTING = 'The analysis service is starting. Try again in a moment.';

/** Where the browser comes back to from the sign-in. The provider knows this address, so there is no other port to fall back on. */
export const SIGN_IN_CALLBACK = 'http://127.0.0.1:19876/callback';

/** What the client of the realtime channels wants to know: its key, and its options. */
export function realtimeClientSettings(realtimeUrl: string) {
  const { protocol, hostname, port, pathname } = new URL(realtimeUrl);
  const [, root, key] = /^(.*)\/app\/(\w+)$/.exec(pathname)!;
  const options = {
    cluster: '', // only the hosted service has clusters, and its address names one
    wsHost: hostname,
    wsPort: Number(port) || 80,
    wssPort: Number(port) || 443,
    wsPath: root,
    forceTLS: protocol === 'wss:',
    enabledTransports: ['ws' as const, 'wss' as const],
    disableStats: true,
  };
  return { key: key!, options };
}

declare global {
  interface Window {
    ostelvanOutside?: Partial<Outside>;
  }
}
