/*
 * Runs the event replay against a made-up channel, log and clock, so that half an hour of polling
 * passes at once. `startReplay` hands out one state object that the fakes read at the moment of
 * use; a test changes it, sends live events with `tell` and moves time with `waitUntil`. What was
 * heard, and when the log was read, is then compared.
 */
import { expect, test, vi } from 'vitest';
import { startEventReplay } from './eventReplay';
import type { EventLog } from './service';

vi.spyOn(console, 'info').mockReturnValue();

/** A channel whose time the test moves, and whose log it writes. */
function startReplay(log: Partial<EventLog> | null = { found: true }) {
  let nowMs = 0;
  let timer: { atMs: number; work: () => void } | undefined;
  const heard: string[] = [];
  const readAtMs: number[] = [];
  const onStalled = vi.fn();
  const state = { log, isActive: true, leavesAfter: '', breaksAt: '', heard, readAtMs, onStalled };
  const channel = {
    name: 'analysis-1',
    emit(event: string): unknown {
      if (event === state.leavesAfter) state.isActive = false;
      if (event === state.breaksAt) throw new Error('a handler that breaks');
      return heard.push(event);
    },
  };

  startEventReplay({
    channel,
    isActive: () => state.isActive,
    // Throwing stands for a failed request, which the replay treats like a log that was not found.
    async readLog(from) {
      readAtMs.push(nowMs);
      if (!state.log) throw new Error('offline');
      const { events = [], ...rest } = state.log;
      return { found: true, idleMs: 0, next: events.length, ...rest, events: events.slice(from) };
    },
    onStalled,
    now: () => nowMs,
    setTimer(work, delayMs) {
      timer = { atMs: nowMs + delayMs, work };
    },
  });

  return Object.assign(state, {
    // Looks up `emit` at the time of the call, so it gets the one that the replay has put in its
    // place. The cast lets the data through, which the fake's own signature lacks.
    tell: (event: string, id?: number) => channel.emit(event, ...([id && { _eid: String(id) }] as unknown as [])),
    async waitUntil(untilMs: number) {
      while (timer && timer.atMs <= untilMs) {
        const { atMs, work } = timer;
        // Emptied before the work runs, because that work sets the next timer in the same
        // variable.
        timer = undefined;
        nowMs = atMs;
        work();
        // The poll isn't awaited by its timer. This lets its pending promises settle, so the next
        // timer is set before the loop looks for it.
        await new Promise(setImmediate);
      }
      nowMs = untilMs;
    },
  });
}

const logged = (...events: string[]): EventLog['events'] =>
  events.map((event, index) => ({ event, data: { _eid: String(index + 1) } }));

test('an event is heard once, whether it comes live, from the log or both ways', async () => {
  const replay = startReplay({ events: logged('first', 'second', 'third') });
  replay.tell('first', 1);
  replay.tell('first', 1);
  await replay.waitUntil(10_000);
  expect(replay.heard).toEqual(['first', 'second', 'third']);
  replay.tell('third', 3);
  replay.tell('fourth', 4);
  expect(replay.heard).toEqual(['first', 'second', 'third', 'fourth']);
});

test('the log is read only when the channel is quiet, and sooner while events are missing', async () => {
  const replay = startReplay({ events: logged('first') });
  await replay.waitUntil(6000);
  replay.tell('first', 1);
  replay.tell('pusher:subscription_succeeded'); // says nothing of the analysis
  await replay.waitUntil(31_000);
  // The look due at 10 s finds only 4 s of quiet and waits until 16 s. Nothing is missing there,
  // so the next comes 15 s later.
  expect(replay.readAtMs).toEqual([16_000, 31_000]);
  // What is replayed is no live event: the next look follows soon.
  replay.log = { events: logged('first', 'second') };
  await replay.waitUntil(50_000);
  expect(replay.readAtMs).toEqual([16_000, 31_000, 46_000, 50_000]);
});

// Without a live event the looks come at 10 s and then every 4 s. The limit of 60 s is thus
// noticed at 62 s, and that of 360 s at 362 s.
test.each<[string, Partial<EventLog> | null, number, string | null]>([
  ['nobody knows the request', null, 62_000, 'never_started'],
  ['the request waits for its turn', { found: true, idleMs: 0 }, 29 * 60_000, null],
  ['the service has forgotten it', { found: true, idleMs: 360_000 }, 362_000, 'stale'],
])('%s', async (_name, log, atMs, reason) => {
  const replay = startReplay(log);
  await replay.waitUntil(atMs - 1);
  expect(replay.onStalled).not.toHaveBeenCalled();
  await replay.waitUntil(atMs);
  expect(replay.onStalled.mock.calls).toEqual(reason ? [[reason]] : []);
  const reads = replay.readAtMs.length;
  await replay.waitUntil(40 * 60_000);
  if (reason) expect(replay.readAtMs).toHaveLength(reads);
  // Without a stall the reading still ends, once 30 minutes have passed since the start.
  expect(replay.readAtMs.at(-1)).toBeLessThan(30 * 60_000);
  expect(replay.onStalled).toHaveBeenCalledTimes(reason ? 1 : 0);
});

test('who leaves the channel in the middle of a replay hears no more of it', async () => {
  const replay = startReplay({ events: logged('done', 'late') });
  replay.leavesAfter = 'done';
  await replay.waitUntil(60 * 60_000);
  expect(replay.heard).toEqual(['done']);
  expect(replay.readAtMs).toHaveLength(1);
});

test('a handler that breaks costs its own event, not those after it', async () => {
  vi.spyOn(console, 'error').mockReturnValueOnce();
  const replay = startReplay({ events: logged('first', 'broken', 'last') });
  replay.breaksAt = 'broken';
  await replay.waitUntil(30_000);
  // The broken event counts as seen before its handler runs, so later looks don't bring it again.
  expect(replay.heard).toEqual(['first', 'last']);
});
