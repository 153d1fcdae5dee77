import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import Database from 'better-sqlite3';
import { beforeEach, expect, test, vi } from 'vitest';
import { SERVICE_FILE } from '../../bridge/outside';
import type { HandRecord } from '../../handHistory/handRecord';
import { openCoachStorage } from '../coach/coachStorage';
import { openCoachReads } from '../drills/coachReads';
import { openDrillStorage } from '../drills/drillStorage';
import { openState, type State } from '../ground/state';
import { openHandStorage } from '../hands/handStorage';
import { openPatternStorage } from '../patterns/patternStorage';
import { openSessionStorage } from '../sessions/sessionStorage';
import { openSolves, RANK } from '../solving/solves';
import { TABLE_CHANGES, updateTables } from './updateTables';

const MISTAKE = '{"snapshotIndex":0,"street":"TURN","playedActionId":"F","bestActionId":"C","evLoss":3,"severity":20}';
/** A file from before its tables had a version, as many players have it. Every later change meets it here. */
const ROWS = `
  INSERT INTO users VALUES ('anna', 'Anna', '2026-01-01');
  INSERT INTO sessions (id, user_id, file, status, study_status, review) VALUES
    (1, 'anna', '{}', 'processed', 'running', NULL), (2, 'anna', '{}', 'processed', 'done', '{"sessionScore":90}');
  INSERT INTO hands (user_id, session_id, index_in_collection, created_at, record, analysis) VALUES
    ('anna', NULL, 0, '', '{"header":{"room":"pokerstars","handid":"7","gametype":"cashgame"}}', '{"handScore":80}'),
    ('anna', 1, 0, '', '{"header":{"room":"pokerstars","handid":"7","gametype":"cashgame"}}', NULL),
    ('anna', NULL, 0, '', '{"header":{"room":"told","handid":"1","gametype":"cashgame"}}', NULL),
    ('anna', NULL, 0, '', '{"header":{"room":"told","handid":"1","gametype":"cashgame"}}', NULL),
    ('anna', 2, 0, '', '{}', '{"handScore":90,"studySummary":{"score":90},"scoredDecisionCount":2,"mistakes":[${MISTAKE}]}'),
    ('anna', 2, 1, '', '{}', '{"handScore":100,"studySummary":{"score":100},"scoredDecisionCount":0}');
  INSERT INTO told_hands VALUES (3, '{"openStreet":"flop"}'), (4, '{"openStreet":null}');
  INSERT INTO studied_hands VALUES
    (2, 1, 'running', 'prepared'), (5, 2, 'ready', 'narrated'), (6, 2, 'ready', 'narrated');
  INSERT INTO solves VALUES
    ('solved', 'ready', 1, 1, NULL, NULL, x'1f8b', 2),
    ('night', 'queued', 0, 2, '{}', NULL, NULL, NULL),
    ('looked at', 'queued', 1, 3, '{}', NULL, NULL, NULL);
  INSERT INTO solved_flops VALUES ('K72', 975, 'solved');
  INSERT INTO coach_chats VALUES (1, 'anna', 1);
  INSERT INTO coach_turns VALUES (1, 1, 'Why?', NULL, NULL, 'done', 'Because.', '');
`;

let state: State;
beforeEach(() => {
  state = new Database(':memory:');
  state.exec(readFileSync(join(import.meta.dirname, '001_start.sql'), 'utf8') + ROWS);
});

function expectEverything() {
  const hands = openHandStorage(state);
  expect(hands.hand('1')!.analysis).toEqual({ handScore: 80 });
  expect(hands.hand('3')!.told).toEqual({ openStreet: 'flop' });
  expect(['1', '2', '3', '4'].map(hands.copiesOf)).toEqual([['1', '2'], ['1', '2'], ['3'], ['4']]);
  expect(hands.hand('5')!.analysis).toMatchObject({ handScore: 90, studySummary: { score: 90 } });
  expect(hands.hand('6')!.analysis).toEqual({ studySummary: {}, scoredDecisionCount: 0 });
  expect(openPatternStorage(state).handMistakes('anna')).toMatchObject([{ hand_id: 5, street: 'turn', loss_bb: 3 }]);
  const sessions = openSessionStorage(state);
  expect(sessions.session('2')!.review).toEqual({
    sessionScore: 90,
    gradedHands: 1,
    studiedHands: 2,
    gradedDecisions: 2,
    lossBb: 3,
  });
  expect(sessions.interruptedStudies()).toEqual(['1']);
  expect(sessions.takeHand(null)).toEqual({ handId: '2', sessionId: '1' });
  const solves = openSolves(state);
  expect(solves.solvedFlops('K72')).toEqual([{ key: 'solved', stackChips: 975 }]);
  expect(solves.readArtifact('solved')!.artifactBytes).toBe(2);
  expect(solves.nextWaiting()).toEqual({ key: 'looked at', problem: {}, rank: RANK.watched });
  solves.fail('looked at', { code: '', message: '' });
  expect(solves.nextWaiting()).toEqual({ key: 'night', problem: {}, rank: RANK.studied });
  expect(openCoachStorage(state).turnsOf(1)).toMatchObject([{ question: 'Why?', reply: 'Because.', hand_id: 1 }]);
}

test('a file from before its tables had a version keeps its hands, solves, studies and chats', () => {
  const nameOf = (file: State) => file.prepare('SELECT name FROM service').pluck().get();
  updateTables(state);
  const name = nameOf(state);
  updateTables(state);
  expectEverything();

  const other = new Database(':memory:');
  updateTables(other);
  expect(nameOf(state)).toBe(name);
  expect(nameOf(other)).not.toBe(name);
});

test('answers count as they were read, and the coach reads what became of them', () => {
  const before = TABLE_CHANGES.indexOf('012_one_verdict.sql');
  for (const name of TABLE_CHANGES.slice(1, before)) state.exec(readFileSync(join(import.meta.dirname, name), 'utf8'));
  state.pragma(`user_version = ${before}`);
  state.exec(`
    INSERT INTO drill_spots VALUES ('mixed', 'anna', '{}', '[]'), ('wrong', 'anna', '{}', '[]');
    INSERT INTO drill_attempts (user_id, spot_id, created_at_ms, concept, result, attempt) VALUES
      ('anna', 'mixed', 1, 'cbet-ip', 'incorrect', '{"result":"incorrect","resultBanner":"In the Mix"}'),
      ('anna', 'wrong', 2, 'cbet-ip', 'incorrect', '{"result":"incorrect","resultBanner":"Not Optimal"}');
    INSERT INTO coach_reads VALUES ('anna', 1, 2, '{"narrative":{"summary":"You agreed with the solver in 2."}}');
  `);
  updateTables(state);
  const drills = openDrillStorage(state);
  expect(['mixed', 'wrong'].map(spot => drills.attemptAt(spot)!.result)).toEqual(['acceptable', 'incorrect']);
  expect(openCoachReads(drills).reportOf('anna').current!.narrative.summary).toMatch(
    /^You answered 2 spots across 1 concept and agreed with the solver in 0. Another one was in its mix/,
  );
  const { _id, ...attempt } = drills.attemptAt('wrong')!;
  drills.renewAttempt(_id, { ...attempt, result: 'correct' });
  expect(openCoachReads(drills).reportOf('anna').current!.narrative.summary).toContain('in 1.');
});

test('the review of a tournament loses the sum of its big blinds, now and when it is written anew', () => {
  const before = TABLE_CHANGES.indexOf('018_judged_anew.sql');
  for (const name of TABLE_CHANGES.slice(1, before)) state.exec(readFileSync(join(import.meta.dirname, name), 'utf8'));
  state.pragma(`user_version = ${before}`);
  const reviews: [gametype: string, summary: string, after: string][] = [
    ['tournament', 'You won 1,074.2bb over 46 hands. The solver graded 9 decisions.', 'The solver graded 9 decisions.'],
    ['tournament', 'You came out even over 1 hand. None was graded.', 'None was graded.'],
    ['tournament', 'You won the day. The solver is proud.', 'You won the day. The solver is proud.'],
    ['cashgame', 'You lost 3bb over 46 hands. Pity.', 'You lost 3bb over 46 hands. Pity.'],
  ];
  for (const [place, [gametype, summary]] of reviews.entries()) {
    state
      .prepare(
        "INSERT INTO sessions (id, user_id, file, status, figures, review) VALUES (?, 'anna', '{}', 'processed', ?, ?)",
      )
      .run(10 + place, '{"heroWonBb":7}', JSON.stringify({ summary }));
    openHandStorage(state).addHand(
      'anna',
      { header: { gametype }, indexInCollection: 0 } as HandRecord,
      `${10 + place}`,
    );
  }
  updateTables(state);
  const sessions = reviews.map((_, place) => openSessionStorage(state).session(`${10 + place}`)!);
  expect(sessions.map(({ review }) => review!.summary)).toEqual(reviews.map(([, , after]) => after));
  expect(sessions.map(({ figures }) => figures!.heroWonBb)).toEqual([null, null, null, 7]);
});

test('a change that breaks off has not happened, and the next start makes up for it', () => {
  const execute = state.exec.bind(state);
  const breaking = vi.spyOn(state, 'exec').mockImplementation(sql => {
    execute(sql);
    if (sql.includes('UPDATE solves')) throw new Error('killed');
    return state;
  });
  expect(() => updateTables(state)).toThrow('killed');
  breaking.mockRestore();
  expect(state.pragma('user_version', { simple: true })).toBe(1);
  updateTables(state);
  expectEverything();
});

test('of two starts at once one changes the tables, and the other finds them changed', () => {
  const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
  const [first, second] = [1, 2].map(() => new Database(join(folder, SERVICE_FILE))) as [State, State];
  vi.spyOn(first, 'pragma').mockImplementationOnce(() => {
    updateTables(second); // between the question of the first one and what it does about the answer
    return 0;
  });
  updateTables(first);
  expect(openSolves(first).nextWaiting()).toBeNull();
  for (const file of [first, second]) file.close();
  rmSync(folder, { recursive: true });
});

test('a file of a newer version is refused and stays as it is', () => {
  const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
  const path = join(folder, SERVICE_FILE);
  const newer = new Database(path);
  newer.exec('CREATE TABLE hands (id INTEGER PRIMARY KEY); PRAGMA user_version = 1000');
  newer.close();
  const before = readFileSync(path);
  expect(() => openState(folder)).toThrow('written by a newer Ostelvan');
  expect(readFileSync(path)).toEqual(before);
  rmSync(folder, { recursive: true });
});
