/*
 * Runs the cockpit's chat against a scripted service and checks both the requests it sends and the
 * messages the player would read. Each test opens a chat, scripts the answer, asks, waits until
 * the last message has stopped streaming, and closes the chat. The answer must be scripted before
 * the question, as asking sends the request.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { CoachChatRequest } from '../../../bridge/service';
import { Refused } from '../../../testing/scriptedService';
import { shareScriptedService } from '../../../testing/sharedScriptedService';
import { type CockpitSubject, createCockpitChat } from './cockpitChat';

const ASK = 'POST /v1/coach/chat';
/**
 * Has to match the text in cockpitChat.ts word for word, as it is repeated here and not imported.
 */
const SORRY = 'Sorry, something went wrong. Please try again.';

const service = shareScriptedService();
beforeEach(() => {
  for (const method of ['warn', 'error'] as const) vi.spyOn(console, method).mockImplementation(() => {});
});

/**
 * Opens a chat about hand 7 that has no chat yet, unless the subject says otherwise. Both helpers
 * read the store when called, so they see the newest message.
 */
function open(subject: Partial<CockpitSubject> = {}) {
  const chat = createCockpitChat(() => ({ handId: '7', chatId: null, focus: { index: 2 }, ...subject }));
  const last = () => chat.store.getState().messages.at(-1)!;
  const ended = () => vi.waitUntil(() => !last().isStreaming, { timeout: 30_000 });
  return { chat, last, ended };
}
const requests = () => service.bodiesOf(ASK) as CoachChatRequest[];
const answering = (chatId: string, content: string) => ({
  status: 'accepted',
  data: { chatId, turnId: '1', turn: { status: 'done', content } },
});

test('the second question goes on in the chat that the first answer named, and another hand begins its own', async () => {
  const { chat, last, ended } = open();
  service.says({ [ASK]: answering('5', 'Call.') });
  chat.ask(' What now? ');
  // Dropped, because the first reply is still streaming; the count of two requests further down
  // proves it.
  chat.ask('Too early');
  await ended();
  expect(last().text).toBe('Call.');
  const { requestId, streamChannel, ...first } = requests().at(-1)!;
  expect(requestId).toMatch(/^cockpit_\d+_[a-z\d]+$/);
  expect(streamChannel).toBe(`coach-hand-${requestId}`);
  expect(first).toMatchObject({ handId: '7', message: 'What now?', stream: true, streamDeltas: true, detach: true });

  chat.ask('And then?');
  await ended();
  // With a chat known, the request names the chat 5 and no longer the hand.
  expect(requests().at(-1)).toMatchObject({ chatId: '5', message: 'And then?' });
  expect(requests().at(-1)).not.toHaveProperty('handId');
  expect(requests()).toHaveLength(2);
  chat.close();

  // A chat known beforehand is used from the first question on, though this conversation's own
  // store has none yet.
  const known = open({ handId: '8', chatId: '6' });
  known.chat.ask('And here?');
  await known.ended();
  expect(requests().at(-1)).toMatchObject({ chatId: '6' });
  known.chat.close();
});

test('whatever goes wrong, the player reads an apology and can ask again', async () => {
  const { chat, last, ended } = open();
  service.says({ [ASK]: new Refused(500, {}) });
  chat.ask('What now?');
  await ended();
  expect(last()).toMatchObject({ text: SORRY, retryText: 'What now?' });
  service.says({ [ASK]: answering('5', 'Call.') });
  // Retrying removes the failed message and asks its retryText again, so the list below holds the
  // question once and no apology.
  chat.retry(last());
  await ended();
  expect(chat.store.getState().messages.map(({ text }) => text)).toEqual(['What now?', 'Call.']);
  chat.close();
});

test('a question that nobody answers ends after 330 s', async () => {
  // Only these two are faked; everything else that tells time goes on as usual.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const { chat, last } = open();
  // Accepted, but without a turn: the chat is known and the reply stays open.
  service.says({ [ASK]: { status: 'accepted', data: { chatId: '9' } } });
  chat.ask('What now?');
  await vi.waitUntil(() => chat.store.getState().chatId === '9', { timeout: 30_000 });
  // After 290 s the reply is still awaited; the 40 s that follow make up the 330.
  await vi.advanceTimersByTimeAsync(290_000);
  expect(last()).toMatchObject({ text: '', isStreaming: true });
  await vi.advanceTimersByTimeAsync(40_000);
  expect(last()).toMatchObject({ text: SORRY, retryText: 'What now?', isStreaming: false });
  chat.close();
  vi.useRealTimers();
});
