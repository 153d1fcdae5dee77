import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { givePageBridge } from '../../../testing/pageBridge';
import { startScriptedService } from '../../../testing/scriptedService';
import { outside } from '../../service';
import { createDrillChat } from './drillChat';

let service: Awaited<ReturnType<typeof startScriptedService>>;
beforeAll(async () => {
  service = await startScriptedService();
  outside.serviceUrl = service.url;
  outside.realtimeUrl = `${service.url.replace('http', 'ws')}/app/0123456789`;
  const preferences = { getPreference: async () => null, setPreference: async () => ({ success: true as const }) };
  givePageBridge({ auth: { getToken: async () => ({ success: true, token: 'secret' }) }, db: preferences });
  vi.spyOn(console, 'error').mockImplementation(() => {});
});
afterAll(() => service.stop());

test.each<[string, Record<string, unknown>, string]>([
  ['the coach says why he has no answer', { message: 'This spot has no solve.' }, 'This spot has no solve.'],
  ['without a reason he is sorry', {}, 'Sorry, I encountered an error. Please try again.'],
])('%s', async (_name, error, expected) => {
  const chat = createDrillChat(() => 'spot1');
  service.says({
    'POST /v1/coach/chat': ({ streamChannel }: { streamChannel: string }) => {
      service.tell(streamChannel, 'coach_error', error);
      return { status: 'accepted', data: { chatId: '5', turnId: '1' } };
    },
  });
  chat.ask('Why?');
  const last = () => chat.store.getState().messages.at(-1)!;
  await vi.waitUntil(() => last().isError, { timeout: 30_000 });
  expect(last()).toMatchObject({ text: expected, retryText: 'Why?' });
  chat.close();
});
