/*
 * Checks in which order the hands of two sessions are studied, and how a study fails, is
 * withdrawn, ends and is reviewed again. Before each test a new in-memory database gets session 1
 * with hands 1 to 3 and session 2 with hands 4 to 6. The tests steer the mocked `grade`, and wait
 * for its calls, for the events in `told` or for what is stored, because studies run on in the
 * background.
 */
import Database from 'better-sqlite3';
import { beforeEach, expect, test, vi } from 'vitest';
import { failedAnalysis } from '../../study/handAnalysis';
import { readShortHand, type ShortHand } from '../../testing/shortHand';
import { openHandStorage } from '../hands/handStorage';
import type { HandStudy } from '../hands/handStudy';
import { updateTables } from '../tables/updateTables';
import { openSessionStorage, type SessionStorage } from './sessionStorage';
import { startSessionStudies } from './sessionStudies';

const HAND: ShortHand = { hero: 'BTN', cards: 'AhKh', preflop: 'BTN r2.5, BB f' };
const RECORD = readShortHand(HAND);
const FIGURES = { noHands: 3, skippedHands: 0, totalVpipHands: 3, vpipHands: 3, heroWonBb: 0, best: null, worst: null };

let sessions: SessionStorage;
let hands: ReturnType<typeof openHandStorage>;
let studies: ReturnType<typeof startSessionStudies>;
const told: string[] = [];
const grade = vi.fn<HandStudy['grade']>();
beforeEach(() => {
  told.length = 0;
  grade.mockReset();
  const state = new Database(':memory:');
  updateTables(state);
  state.exec("INSERT INTO users VALUES ('anna', 'Anna', '')");
  hands = openHandStorage(state);
  sessions = openSessionStorage(state);
  for (const id of ['1', '2']) {
    sessions.add('anna', { fileName: 'night.txt' } as Parameters<SessionStorage['add']>[1]);
    for (const _hand of [1, 2, 3]) sessions.addStudied(id, hands.addHand('anna', RECORD, id));
    sessions.endReading(id, { figures: FIGURES });
  }
  studies = startSessionStudies({
    sessions,
    hands,
    study: { grade, narrate: async () => true },
    // Fields that an event lacks drop out: a failed hand gives "1 study_hand 1 failed", the end of
    // a study "1 study_done".
    tell: (id, event, { handId, status }) => told.push([id, event, handId, status].filter(Boolean).join(' ')),
  });
});
const ended = (id: string) => vi.waitFor(() => expect(told.at(-1)).toBe(`${id} study_done`));
const gradedHands = () => grade.mock.calls.map(([{ id }]) => id).join(' ');

test('a hand that fails holds up no other, and only such a hand is tried again', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // Only the first call fails, which is the one for hand 1.
  grade.mockRejectedValueOnce(new Error('no memory')).mockResolvedValue({ status: 'unsupported', message: '' });
  studies.start('1');
  await ended('1');
  expect(studies.studyOf('1')!.counts).toEqual({ total: 3, ready: 0, failed: 1, unsupported: 2 });
  expect(told).toContain('1 study_hand 1 failed');

  studies.start('1');
  await vi.waitFor(() => expect(studies.studyOf('1')!.counts).toMatchObject({ failed: 0, unsupported: 3 }));
  // The last 1 is the second try; hands 2 and 3 were finished and are not graded again.
  expect(gradedHands()).toBe('1 2 3 1');
});

// Each list holds the hands graded so far, two more per round, as two are studied at once. When
// session 2 is shown, hands 1 and 2 are already taken, so 4 and 5 follow, then 6, and hand 3 fills
// the free place.
test.each([
  ['the session that was asked for first is studied first', null, ['1 2', '1 2 3 4', '1 2 3 4 5 6']],
  ['the session that the player looks at comes before it', '2', ['1 2', '1 2 4 5', '1 2 4 5 6 3']],
])('%s', async (_name, shown, order) => {
  // Holds what finishes each running hand, so the test decides when a round is over.
  const ends: (() => void)[] = [];
  grade.mockImplementation(
    () => new Promise(resolve => ends.push(() => resolve({ status: 'unsupported', message: '' }))),
  );
  // Only Date is faked: the two starts get the times 1000 and 2000, by which the queue is ordered,
  // while timers stay real.
  vi.useFakeTimers({ toFake: ['Date'], now: 1000 });
  studies.start('1');
  await vi.waitFor(() => expect(gradedHands()).toBe('1 2'));
  vi.setSystemTime(2000);
  studies.start('2');
  vi.useRealTimers();
  if (shown) studies.watch(shown);
  for (const running of order) {
    await vi.waitFor(() => expect(gradedHands()).toBe(running));
    // The splice empties the list first, so the next round finishes only hands taken after this
    // one.
    for (const end of ends.splice(0)) end();
  }
  await vi.waitFor(() => expect(told.filter(event => event.endsWith('study_done'))).toHaveLength(2));
});

test('a study that nobody wants any more ends at once, and goes on when it is started again', async () => {
  const signals: AbortSignal[] = [];
  // Stays pending until the study is withdrawn, so both hands are in the middle of their grading
  // then.
  grade.mockImplementation((_hand, { signal }) => {
    signals.push(signal!);
    return new Promise((_resolve, reject) => signal!.addEventListener('abort', () => reject(signal!.reason)));
  });
  studies.start('1');
  await vi.waitFor(() => expect(gradedHands()).toBe('1 2'));
  studies.withdraw('1');
  expect(signals.every(({ aborted }) => aborted)).toBe(true);
  expect(studies.studyOf('1')).toBeNull();
  grade.mockResolvedValue({ status: 'unsupported', message: '' });
  studies.start('2');
  await ended('2');
  // Hand 3 was still queued at the withdrawal and is passed over while only session 2 runs.
  expect(gradedHands()).toBe('1 2 4 5 6');
  studies.start('1');
  await ended('1');
  expect(studies.studyOf('1')!.counts).toMatchObject({ total: 3, unsupported: 3 });
});

test('a study ends although its review fails, and the next start reviews it again', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  grade.mockResolvedValue({ status: 'unsupported', message: '' });
  // Stored as the JSON text "null", which parses to null, so the review throws when it reads the
  // figures.
  sessions.endReading('1', { figures: null as never });
  studies.start('1');
  await ended('1');
  expect(sessions.session('1')).toMatchObject({ studyStatus: 'done', review: null });
  sessions.endReading('1', { figures: FIGURES });
  // No hand has failed, but the missing review is enough for a start to run again.
  studies.start('1');
  await vi.waitFor(() => expect(sessions.session('1')!.review).not.toBeNull());
});

test('the review follows a hand that is analysed again after it', async () => {
  grade.mockResolvedValue({ status: 'unsupported', message: '' });
  studies.start('1');
  await ended('1');
  const summary = () => sessions.session('1')!.review!.summary;
  expect(summary()).not.toContain('limped');
  const analysis = failedAnalysis(RECORD, '');
  // Changes the stored analysis alone; the summary follows once `reviewWith` has stored a new
  // review.
  hands.storeAnalysis('2', { ...analysis, meta: { ...analysis.meta, solverSkipReason: 'limped_pot' } });
  await studies.reviewWith('2');
  expect(summary()).toContain('limped');
});
