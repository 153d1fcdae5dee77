import { createServer, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { listenTo } from '../../../testing/listenTo';
import { shareService } from '../../../testing/sharedService';
import { askCoach, tellHand } from '../../../testing/tellHands';

/** What the model says to the coach, and the last instructions that it heard. */
let reply = (response: ServerResponse): unknown => response.writeHead(500).end();
let heard = '';
const model = createServer((request, response) => {
  let body = '';
  request.on('data', part => (body += part));
  request.on('end', () => {
    heard = JSON.parse(body).messages[0].content;
    reply(response);
  });
});
beforeAll(async () => {
  await new Promise<void>(resolve => model.listen(0, '127.0.0.1', resolve));
  process.env.OSTELVAN_MODEL_URL = `http://127.0.0.1:${(model.address() as AddressInfo).port}`;
});
afterAll(() => {
  delete process.env.OSTELVAN_MODEL_URL;
  model.close();
});
const { service, ask } = shareService();

test("the player's language model writes the reply from what the coach found, and he answers himself where it fails", async () => {
  const { _id: handId } = await tellHand(ask, '6-max cash 100bb. I fold KdJc under the gun.');
  const own = await askCoach(ask, { handId, message: 'Was that fold right?' });
  expect(own).toMatch(/^\*Before the flop.*KJo/s);

  const streamChannel = 'coach-hand-test';
  const { ofKind, leave } = await listenTo(service.url, streamChannel);
  const write = (response: ServerResponse, content: string) =>
    response.write(`data: ${JSON.stringify({ choices: [{ delta: { content } }] })}\n\n`);
  const isTold = (delta: string) => vi.waitUntil(() => ofKind('coach_chunk').some(chunk => chunk.delta === delta));
  reply = async response => {
    write(response, '{"answer": "**Yes.** Fold');
    await isTold('**Yes.**');
    write(response, ' it."}');
    response.end();
  };
  expect(await askCoach(ask, { handId, message: 'and from the button?', streamChannel })).toBe('**Yes.** Fold it.');
  expect(heard).toContain('KJo');

  reply = async response => {
    write(response, '{"answer": "Perhaps you');
    await isTold('Perhaps');
    response.destroy();
  };
  const instead = await askCoach(ask, { handId, message: 'Was that fold right?', streamChannel });
  await vi.waitUntil(() => ofKind('coach_complete').length === 2);
  leave();
  expect(ofKind('coach_chunk')).toMatchObject([
    { delta: '**Yes.**', seq: 0, reset: true },
    { delta: ' Fold it.', seq: 1, reset: false },
    { delta: 'Perhaps', seq: 0, reset: true },
    { delta: instead, seq: 1, reset: true },
  ]);
});
