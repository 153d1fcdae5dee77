import { once } from 'node:events';
import { type AddressInfo, connect, createServer, type Socket } from 'node:net';

/** Whoever comes while the service is away waits for it this long. */
const WAITS_MS = 10_000;

/**
 * The address at which everybody knows the service on this computer. We hold it ourselves: so the service comes back there however
 * it ended, nobody else can take its place meanwhile, and who asks it then waits a little instead of failing.
 */
export async function openServiceDoor() {
  const waiting = new Set<Socket>();
  let port: number | null = null;
  const server = createServer(caller => {
    caller.on('error', () => {}); // he is gone
    if (port !== null) return letIn(caller, port);
    waiting.add(caller);
    caller.setTimeout(WAITS_MS, () => caller.destroy());
    caller.once('close', () => waiting.delete(caller));
  });
  await once(server.listen(0, '127.0.0.1'), 'listening');

  return {
    port: (server.address() as AddressInfo).port,
    /** The port of the service itself, a new one after each start. Null while it is away. */
    leadTo(servicePort: number | null) {
      port = servicePort;
      if (port === null) return;
      for (const caller of waiting) letIn(caller, port);
      waiting.clear();
    },
    close() {
      server.close();
      for (const caller of waiting) caller.destroy();
    },
  };
}

function letIn(caller: Socket, port: number) {
  caller.setTimeout(0);
  const service = connect(port, '127.0.0.1');
  service.on('error', () => {}); // it has just ended, and its end is told below
  caller.pipe(service);
  service.pipe(caller);
  caller.once('close', () => service.destroy());
  service.once('close', () => caller.destroySoon());
}
