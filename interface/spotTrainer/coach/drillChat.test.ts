/*
 * Runs a drill chat against a scripted service and checks what the player reads when the coach
 * fails, with and without a reason given.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { shareScriptedService } from '../../../testing/sharedScriptedService';
import { createDrillChat } from './drillChat';

const service = shareScriptedService();
beforeAll(() => void vi.spyOn(console, 'error').mockImplementation(() => {}));

test.each<[string, Record<string, unknown>, string]>([
  ['the coach says why he has no answer', { message: 'This spot has no solve.' }, 'This spot has no solve.'],
  ['without a reason he is sorry', {}, 'Sorry, I encountered an error. Please try again.'],
])('%s', async (_name, error, expected) => {
  const chat = createDrillChat(() => 'spot1');
  service.says({
    'POST /v1/coach/chat': ({ streamChannel }: { streamChannel: string }) => {
      // The error comes over the stream before the request is answered as accepted, so the chat
      // must take it from there, not from the response.
      service.tell(streamChannel, 'coach_error', error);
      return { status: 'accepted', data: { chatId: '5', turnId: '1' } };
    },
  });
  chat.ask('Why?');
  const last = () => chat.store.getState().messages.at(-1)!;
  await vi.waitUntil(() => last().isError, { timeout: 30_000 });
  // The question is kept with the failed message, so that it can be asked again.
  expect(last()).toMatchObject({ text: expected, retryText: 'Why?' });
  chat.close();
});
