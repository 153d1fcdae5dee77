import type { Outside } from '../../bridge/outside';
import type { LocalAddresses } from '../processes/localService';
import type { SignInSettings } from './authProvider';

/** Where the service and everything around it is. Page and main process use the same addresses. */
export type OutsideWorld = Partial<Outside> & { serviceUrl: string; signIn: SignInSettings };

// Public names, not secrets: they only say which application asks.
const CLIENT_ID = 'x4Tq8mZr1LwYc6Nf3KsVb9HjDp2Ea7Gu';
const AUDIENCE = 'https://api.ostelvan.localhost';
const REALTIME_KEY = '6f0d1b7c52e94a38bd07';

/** Takes the addresses from the settings. While they name no service, ours on this computer does everything, if there is one. */
export async function findOutside(startLocalService?: () => Promise<LocalAddresses>): Promise<OutsideWorld> {
  const settings = process.env;
  const named = settings.OSTELVAN_SERVICE_URL;
  const local = named ? undefined : await startLocalService?.();
  const serviceUrl = named ? safeAddress(named) : (local?.serviceUrl ?? '');
  return {
    serviceUrl,
    realtimeUrl: safeAddress(
      settings.OSTELVAN_REALTIME_URL || (serviceUrl && `${serviceUrl.replace(/^http/, 'ws')}/app/${REALTIME_KEY}`),
    ),
    webSiteUrl: safeAddress(settings.OSTELVAN_WEB_SITE_URL ?? ''),
    signIn: {
      url: safeAddress(settings.OSTELVAN_AUTH_URL || serviceUrl),
      ...(!settings.OSTELVAN_AUTH_URL && { pageUrl: local?.signInPageUrl }),
      clientId: settings.OSTELVAN_AUTH_CLIENT_ID || CLIENT_ID,
      audience: settings.OSTELVAN_AUTH_AUDIENCE || AUDIENCE,
    },
    ...(serviceUrl && {
      productAnalytics: { url: `${serviceUrl}/analytics`, projectKey: 'ostelvan' },
      webAnalytics: { url: `${serviceUrl}/analytics`, measurementId: 'ostelvan', apiSecret: '' },
    }),
  };
}

const ENCRYPTED = /^(https|wss):$/;
const THIS_COMPUTER = /^(localhost|127(\.\d+){3}|\[::1\])$/;

/** Tokens travel encrypted, or they don't leave this computer. An address that would break this counts as none. */
export function safeAddress(address: string): string {
  if (!address) return '';
  try {
    const { protocol, hostname } = new URL(address);
    if (ENCRYPTED.test(protocol) || THIS_COMPUTER.test(hostname)) return address.replace(/\/$/, '');
    console.error(`[Main] ${address} is not used: without encryption an address must be on this computer`);
  } catch {
    console.error(`[Main] "${address}" is no address`);
  }
  return '';
}
