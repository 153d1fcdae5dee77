import type { Outside } from '../../bridge/outside';

const NOTHING: Outside = {
  serviceUrl: '',
  realtimeUrl: '',
  productAnalytics: { url: '', projectKey: '' },
  webAnalytics: { url: '', measurementId: '', apiSecret: '' },
  webSiteUrl: '',
  downloadUrl: '',
  supportMail: '',
};

/** The addresses outside the application. Whatever needs an empty one is left out. */
export const outside: Outside = { ...NOTHING, ...globalThis.window?.ostelvanOutside };
