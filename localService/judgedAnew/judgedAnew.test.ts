/*
 * Runs the judging on a database in memory with fake timers, so that its pauses pass at once.
 * Calling prepare again on the same state stands for a restart: the queue, the rules' version and
 * the published news are still there, while the timers are new. The judges only note what is
 * stored, and the order of these notes is what the tests check.
 */
import Database from 'better-sqlite3';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createChannels } from '../ground/channels';
import type { Call } from '../ground/http';
import type { State } from '../ground/state';
import { updateTables } from '../tables/updateTables';
import { type Judge, startJudgingAnew } from '.';

/**
 * Made anew for each test, but shared by all the services that one test starts.
 */
let state: State;
/** What was stored, as "hand 1". */
const stored: string[] = [];
beforeEach(() => {
  // Must come before a service is prepared, whose timers would otherwise run in real time.
  vi.useFakeTimers();
  stored.length = 0;
  state = new Database(':memory:');
  updateTables(state);
  // A night of two hands, a hand that was played later, and an answer in between.
  state.exec(`
    INSERT INTO users VALUES ('anna', 'Anna', ''), ('bob', 'Bob', '');
    INSERT INTO sessions (id, user_id, file, study_status) VALUES (9, 'anna', '{}', 'done');
    INSERT INTO hands (id, user_id, session_id, index_in_collection, created_at, record, analysis) VALUES
      (1, 'anna', 9, 0, '2026-01-01T20:00:00.000Z', '{}', '{}'), (2, 'anna', 9, 1, '2026-01-01T20:00:01.000Z', '{}', '{}'),
      (3, 'anna', 9, 2, '2026-01-01T20:00:02.000Z', '{}', NULL), (4, 'anna', NULL, 0, '2026-01-03T20:00:00.000Z', '{}', '{}');
    INSERT INTO drill_spots VALUES ('spot', 'anna', '{}', '[]');
    INSERT INTO drill_attempts VALUES (5, 'anna', 'spot', ${Date.UTC(2026, 0, 2)}, '', 'correct', '{}');
    INSERT INTO training_plans VALUES (1, 'anna', 0, 0, '{}');
  `);
});
afterEach(() => void vi.useRealTimers());

/** As a new start of the service, with rules of this version. */
function prepare(version: number, judgeHand?: Judge) {
  // Three steps as in the real judges: the kind, the judging of an id, and the storing. The note
  // is made in the last one, so work that was judged but not stored leaves none. An answer returns
  // no ids and therefore makes no news.
  const judgeOf =
    (kind: string): Judge =>
    async id =>
    () => {
      stored.push(`${kind} ${id}`);
      return kind === 'answer' ? [] : [id];
    };
  const judges = { hand: judgeHand ?? judgeOf('hand'), review: judgeOf('review'), answer: judgeOf('answer') };
  const { endpoints, stop } = startJudgingAnew({ state, channels: createChannels(state), version, judges });
  const newsOf = (id: string, from = 0) => {
    // Just the parts of a call that the two endpoints read.
    const call = { user: { id }, query: new URLSearchParams({ from: String(from) }) } as unknown as Call;
    return (endpoints['GET /v1/judged-anew']!(call) as { data: { news: { place: number; id: string }[] } }).data;
  };
  const oldProfilesOf = (id: string) => endpoints['GET /v1/old-profiles']!({ user: { id } } as unknown as Call);
  return { stop, newsOf, oldProfilesOf };
}

/** The same, when the application asks what has changed. */
function start(...parts: Parameters<typeof prepare>) {
  // The question itself sets the timer for the first judgement; its answer is not needed here.
  const service = prepare(...parts);
  service.newsOf('anna');
  return service;
}

test('after an update all is judged anew over several starts, what came last first and a review after its hands', async () => {
  const first = start(2);
  expect(state.prepare('SELECT is_early FROM training_plans').pluck().get()).toBe(1);
  // The first judgement comes after 5000 ms and the second 100 ms later. The third would come at
  // 5200 ms, so stopping at 5150 ms leaves exactly two.
  await vi.advanceTimersByTimeAsync(5150);
  first.stop();
  await vi.advanceTimersByTimeAsync(5000);
  // Hand 4 is of 3 January and the answer of 2 January. Hand 3 has no analysis and is never
  // gathered.
  expect(stored).toEqual(['hand 4', 'answer 5']);
  // Asking a stopped service doesn't wake it, since its timer variable is still set.
  expect(first.newsOf('anna')).toMatchObject({ news: [{ kind: 'hand', id: '4' }], isUnderWay: true });

  // The version is the same, so nothing is gathered again and the rest of the queue goes on.
  const second = start(2);
  await vi.advanceTimersByTimeAsync(10_000);
  // These three share the time of the night's first hand. Equal times are ordered by kind, with
  // "hand" before "review", and then by falling id.
  expect(stored.slice(2)).toEqual(['hand 2', 'hand 1', 'review 9']);
  const { news } = second.newsOf('anna');
  // The 4 was published by the first service; the log outlives it in the state.
  expect(news.map(({ id }) => id)).toEqual(['4', '2', '1', '9']);
  // Starting one place behind the third leaves only the fourth.
  expect(second.newsOf('anna', news[2]!.place + 1)).toEqual({ news: [news[3]], isUnderWay: false });
  expect(second.newsOf('bob')).toEqual({ news: [], isUnderWay: false });

  // With the same version and an empty queue nothing happens. Version 3 then gathers all five once
  // more, which makes ten.
  start(2);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(stored).toHaveLength(5);
  start(3);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(stored).toHaveLength(10);
});

test('what can not be judged keeps its grades and holds up nothing else, but a full disk stops all until the next start', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const judgeHand = vi.fn<Judge>(async () => () => {
    throw Object.assign(new Error('database or disk is full'), { code: 'SQLITE_FULL' });
  });
  // Only the first call fails with an ordinary error; later ones judge well and fail when they
  // store.
  const { newsOf } = start(2, judgeHand.mockRejectedValueOnce(new Error('no memory')));
  await vi.advanceTimersByTimeAsync(60_000);
  // Hand 4 is given up and taken from the queue, so the answer gets its turn. Hand 2 meets the
  // full disk, which ends the loop before hand 1 is asked for.
  expect(judgeHand.mock.calls).toEqual([['4'], ['2']]);
  expect(stored).toEqual(['answer 5']);
  // Hand 2 stays in the queue because its removal comes after the storing, in the same
  // transaction.
  expect(newsOf('anna')).toEqual({ news: [], isUnderWay: true });
  expect(log).toHaveBeenLastCalledWith(expect.stringContaining('until the next start'), expect.any(Error));

  start(2);
  await vi.advanceTimersByTimeAsync(60_000);
  // Hand 4 is missing here: what was given up does not come back with the next start.
  expect(stored.slice(1)).toEqual(['hand 2', 'hand 1', 'review 9']);
});

test('hands whose profiles of opponents are too old wait until these can have been sent again', async () => {
  // Profiles count as old when their text has no "hints" key.
  state.exec(`
    UPDATE sessions SET villain_profiles = '{"Joe":{"tendencies":["Folds."]}}';
    UPDATE hands SET villain_profiles = '{"Joe":{"tendencies":["Folds."]}}' WHERE id = 4;
  `);
  // Uses prepare, not start, because nobody may have asked for news yet.
  const { oldProfilesOf, newsOf } = prepare(2);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(stored).toEqual([]);
  expect(oldProfilesOf('bob')).toEqual({ data: [] });
  // Hands 1 and 2 are not listed, since the profiles of their session stand for them. Hand 4
  // belongs to no session and is named itself.
  expect(oldProfilesOf('anna')).toEqual({
    data: [
      { kind: 'session', id: '9' },
      { kind: 'hand', id: '4' },
    ],
  });
  state.exec(`UPDATE sessions SET villain_profiles = '{"Joe":{"hints":[]}}'`);
  expect(oldProfilesOf('anna')).toEqual({ data: [{ kind: 'hand', id: '4' }] });
  newsOf('anna');
  await vi.advanceTimersByTimeAsync(60_000);
  // Hand 4 is judged too, though its profiles are still old: the wait is for the question, not for
  // the profiles.
  expect(stored).toHaveLength(5);
});
