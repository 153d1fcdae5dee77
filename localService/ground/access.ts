import type { IncomingMessage } from 'node:http';
import { PAGE_ORIGIN } from '../../bridge/outside';

/**
 * Whether a request comes from Ostelvan: from its page, from its main process, which names no origin, or from our own page for
 * the sign-in. Every other page in the player's browser can reach this service as well, and could say any name to it.
 */
export function isFromOurs({ headers, socket }: Pick<IncomingMessage, 'headers' | 'socket'>): boolean {
  const ownHost = `127.0.0.1:${socket.localPort}`;
  if (headers.host !== ownHost) return false; // a foreign name that was pointed at this computer
  if (headers.origin) return [PAGE_ORIGIN, `http://${ownHost}`].includes(headers.origin);
  // A browser leaves the origin out when it only opens or embeds something, but then it says this.
  return ['none', 'same-origin'].includes(String(headers['sec-fetch-site'] ?? 'none'));
}
