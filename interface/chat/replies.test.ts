/*
 * Runs the paced text reveal and the turn watch against fake timers, so that seconds of waiting
 * pass at once. A table of event lists is pushed into a new reveal for each row, and the last text
 * it showed is compared. The turn watch gets a stub client that hands out prepared turns, and its
 * callbacks are spies. Time moves only when a test advances it, so the expected counts follow from
 * the default delays of the code under test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { CoachChunk, CoachTurn } from '../../bridge/service';
import type { apiClient } from '../service';
import { coachTurnWatch } from './coachTurnWatch';
import { createPacedTextReveal } from './pacedTextReveal';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

// In the row that starts over, seq 4 freezes the text because 0 was due. The reset thaws it and
// takes 7 as the next number, so 8 then fits.
test.each<[string, CoachChunk[], string]>([
  [
    'pieces in order are joined',
    [
      { delta: 'Call ', seq: 0 },
      { delta: 'it.', seq: 1 },
    ],
    'Call it.',
  ],
  ['a missing first piece holds the text', [{ delta: 'it.', seq: 1 }], ''],
  [
    'so does one that comes twice',
    [
      { delta: 'Call ', seq: 0 },
      { delta: 'Call ', seq: 0 },
      { delta: 'it.', seq: 1 },
    ],
    'Call ',
  ],
  ['a whole text ends the wait', [{ delta: 'it.', seq: 1 }, { content: 'Call it.' }], 'Call it.'],
  [
    'the text can start over',
    [
      { delta: 'Fo', seq: 4 },
      { delta: 'Call', seq: 7, reset: true },
      { delta: '.', seq: 8 },
    ],
    'Call.',
  ],
  ['a text that begins in another way replaces the old one', [{ content: 'Fold it.' }, { content: 'Call' }], 'Call'],
])('%s', (_name, events, expected) => {
  let shown = '';
  const reveal = createPacedTextReveal(text => {
    shown = text;
  });
  for (const event of events) {
    // True even for a piece that is held back: the answer tells whether the event carried text,
    // not whether it is shown.
    expect(reveal.push(event)).toBe(true);
    // Longer than the 250 ms of a reveal, so each event is fully shown before the next comes.
    vi.advanceTimersByTime(300);
  }
  expect(shown).toBe(expected);
  reveal.stop();
  expect(reveal.push({ content: 'Late' })).toBe(false);
});

test('a burst of text grows within a quarter of a second, and never by half an emoji', () => {
  const shown: string[] = [];
  // Each card is two units long, so this makes 160 units, or 0.64 per millisecond. Seven frames of
  // 16 ms reach 71, which is rounded up to 72 to keep the emoji whole.
  const text = '🂡🂱'.repeat(40);
  createPacedTextReveal(grown => void shown.push(grown)).push({ content: text });
  vi.advanceTimersByTime(120);
  expect(shown.at(-1)!.length).toBeGreaterThan(40);
  expect(shown.at(-1)!.length).toBeLessThan(120);
  vi.advanceTimersByTime(200);
  expect(shown.at(-1)).toBe(text);
  expect(shown.filter(grown => /[\ud800-\udbff]$/.test(grown))).toEqual([]);
});

/** Answers one turn after the other, and an error for null. */
function watch(turns: (CoachTurn | null)[], { lastEventAt = (): number => 0, isSettled = (): boolean => false } = {}) {
  const read = vi.fn(async () => {
    // The last turn stays in the list and answers each further read.
    const turn = turns.length > 1 ? turns.shift()! : turns[0]!;
    if (!turn) throw new Error('offline');
    return { status: 200, data: { status: 'success', data: turn } };
  });
  const [onDone, onFailed] = [vi.fn(), vi.fn()];
  const client = { get: read } as unknown as typeof apiClient;
  coachTurnWatch({ apiClient: client, chatId: '1', turnId: '2', lastEventAt, isSettled, onDone, onFailed });
  return { read, onDone, onFailed };
}

test('a stream that goes quiet is read after 15 s, and again until the turn is done', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const { read, onDone } = watch([null, { status: 'running' }, { status: 'done', content: 'Call.' }]);
  // Checks fall every 4 s, so the one at 12 s is still too early and the first read comes at 16 s.
  // Two more follow at 20 s and 24 s.
  await vi.advanceTimersByTimeAsync(15_000);
  expect(read).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(9_000);
  expect(read).toHaveBeenCalledTimes(3);
  expect(onDone).toHaveBeenCalledExactlyOnceWith({ status: 'done', content: 'Call.' });
});

test('a stream that talks is never read, and one that never ends is given up', async () => {
  const talking = watch([{ status: 'running' }], { lastEventAt: () => Date.now() - 9_000 });
  const silent = watch([{ status: 'running' }]);
  // The first check past the limit of 330 s comes at 332 s.
  await vi.advanceTimersByTimeAsync(336_000);
  expect(talking.read).not.toHaveBeenCalled();
  expect(silent.onFailed).toHaveBeenCalledExactlyOnceWith(null);
});

test('what is settled while the turn is read stays so', async () => {
  let isSettled = false;
  const { read, onDone, onFailed } = watch([{ status: 'done', content: 'Late' }], { isSettled: () => isSettled });
  // The flag flips during the read, after the check has already looked at it, so only the second
  // look in `finish` can hold the callback back.
  read.mockImplementationOnce(async () => {
    isSettled = true;
    return { status: 200, data: { status: 'success', data: { status: 'done', content: 'Late' } } };
  });
  await vi.advanceTimersByTimeAsync(20_000);
  expect([onDone, onFailed].flatMap(({ mock }) => mock.calls)).toEqual([]);
});
