import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { startBrowser } from './browserProcess';
import { isDevelopment } from './environment';
import { windowBoundsIn } from './windowBounds';

export type StartedWindow = Awaited<ReturnType<typeof startWindow>>;

/** The first step of every start: the browser takes longer to get ready than all that it will show. */
export async function startWindow(userData: string) {
  const server = createServer();
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject).listen(isDevelopment ? 5180 : 0, '127.0.0.1', resolve);
  });
  const { port } = server.address() as AddressInfo;
  const storedBounds = windowBoundsIn(userData);
  const bounds = storedBounds.read();
  return { server, browser: startBrowser({ port, userData, bounds }), storedBounds, bounds };
}
