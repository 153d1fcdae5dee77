import { randomBytes } from 'node:crypto';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { PAGE_ORIGIN } from '../bridge/outside';

const ADDRESS_LASTS_MS = 3600_000;

export type Storage = Awaited<ReturnType<typeof startStorage>>;

/**
 * Hands out large files at addresses of their own. Who knows an address needs no token, so it can't be guessed, lasts an hour
 * and takes none: a token that came along would have been sent to a stranger.
 */
export async function startStorage() {
  const lent = new Map<string, { readZipped: () => Buffer | null; untilMs: number }>();

  const server = createServer((request, response) => {
    const file = lent.get(request.url!.slice(1));
    const refuse = (status: number, message: string) =>
      response.writeHead(status, { 'access-control-allow-origin': PAGE_ORIGIN }).end(message);
    if (request.headers.authorization) return refuse(400, 'This address takes no Authorization header');
    if (request.method !== 'GET') return refuse(405, 'This address can only be read');
    if (!file || file.untilMs <= Date.now()) return refuse(403, 'The address is not valid, or no longer');
    const bytes = file.readZipped();
    if (!bytes) return refuse(404, 'The file is gone');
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

  return {
    /** An address at which zipped JSON text can be read from now on. */
    lend(readZipped: () => Buffer | null) {
      const nowMs = Date.now();
      for (const [secret, { untilMs }] of lent) if (untilMs <= nowMs) lent.delete(secret);
      const secret = randomBytes(32).toString('base64url');
      const untilMs = nowMs + ADDRESS_LASTS_MS;
      lent.set(secret, { readZipped, untilMs });
      return { url: `http://127.0.0.1:${port}/${secret}`, expiresAt: new Date(untilMs).toISOString() };
    },
    async stop() {
      server.closeAllConnections();
      await new Promise(resolve => server.close(resolve));
    },
  };
}
