/*
 * Runs the named work and replies under the id of the call; a throw or a rejection becomes an
 * error text there.
 */
import { parentPort } from 'node:worker_threads';
import type { TextCall, TextReply } from './textReader';
import { textWork } from './textWork';

parentPort!.on('message', async ({ id, name, args }: TextCall) => {
  const reply: TextReply = await Promise.resolve(args)
    .then(args => (textWork[name] as (...args: unknown[]) => unknown)(...args))
    .then(
      reading => ({ id, reading }),
      error => ({ id, error: String(error) }),
    );
  parentPort!.postMessage(reply);
});
