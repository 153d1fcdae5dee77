/*
 * Runs `sessionAnalysisView` through a table of cases. In each of them a few session fields are
 * laid over a plain row and a few study fields over `NO_SESSION_STUDY`, and `toMatchObject`
 * compares just the fields that the case names.
 */
import { expect, test } from 'vitest';
import { NO_SESSION_STUDY, type SessionStudy } from '../../studyRuns';
import type { ShownSession } from '../openSession';
import { sessionAnalysisView } from './sessionAnalysis.view';

/**
 * Two ready, one failed and one unsupported hand make `current` 4 of 5. The failed one shows up in
 * `failedHands` only when the status is `done`.
 */
const counts = { total: 5, ready: 2, failed: 1, unsupported: 1 };
const study = (status: 'running' | 'done', more: Partial<SessionStudy> = {}): Partial<SessionStudy> => ({
  started: true,
  status: { status, counts, hands: [], live: {} },
  ...more,
});
/**
 * Ten uploaded hands equal the row's `hand_count` of 10, so nothing has grown. The cases with 11
 * hands make 11 > 10, which takes `isAnalyzed` away even after a finished study.
 */
const analyzed = { analysis_complete: 1, uploaded_hand_count: 10 } as const;

test.each<[string, Partial<ShownSession>, Partial<SessionStudy>, object]>([
  ['nothing', {}, {}, { status: 'idle', isAnalyzed: false, error: null }],
  ['an upload', {}, { parsing: true }, { status: 'uploading', isAnalyzed: false }],
  ['a study', {}, study('running'), { status: 'analyzing', current: 4, total: 5, isAnalyzed: false }],
  ['a second study', analyzed, study('running'), { status: 'analyzing', isAnalyzed: false }],
  ['its end', {}, study('done'), { status: 'complete', isAnalyzed: true, failedHands: 1 }],
  ['what is stored', analyzed, {}, { status: 'complete', isAnalyzed: true, failedHands: 0, isForgotten: false }],
  ['what another service has made', { ...analyzed, remote_id: null }, {}, { isAnalyzed: true, isForgotten: true }],
  ['new hands', { ...analyzed, hand_count: 11 }, {}, { status: 'complete', isAnalyzed: false }],
  ['new hands after the study', { ...analyzed, hand_count: 11 }, study('done'), { isAnalyzed: false }],
  ['a failed start', {}, { error: 'Sign in first' }, { status: 'error', error: 'Sign in first' }],
  // The study goes on although nobody knows how far it is, and the session stays in view.
  ['unknown progress', {}, study('running', { progressError: 'No.' }), { status: 'analyzing', error: 'No.' }],
])('%s', (_name, session, known, shown) => {
  // The case is spread last and so wins over these values.
  const row = {
    remote_id: '5',
    analysis_complete: 0,
    uploaded_hand_count: null,
    hand_count: 10,
    ...session,
  } as ShownSession;
  expect(sessionAnalysisView(row, { ...NO_SESSION_STUDY, ...known })).toMatchObject(shown);
});
