import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { shareService } from '../../../testing/sharedService';
import { askCoach, tellHand } from '../../../testing/tellHands';

/** What the model says to the coach, or null where it fails, and the last instructions that it heard. */
let answer: string | null = null;
let heard = '';
const model = createServer((request, response) => {
  let body = '';
  request.on('data', part => (body += part));
  request.on('end', () => {
    heard = JSON.parse(body).messages[0].content;
    if (answer === null) response.writeHead(500).end();
    else response.end(JSON.stringify({ choices: [{ message: { content: JSON.stringify({ answer }) } }] }));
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
const { ask } = shareService();

test("the player's language model writes the reply from what the coach found, and he answers himself where it fails", async () => {
  const { _id: handId } = await tellHand(ask, '6-max cash 100bb. I fold KdJc under the gun.');
  const own = await askCoach(ask, { handId, message: 'Was that fold right?' });
  expect(own).toMatch(/^\*Before the flop.*KJo/s);
  answer = '**Yes.** Fold it from there.';
  expect(await askCoach(ask, { handId, message: 'and from the button?' })).toBe(answer);
  expect(heard).toContain('KJo');
});
