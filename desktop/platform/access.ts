import type { IncomingMessage } from 'node:http';
import { HOST, ORIGIN } from './address';

const COOKIE = 'ostelvan';

/** What tells our own window from everybody else. It reaches the browser through the pipe. */
export const cookieWith = (secret: string) =>
  ({ name: COOKIE, value: secret, url: ORIGIN, httpOnly: true, sameSite: 'Strict' }) as const;

/**
 * Whether a request comes from our own page. The server can be reached by every program and every web page on this
 * computer, and behind it lie the player's files. Three things must hold: the request was made for our name (another name
 * may have been pointed at this computer), a page of ours made it, and it carries the secret that only our window has.
 */
export function isFromOurPage(
  { headers, method }: Pick<IncomingMessage, 'headers' | 'method'>,
  secret: string,
): boolean {
  const isOurs = headers.origin
    ? headers.origin === ORIGIN
    : method === 'GET' && ['same-origin', 'none'].includes(String(headers['sec-fetch-site']));
  return headers.host === HOST && isOurs && (headers.cookie ?? '').split('; ').includes(`${COOKIE}=${secret}`);
}

/** The window may ask for its page before the browser can take the cookie. Sent round once more, it brings the cookie along. */
export const isTooEarly = (request: IncomingMessage, secret: string) =>
  request.url === '/' && request.headers['sec-fetch-dest'] === 'iframe' && !isFromOurPage(request, secret);
