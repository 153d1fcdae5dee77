import { randomBytes } from 'node:crypto';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Readable } from 'node:stream';
import { PAGE_ORIGIN } from '../../bridge/outside';
import { KEEP_ALIVE_MS } from './http';

const ADDRESS_LASTS_MS = 3600_000;

export type Storage = Awaited<ReturnType<typeof startStorage>>;

/** What an address is for: one file is read there, or one is taken. */
type Place = { method: 'GET'; readZipped: () => Buffer | null } | { method: 'PUT'; take: TakeFile };
/** Answers whether the file was wanted. */
export type TakeFile = (file: Readable) => Promise<boolean>;

/**
 * Hands out and takes large files at addresses of their own. Who knows an address needs no token, so it can't be guessed, lasts
 * an hour and takes none: a token that came along would have been sent to a stranger.
 */
export async function startStorage() {
  const places = new Map<string, { place: Place; untilMs: number }>();

  const server = createServer({ keepAliveTimeout: KEEP_ALIVE_MS }, async (request, response) => {
    const { place, untilMs = 0 } = places.get(request.url!.slice(1)) ?? {};
    const answer = (status: number, message?: string) =>
      response.writeHead(status, { 'access-control-allow-origin': PAGE_ORIGIN }).end(message);
    if (request.headers.authorization) return answer(400, 'This address takes no Authorization header');
    if (!place || untilMs <= Date.now()) return answer(403, 'The address is not valid, or no longer');
    if (request.method !== place.method) return answer(405, `This address is for ${place.method} alone`);
    if (place.method === 'PUT') {
      try {
        const isWanted = await place.take(request);
        return isWanted ? answer(200) : answer(409, 'The file is here already');
      } catch (error) {
        console.error('[LocalService] A file could not be taken:', error);
        return answer(500, 'The file could not be stored');
      }
    }
    const bytes = place.readZipped();
    if (!bytes) return answer(404, 'The file is gone');
    response.writeHead(200, {
      'access-control-allow-origin': PAGE_ORIGIN,
      'cache-control': 'no-store',
      'content-type': 'application/json',
      'content-encoding': 'gzip',
    });
    response.end(bytes);
  });
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject).listen(0, '127.0.0.1', resolve);
  });
  const { port } = server.address() as AddressInfo;

  function addressFor(place: Place) {
    const nowMs = Date.now();
    for (const [secret, { untilMs }] of places) if (untilMs <= nowMs) places.delete(secret);
    const secret = randomBytes(32).toString('base64url');
    const untilMs = nowMs + ADDRESS_LASTS_MS;
    places.set(secret, { place, untilMs });
    return { url: `http://127.0.0.1:${port}/${secret}`, expiresAt: new Date(untilMs).toISOString() };
  }

  return {
    /** An address at which zipped JSON text can be read from now on. */
    lend: (readZipped: () => Buffer | null) => addressFor({ method: 'GET', readZipped }),
    /** An address that takes a file. */
    receive: (take: TakeFile) => addressFor({ method: 'PUT', take }),
    async stop() {
      server.closeAllConnections();
      await new Promise(resolve => server.close(resolve));
    },
  };
}
