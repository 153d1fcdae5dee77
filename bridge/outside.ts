/**
 * What lies outside the application, as it was configured. The page finds it at `window.ostelvanOutside` before its own
 * scripts run; the main process uses the same. Whatever needs an address that is empty is left out.
 */
export type Outside = {
  /** The service's HTTP API. */
  serviceUrl: string;
  /** The service's realtime channels. */
  realtimeUrl: string;
  productAnalytics: { url: string; projectKey: string };
  webAnalytics: { url: string; measurementId: string; apiSecret: string };
  webSiteUrl: string;
  downloadUrl: string;
  supportMail: string;
};

declare global {
  interface Window {
    ostelvanOutside?: Partial<Outside>;
  }
}
