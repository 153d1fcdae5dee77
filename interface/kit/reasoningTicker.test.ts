/*
 * Runs the ticker on a fake clock and collects what it shows, to check its pace, its stop and the
 * stripping of markdown.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createReasoningTicker } from './reasoningTicker';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('lines of thought follow each other calmly, without their markdown', () => {
  const shown: string[] = [];
  const ticker = createReasoningTicker(text => shown.push(text));
  for (const line of ['**Checking** the _river_', '', '## Plan', 'Bet']) ticker.enqueue(line);
  expect(shown).toEqual(['Checking the river']);
  vi.advanceTimersByTime(2500);
  expect(shown).toEqual(['Checking the river', 'Plan']);
  ticker.stop();
  vi.advanceTimersByTime(9000);
  // `stop()` has thrown away the waiting "Bet" and left the ticker idle, so "Fold" shows at once.
  ticker.enqueue('Fold');
  expect(shown).toEqual(['Checking the river', 'Plan', 'Fold']);
});
