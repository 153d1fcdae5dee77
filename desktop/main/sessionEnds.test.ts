/*
 * Runs the session end detector on real files in a temporary folder and on a database in memory,
 * with a fake window and a fake notice. The time limits are shortened through the environment, and
 * the tests wait in real time. Sessions are written straight into the tables, then reported as
 * imported, and what was sent to the window is compared. The database lives through all tests, so
 * rows of an earlier one are still there in the next.
 */
import { mkdtempSync, rmSync, utimesSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import type { SessionRow } from '../../bridge/rows';
import { createDatabaseService } from '../database/databaseService';
import type { Services } from '../services';

/**
 * Short, because the tests really wait for it. The live limit is far longer, so that a file just
 * written doesn't expire during a test unless its time is set back.
 */
const IDLE_MS = 150;
const LIVE_MS = 60_000;
const LAST_YEAR = new Date(Date.now() - 365 * 86_400_000).toISOString();

const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
const database = createDatabaseService(':memory:');
const send = vi.fn();
const notify = vi.fn();
let isFocused = false;
const services = { db: database, window: { send, isFocused: () => isFocused } } as unknown as Services;
/**
 * Only the type is imported up here. The module itself has to load after the environment is set.
 */
let createSessionEndDetector: typeof import('./sessionEnds').createSessionEndDetector;

beforeAll(async () => {
  vi.spyOn(console, 'info').mockReturnValue();
  // The detector's module reads both variables once, into constants, when it is loaded. Set after
  // the import below, they would have no effect and a session would end only after a quarter of an
  // hour.
  vi.stubEnv('OSTELVAN_SESSION_IDLE_MS', String(IDLE_MS));
  vi.stubEnv('OSTELVAN_SESSION_LIVE_MS', String(LIVE_MS));
  ({ createSessionEndDetector } = await import('./sessionEnds'));
  database.initialize();
});
afterAll(() => rmSync(folder, { recursive: true }));
beforeEach(() => {
  send.mockClear();
  notify.mockClear();
  isFocused = false;
});

type Played = { potsBb?: number[]; passed?: number; writtenMsAgo?: number };

/** A session with its file, last written so long ago. Of its hands he played some, for these pots. */
function addSession(name: string, options: Played & Partial<SessionRow> = {}) {
  // What is left in columns goes into the row as it is and wins over the defaults, so a test can
  // set any column of the table by its name.
  const { potsBb = [6], passed = 0, writtenMsAgo = 0, ...columns } = options;
  const path = join(folder, name);
  writeFileSync(path, '');
  // utimesSync takes seconds, while Date.now gives milliseconds.
  const writtenAt = (Date.now() - writtenMsAgo) / 1000;
  utimesSync(path, writtenAt, writtenAt);
  const row = {
    local_id: path,
    filename: name,
    file_path: path,
    hand_count: potsBb.length + passed,
    session_end: new Date().toISOString(),
    ...columns,
  };
  const names = Object.keys(row);
  const insert = database.getDb().prepare(`INSERT INTO sessions (${names}) VALUES (${names.map(() => '?')})`);
  const id = Number(insert.run(...Object.values(row)).lastInsertRowid);
  const played = potsBb.map(total_pot_bb => ({ is_vpip: 1, total_pot_bb }));
  // The passed hands get a big pot on purpose: they must not count as worth an analysis because of
  // the pot alone.
  const hands = [...played, ...Array(passed).fill({ is_vpip: 0, total_pot_bb: 30 })];
  const insertHand = database.getDb().prepare(`
    INSERT INTO hands (session_id, local_id, hand_id, index_in_session, timestamp, raw_data, is_vpip, total_pot_bb)
    VALUES (?, ?, ?, ?, '2026-01-01T00:00:00Z', '{}', ?, ?)
  `);
  for (const [index, { is_vpip, total_pot_bb }] of hands.entries()) {
    const handId = `${id}-${index}`;
    const { lastInsertRowid } = insertHand.run(id, handId, handId, index, is_vpip, total_pot_bb);
    if (is_vpip) sawFlop(Number(lastInsertRowid), id);
  }
  return { id, path };
}

const sawFlop = (handId: number, sessionId: number) =>
  database
    .getDb()
    .prepare(`
      INSERT INTO hand_fact_v1 (
        hand_id, session_id, ts, room_id, table_size, is_hu, players_dealt, hero_pos_id, pot_family_id,
        eff_stack_bb_x10, stack_bucket_id, saw_flop
      ) VALUES (?, ?, 0, 0, 6, 0, 6, 0, 0, 1000, 0, 1)
    `)
    .run(handId, sessionId);

const ended = () => send.mock.calls.filter(([channel]) => channel === 'sessions:ended').map(([, event]) => event);
const pass = (ms: number) => new Promise(resolve => setTimeout(resolve, ms));

test('a session that nobody adds to any more is offered once, with the hands that are worth it', async () => {
  const detector = createSessionEndDetector(services, notify);
  // Three played and four passed hands make a handCount of 7, while the credits are counted apart
  // and come to 2.
  const { id, path } = addSession('Table 4.TXT', { potsBb: [2, 5, 80], passed: 4 });
  detector.onFileImported(id, path);
  await vi.waitFor(() => expect(ended()).toEqual([{ sessionId: id, title: 'Table 4', handCount: 7, credits: 2 }]));
  const body = 'Table 4: 7 hands. Analyze it now?';
  expect(notify.mock.calls).toEqual([[{ title: 'Session finished', body }]]);

  // The session is already among those offered, so this import starts no new timer. Three idle
  // times, 450 ms, would be enough for a second offer to show up.
  detector.onFileImported(id, path);
  await pass(3 * IDLE_MS);
  expect(ended()).toHaveLength(1);
  detector.stop();
});

test('who looks at our window needs no notice, and nothing is offered where there is nothing to do', async () => {
  // Focus holds back the notice only; the page still gets its event.
  isFocused = true;
  const detector = createSessionEndDetector(services, notify);
  const sitting = database.getDb().prepare("INSERT INTO sittings (room, analysis_complete) VALUES ('a', 1)").run();
  const small = addSession('small.txt', { potsBb: [2, 3] });
  // Each of the first six drops out for its own reason: analysed itself, analysed with its
  // sitting, no hand played, file written two live limits ago, last hand a year old, and neither
  // row nor file. The small one comes last and shows that the detector was at work.
  for (const session of [
    addSession('analysed.txt', { analysis_complete: 1 }),
    addSession('sitting.txt', { sitting_id: Number(sitting.lastInsertRowid) }),
    addSession('passed.txt', { potsBb: [], passed: 9 }),
    addSession('old.txt', { writtenMsAgo: 2 * LIVE_MS }),
    addSession('copied today.txt', { session_end: LAST_YEAR }),
    { id: small.id + 100, path: join(folder, 'gone.txt') },
    small,
  ]) {
    detector.onFileImported(session.id, session.path);
  }
  await vi.waitFor(() => expect(ended()).toMatchObject([{ sessionId: small.id, credits: 2 }]));
  // The others would have had their timers by now, so two more idle times are enough to see that
  // they stay silent.
  await pass(2 * IDLE_MS);
  expect(ended()).toHaveLength(1);
  expect(notify).not.toHaveBeenCalled();
  detector.stop();
});

test('a file that was just written is live until it is too old, also when it was imported before the start', async () => {
  // The files of the earlier tests were written moments ago and would count as live too.
  database.getDb().exec('DELETE FROM sessions');
  addSession('first.txt');
  // Both rows name the same path, and only the later id is expected among the live ones.
  const lasting = addSession('first.txt', { local_id: 'again' }); // the file has grown into another session
  // It has 300 ms left, so it is in the first answer and gone from the list that is sent later.
  const leaving = addSession('leaving.txt', { writtenMsAgo: LIVE_MS - 300 });
  addSession('old.txt', { writtenMsAgo: LIVE_MS + 1000 });
  const copied = addSession('copied today.txt', { session_end: LAST_YEAR });
  const detector = createSessionEndDetector(services, notify);
  detector.onFileImported(copied.id, copied.path);
  expect(await detector.liveIds()).toEqual([lasting.id, leaving.id]);
  await vi.waitFor(() => expect(send).toHaveBeenCalledWith('sessions:live-changed', [lasting.id]));
  detector.stop();
});

// Timers are kept by session id, so the import of one spin doesn't put off or replace the end of
// another.
test('who plays one spin after the other is offered each of them', async () => {
  const detector = createSessionEndDetector(services, notify);
  const spins = Array.from({ length: 40 }, (_, spin) => addSession(`spin ${spin}.txt`));
  for (const { id, path } of spins) detector.onFileImported(id, path);
  await vi.waitFor(() => expect(ended()).toHaveLength(spins.length));
  detector.stop();
});
