import { isOnThisComputer, type Outside } from '../../bridge/outside';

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

/** The service runs on this computer: nothing of the player leaves it, and all that is written is in English. */
export const hasOwnService = isOnThisComputer(outside.serviceUrl);
