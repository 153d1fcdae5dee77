/*
 * Renders `SolveStateView` to a string, without a job and with jobs in several states, and looks
 * for the words a reader would see.
 */
import { renderToString } from 'react-dom/server';
import { expect, test } from 'vitest';
import type { SolveJob } from '../../study/solves';
import { jobOf } from '../solves/solveGraph';
import { SolveStateView } from './SolveStateView';

/**
 * Tags and runs of space become single spaces, so that a phrase can span neighbouring elements.
 */
const shown = (job: Partial<SolveJob> | null) =>
  renderToString(<SolveStateView job={job && jobOf({ solve_key: 'key', state: 'running', ...job })} />)
    .replace(/<[^>]+>/g, ' ')
    .replace(/\s+/g, ' ');
/**
 * The extra 100 ms put the start just past the whole second, so that rounding down gives it: 46.1
 * s is shown as 0:46.
 */
const ago = (seconds: number) => new Date(Date.now() - seconds * 1000 - 100).toISOString();

test.each<[string, Partial<SolveJob> | null, string]>([
  ['no solve', null, 'No solve yet This hand has not been studied.'],
  ['one that waits', { state: 'queued', created_at: ago(10) }, 'Starting the solver 0:10 A new flop takes'],
  ['one that takes its time', { created_at: ago(46) }, 'Solving this spot 0:46 This one is taking longer than usual.'],
  ['one that began at an unknown time', {}, 'Solving this spot 0:00'],
  ['one that failed without a word', { state: 'failed' }, 'Solve failed Unknown solver error key'],
  ['one without a strategy', { state: 'succeeded' }, 'Result complete Strategy viewer data was not emitted.'],
])('%s', (_, job, text) => {
  expect(shown(job)).toContain(text);
});
