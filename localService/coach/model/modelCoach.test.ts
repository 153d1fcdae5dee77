import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import type { Message } from '../../ground/languageModel';
import { answerByModel } from './modelCoach';

/** A model that says one reply after the other, whole or sign by sign, and keeps what it was told. */
let replies: unknown[] = [];
let isInPieces = false;
let heard: Message[][] = [];
let server: Server;
beforeAll(async () => {
  server = createServer((request, response) => {
    let body = '';
    request.on('data', part => (body += part));
    request.on('end', () => {
      heard.push(JSON.parse(body).messages);
      const reply = replies.shift();
      const content = typeof reply === 'string' ? reply : JSON.stringify(reply);
      if (reply === undefined) return;
      if (!isInPieces) return response.end(JSON.stringify({ choices: [{ message: { content } }] }));
      for (const sign of content)
        response.write(`data: ${JSON.stringify({ choices: [{ delta: { content: sign } }] })}\n\n`);
      response.end('data: [DONE]\n\n');
    });
  });
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve));
});
afterAll(() => void server.close());
beforeEach(() => {
  heard = [];
  written = [];
  isInPieces = false;
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});

/** The answer as it grows. */
let written: string[] = [];
const ask = (given: unknown[], limitMs = 5000) => {
  replies = [...given];
  const url = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
  const before: Message[] = [
    { role: 'user', content: 'was the 12 too much?' },
    { role: 'assistant', content: '**No.**' },
  ];
  const notes = ['**On the turn**\nBB folds **29.6%** of the time to a bet of 12.5bb.', 'A call needs 25% equity.'];
  const asked = { question: 'how often does he fold', before, hand: 'ace king suited', notes };
  return answerByModel({ url, model: 'coach', key: '' }, asked, begun => written.push(begun), limitMs);
};

test('the model answers from what the program knows, in the light of the talk', async () => {
  const answer = '**30%** of the time to your 12.5 bb with 9c8c, 98 or 55 on 962, so 2 bluffs in 3 fail.';
  expect(await ask([{ answer }])).toBe(answer);
  const [[system, ...talk]] = heard as [[Message, ...Message[]]];
  expect(system.content).toContain('BB folds **29.6%** of the time');
  expect(talk.map(({ content }) => content)).toEqual(['was the 12 too much?', '**No.**', 'how often does he fold']);
});

test('what nobody has worked out is not told', async () => {
  const invented = { answer: 'He folds 64% of the time.' };
  const mended = { answer: 'He folds 29.6% of the time.' };
  expect(await ask([invented, mended])).toBe(mended.answer);
  expect(heard[1]!.at(-1)!.content).toContain(': 64.');
  expect(await ask([invented, invented])).toBeNull();
  expect(await ask(['He folds.', { answer: ' ' }])).toBeNull();
  expect(await ask([], 200)).toBeNull();
});

test('an answer is read while it is written, but no figure before it is whole and known', async () => {
  isInPieces = true;
  const [invented, mended] = ['"He"\nfolds 22 bb, so bet.', 'Bet 12.5 bb – he folds 29.6%.'];
  expect(await ask([{ answer: invented }, { answer: mended }])).toBe(mended);
  const begun = [
    '"He"',
    '"He"\nfolds',
    'Bet',
    'Bet 12.5 bb',
    'Bet 12.5 bb –',
    'Bet 12.5 bb – he',
    'Bet 12.5 bb – he folds',
  ];
  expect(written.filter((text, place) => text !== written[place - 1])).toEqual(begun);
});
