import { parentPort } from 'node:worker_threads';
import { readText } from './readText';
import type { TextCall, TextReply } from './textReader';

parentPort!.on('message', async ({ id, text, options }: TextCall) => {
  const reply: TextReply = await readText(text, options).then(
    reading => ({ id, reading }),
    error => ({ id, error: String(error) }),
  );
  parentPort!.postMessage(reply);
});
