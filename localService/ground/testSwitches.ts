import { setTimeout as wait } from 'node:timers/promises';
import type { Channels, Delivery } from './channels';
import { Answer, type Call, type OwnEndpoints } from './http';

/** What happens to the next matching requests: another answer, a late one, or none at all. */
type RequestSwitch = {
  method: string;
  path: string;
  times: number;
  status?: number;
  body?: unknown;
  delayMs?: number;
  silent?: boolean;
};
/** What happens to the events of a channel on their way to the listeners. The log has them in any case. */
type ChannelSwitch = { channel: string; mode: 'drop' | 'repeat' | 'delay' | 'hold' | 'flow'; delayMs?: number };

/** Lets a test make the service fail, and see what reached it. Without these no fallback could be proved. */
export function createTestSwitches() {
  const requestSwitches: RequestSwitch[] = [];
  const channelSwitches = new Map<string, ChannelSwitch>();
  const held = new Map<string, (() => void)[]>();
  let commentFailures = 0;
  const received = { requests: [] as object[], analytics: [] as object[] };

  async function before({ method, path, query, body, user }: Call): Promise<Answer | undefined> {
    if (path.startsWith('/test')) return undefined;
    if (path.startsWith('/analytics/')) received.analytics.push(body);
    else received.requests.push({ method, path, query: Object.fromEntries(query), body, userId: user?.id ?? null });

    const next = requestSwitches.find(one => one.method === method && one.path === path && one.times > 0);
    if (!next) return undefined;
    next.times -= 1;
    if (next.silent) return new Promise(() => {});
    if (next.delayMs) await wait(next.delayMs);
    return next.status ? new Answer(next.status, next.body) : undefined;
  }

  function beforeComment() {
    if (commentFailures === 0) return;
    commentFailures -= 1;
    throw new Error('A test wants this comment to fail');
  }

  const deliver: Delivery = (channel, send) => {
    const { mode, delayMs } = channelSwitches.get(channel) ?? { mode: 'flow' };
    if (mode === 'drop') return;
    if (mode === 'delay') return void setTimeout(send, delayMs);
    if (mode === 'hold') return void held.set(channel, [...(held.get(channel) ?? []), send]);
    send();
    if (mode === 'repeat') send();
  };

  function release(channel: string) {
    const waiting = held.get(channel) ?? [];
    held.delete(channel);
    for (const send of waiting) send();
  }

  const endpoints = (channels: Channels): OwnEndpoints => ({
    'POST /test/requests': ({ body }) => void requestSwitches.push({ times: 1, ...body } as RequestSwitch),
    'POST /test/channels': ({ body }) => {
      const change = body as ChannelSwitch;
      channelSwitches.set(change.channel, change);
      if (change.mode !== 'hold') release(change.channel);
    },
    'POST /test/publish': ({ body }) => {
      const { channel, event, data } = body as { channel: string; event: string; data?: Record<string, unknown> };
      channels.publish(channel, event, data ?? {});
    },
    'POST /test/comments': ({ body }) => {
      commentFailures = (body as { failures: number }).failures;
    },
    'GET /test/received': () => received,
    'DELETE /test': () => {
      requestSwitches.length = 0;
      channelSwitches.clear();
      held.clear();
      commentFailures = 0;
      received.requests.length = 0;
      received.analytics.length = 0;
    },
  });

  return { before, beforeComment, deliver, endpoints };
}
