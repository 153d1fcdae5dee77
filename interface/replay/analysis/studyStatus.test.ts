/*
 * Pins down how stored analyses and live study rows are read together: the label of the solve, the
 * stage of the narration, and what a live row may change in a hand. Several checks use `toBe` on
 * whole hands, because the helpers must return the same object when they change nothing. The last
 * test covers reading a database row and finding a snapshot in it.
 */
import { expect, test } from 'vitest';
import { getSnapshotAt, type HandAnalysisRecord, isStudyAnalysis, readAnalysisRow } from '../hand/handAnalysis';
import {
  applyLiveNarration,
  applyLiveStreetComments,
  getLiveStudyRow,
  type LiveStudyRow,
  markStudyPending,
  studyHandId,
} from './liveStudy';
import { describeHandStudyStatus, getHandStudyStage } from './studyStatus';

const graded: HandAnalysisRecord = { studySummary: {} };
const llmOnly = { studyUnsupported: { llmOnly: true } };

// The columns are the stored analysis, the live row, and the expected label and narration. An
// empty row differs from null: it is a live row that tells nothing, so what is stored still shows.
test.each<[string, HandAnalysisRecord, Partial<LiveStudyRow> | null, string | null, string | null]>([
  ['a waiting narration is none yet', { ...graded, narration: { status: 'queued' } }, {}, 'Solved', null],
  ['a running one is stored', { ...graded, narration: { status: 'running' } }, null, 'Solved', 'running'],
  ['written without a solve', { ...llmOnly, headline: 'Fold' }, null, 'Not in library', 'ready'],
  ['being written without a solve', llmOnly, null, 'Not in library', 'running'],
  ['the service keeps it locked', { studyLocked: true }, null, 'Not analysed', null],
  ['the study is ahead', graded, { status: 'running', narration: 'ready' }, 'Solving', 'ready'],
  ['a new status is named as it is', {}, { status: 'paused' }, 'paused', null],
  ['nothing is known', {}, null, null, null],
])('%s', (_name, analysis, row, label, narration) => {
  expect(describeHandStudyStatus({ analysis }, row && { handId: '1', ...row })).toMatchObject({ label, narration });
});

test('a narration that takes too long is given up', () => {
  const stageAt = (narration: HandAnalysisRecord['narration'], nowMs: number) =>
    getHandStudyStage({ ...graded, narration }, nowMs);
  // The limit itself still counts as narrating; one millisecond more gives it up.
  expect(stageAt({ status: 'queued', queuedAt: 0 }, 180_000)).toBe('narrating');
  expect(stageAt({ status: 'queued', queuedAt: 0 }, 180_001)).toBe('unavailable');
  // Without a time there is nothing to measure from, so the narration is not given up however late
  // it is.
  expect(stageAt({ status: 'running' }, 180_001)).toBe('narrating');
});

test('a live study fills in what is missing and changes nothing else', () => {
  const row: LiveStudyRow = {
    handId: 'h1',
    status: 'running',
    narration: 'running',
    comments: { a: { snapshotIndex: 0, streetComment: 'new' }, b: { snapshotIndex: 1, streetComment: 'new' } },
  };
  // A comment of blanks counts as missing, so the second is filled in while "old" stays.
  const analysis = { ...graded, snapshots: [{ streetComment: 'old' }, { streetComment: ' ' }] };
  const commented = applyLiveStreetComments({ analysis }, row);
  expect(commented.analysis!.snapshots!.map(({ streetComment }) => streetComment)).toEqual(['old', 'new']);
  // The comments are in place by now, so a second pass must hand back the same object.
  expect(applyLiveStreetComments(commented, row)).toBe(commented);

  const narrating = applyLiveNarration({ analysis }, row, 5);
  expect(narrating.analysis!.narration).toEqual({ status: 'running', startedAt: 5 });
  // The later time 6 must not replace the start at 5, or each update would put off the moment the
  // narration is given up.
  expect(applyLiveNarration(narrating, row, 6)).toBe(narrating);
  const ended = { analysis: { ...graded, narration: { status: 'failed' as const } } };
  expect(applyLiveNarration(ended, row)).toBe(ended);
  // This hand has an analysis, so it is not marked as waiting for its first one, although the row
  // is running.
  expect(markStudyPending(ended, row)).toBe(ended);
  expect(markStudyPending({}, row)).toEqual({ studyPending: true });

  expect(getLiveStudyRow({ started: true, status: { hands: [row] } }, 'h1')).toBe(row);
  expect(getLiveStudyRow({ started: false, status: { hands: [row] } }, 'h1')).toBe(null);
  // A `remote_id` of null means a hand that is not on the service yet and has no study id. Only
  // when the field is absent does `_id` stand in.
  expect([studyHandId({ _id: '7', remote_id: null }), studyHandId({ _id: '7' })]).toEqual([null, '7']);
});

test('a stored row is read with its study, and a broken text counts as empty', () => {
  const snapshots = [{ index: 0 }, { index: 2 }, { index: 4 }];
  const analysis = readAnalysisRow({
    hand_score: 80,
    tldr: 'Take away',
    snapshots: JSON.stringify(snapshots),
    mistakes: '[{',
    study: '{"studySummary":{"score":80}}',
  });
  expect(analysis).toMatchObject({
    handScore: 80,
    tlDr: 'Take away',
    snapshots,
    mistakes: [],
    decisionPointIndices: [],
    playerRanges: null,
  });
  expect(isStudyAnalysis(analysis)).toBe(true);
  // Here 2 is looked up as the snapshot's own `index`, which sits at place 1.
  expect(getSnapshotAt(analysis.snapshots, 2)).toBe(analysis.snapshots![1]);
  // Once a snapshot has a `solverRef`, 2 means the place in the list, where the snapshot with
  // index 4 stands.
  const studied = [...snapshots.slice(0, 2), { index: 4, solverRef: { version: 'v3' } }];
  expect(getSnapshotAt(studied, 2)).toBe(studied[2]);
});
