import type { IncomingMessage } from 'node:http';
import { PAGE_ORIGIN, type ServiceSecrets } from '../../bridge/outside';

type Asked = Pick<IncomingMessage, 'headers' | 'url'>;

/** What a request asks for: its address without the secret with which it begins. Null for whoever is not to have an answer. */
export function askedPath(request: Asked, { service, signInPage }: ServiceSecrets): string | null {
  const [, secret, path = ''] = /^\/([\w-]+)(\/.*)$/.exec(request.url!) ?? [];
  const isKnown = secret === service || (secret === signInPage && path.startsWith('/authorize?'));
  return isKnown && isFromOurs(request) ? path : null;
}

/**
 * Whether a request comes from Ostelvan: from its page, from its main process, which names no origin, or from our own page for
 * the sign-in. Every other page in the player's browser can reach this service as well, and could say any name to it.
 */
function isFromOurs({ headers }: Asked): boolean {
  const { host = '', origin } = headers;
  if (!/^127\.0\.0\.1:\d+$/.test(host)) return false; // a foreign name that was pointed at this computer
  if (origin) return [PAGE_ORIGIN, `http://${host}`].includes(origin);
  // A browser leaves the origin out when it only opens or embeds something, but then it says this.
  return ['none', 'same-origin'].includes(String(headers['sec-fetch-site'] ?? 'none'));
}
