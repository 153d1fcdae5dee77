/*
 * Checks the reports about sessions and sittings against libraries made for each test. Hands are
 * imported or played, rows are changed by SQL to set up a case, and the report is compared with
 * numbers worked out beforehand or counted from the raw rows. The last test leaves the reports and
 * checks the hours of play under several time zones.
 */
import { expect, test, vi } from 'vitest';
import { roomIdHash, VOV_ACTION, VOV_STREET } from '../../classification/dimensions';
import { openLibrary } from '../../testing/analytics';
import { writeToldNight } from '../../testing/hands/toldNight';
import { readPlayedHours } from './playedHours';
import { prepareCountedHands } from './queries/countedHands';
import { createVovService } from './vovService';

vi.spyOn(console, 'info').mockReturnValue();

const DAY_MS = 24 * 3600_000;

test('a night is told by its pots, the luck in them and the opponents, in the same words after a restart', async () => {
  const { database, vov, importText } = openLibrary();
  const sessionId = await importText(writeToldNight());
  // 5,400,000 ms are 90 minutes, hence the label "1h 30m" below.
  database.getDb().exec("UPDATE sessions SET hand_count = 30, active_ms = 5400000, game_type = 'cashgame'");
  const report = await vov.getLocalIntel(sessionId, null);
  expect(report).toMatchObject({ sufficient: true, meta: { handCount: 30, durationLabel: '1h 30m' } });
  expect(report.story.narrative.beats.map(({ id, headline, handId }) => [id, headline, handId])).toEqual([
    ['session-shape', expect.any(String), undefined],
    ['allin-ev', 'Ran 242bb below all-in EV', undefined],
    ['collision', 'Aces cracked', 1],
    ['bluff-success', 'River bluff-shoves: 1 for 2', 3],
  ]);
  expect(report.pivotalPots.map(({ handId }) => handId)).toEqual([1, 2, 3]);
  // Whoever only sat at the table has won nothing from the hero.
  const resultOf = (wanted: string) => report.opponents.find(({ name }) => name === wanted);
  // A name such as constructor also exists on plain objects, so a lookup kept in one would find an
  // inherited member instead of nothing.
  expect([resultOf('constructor'), resultOf('Ann')]).toMatchObject([
    { hands: 30, netBb: -295.5 },
    { hands: 30, netBb: 0 },
  ]);
  // A second service on the same connection has to tell the night from what is stored, not from
  // what the first one holds.
  expect(await createVovService(database.connection).getLocalIntel(sessionId)).toEqual(report);

  // He stayed to watch the last ten.
  database.getDb().exec('UPDATE hands SET hero_position = NULL, hero_winning_bb = 0 WHERE id > 20');
  // Hands from 21 on have lost the hero's position, which leaves 20 for the arc and for the
  // opponent.
  const played = await vov.getLocalIntel(sessionId);
  expect([played.sessionArc?.points.length, played.opponents[0]?.hands]).toEqual([20, 20]);

  // Where everybody is named by his place, nobody is met twice.
  database.getDb().exec(`UPDATE hand_fact_v1 SET room_id = ${roomIdHash('ignition')}`);
  expect((await vov.getLocalIntel(sessionId)).opponents).toEqual([]);
});

test('a sitting is compared with other play, and never leaves out the session that has its number', async () => {
  const { database, vov, importText } = openLibrary();
  for (let night = 0; night < 5; night++)
    await importText(writeToldNight({ startedAtMs: Date.now() - (5 - night) * DAY_MS }));
  const db = database.getDb();
  // The sessions get a vpip of 10 to 50. Sitting 1 is made of sessions 4 and 5, so the number 1
  // belongs to a session and to a sitting at once.
  db.exec(`
    UPDATE sessions SET hand_count = 30, vpip_pct = id * 10, session_start = (SELECT MIN(timestamp) FROM hands WHERE session_id = sessions.id);
    INSERT INTO sittings (id, hand_count, table_count, vpip_pct) VALUES (1, 60, 2, 20);
    UPDATE hands SET sitting_id = 1 WHERE session_id IN (4, 5);
    INSERT INTO hand_analysis (hand_id, hand_score, generated_at) SELECT id, 80, '' FROM hands WHERE session_id = 5 AND index_in_session IN (3, 7);
  `);
  const usualVpip = async (id: number, sitting: boolean) =>
    (await vov.getLocalIntel(id, { sitting })).aGameDrift?.cards[0]?.baselineValue;
  // (10 + 20 + 30) / 3 = 20. No other sitting exists, so sessions are used, without the two of
  // this sitting. If session 1 were left out too, the result would be 25.
  expect(await usualVpip(1, true)).toBe(20); // sessions 1 to 3; none of them has a game type
  // (20 + 30 + 40 + 50) / 4 = 35, without session 1 itself.
  expect(await usualVpip(1, false)).toBe(35); // sessions 2 to 5

  const report = await vov.getLocalIntel(1, { sitting: true });
  expect(report).toMatchObject({ sessionId: 1, tableCount: 2, meta: { title: '2 tables' } });
  expect(report.sessionArc?.points.map(({ index }) => index)).toEqual(Array.from({ length: 60 }, (_, index) => index));
  // Hands 3 and 7 of session 5 are numbered 0 and 1 in the sitting but keep their own numbers in
  // the session.
  expect(report.decisionQuality?.points.map(({ indexInSession }) => indexInSession)).toEqual([0, 1]);
  expect((await vov.getLocalIntel(5)).decisionQuality?.points.map(({ indexInSession }) => indexInSession)).toEqual([
    3, 7,
  ]);
  expect(await vov.getLocalIntel(77)).toMatchObject({ sessionId: 77, aGameDrift: null });
});

test('nights with two players are compared with each other', async () => {
  const { database, vov, play } = openLibrary();
  for (const seats of [6, 6, 6, 6, 2, 2, 2, 2]) await play({ seed: 1, hands: 20, seats });
  database.getDb().exec(`
    UPDATE sessions SET hand_count = 20, vpip_pct = id * 10, session_start = '${new Date().toISOString()}'
  `);
  const usualVpip = async (id: number) => (await vov.getLocalIntel(id)).aGameDrift?.cards[0]?.baselineValue;
  // Session 1 is set against 2 to 4, (20 + 30 + 40) / 3 = 30, and session 8 against 5 to 7, (50 +
  // 60 + 70) / 3 = 60. With the two kinds mixed, session 1 would get 50.
  expect([await usualVpip(1), await usualVpip(8)]).toEqual([30, 60]);
});

test('the aggression of a night is that of the decisions in it', async () => {
  const { database, vov, play } = openLibrary();
  const id = await play({ seed: 1, hands: 60, seats: 6 });
  const deeds = database.connection.prepare<[], { action: number }>(`
    SELECT taken_action_id AS action FROM spot_fact_v1 WHERE actor_is_hero = 1 AND street_id > ${VOV_STREET.preflop}
  `);
  const countOf = (...actions: number[]) => deeds.all().filter(({ action }) => actions.includes(action)).length;
  const { BET, RAISE, JAM, CALL } = VOV_ACTION;
  // Without a call the report would give null, and the division below no finite number.
  expect(countOf(CALL)).toBeGreaterThan(0);
  expect((await vov.getLocalIntel(id)).measure?.aggressionFactor).toBe(countOf(BET, RAISE, JAM) / countOf(CALL));
});

// Kolkata is half an hour off the full hour and Lord Howe Island moves its clocks by half an hour,
// so counting in whole hours from UTC would not do.
test.each(['UTC', 'Asia/Kolkata', 'Australia/Lord_Howe', 'America/New_York'])(
  'hours by the clock of %s',
  async zone => {
    vi.stubEnv('TZ', zone);
    const { database, play } = openLibrary();
    // Two nights in which clocks change, and hands without a time that can be read.
    for (const startedAtMs of [Date.UTC(2024, 10, 3, 3), Date.UTC(2024, 3, 6, 12)])
      await play({ seed: 1, hands: 400, startedAtMs });
    const db = database.getDb();
    db.exec("UPDATE hands SET timestamp = '' WHERE id = 1; UPDATE hands SET timestamp = 'some day' WHERE id = 2");
    // The pattern leaves out the two hands whose time was just spoilt, so they are not expected
    // among the played hours.
    const rows = db.prepare("SELECT timestamp FROM hands WHERE timestamp LIKE '20%'").pluck().all() as string[];
    // A ledger by weekday and hour: each hand adds 1 by the local clock of Date, and what
    // readPlayedHours reports is taken off again. An hour that is missing, surplus or shifted
    // leaves a remainder other than 0.
    const sums = new Map<string, number>();
    const add = (hour: number, weekday: number, hands: number) =>
      sums.set(`${weekday} ${hour}`, (sums.get(`${weekday} ${hour}`) ?? 0) + hands);
    for (const time of rows.map(row => new Date(row))) add(time.getHours(), time.getDay(), 1);
    const played = prepareCountedHands(database.connection).sumsOfSessions().flatMap(readPlayedHours);
    for (const { hour, weekday, hands } of played) add(hour, weekday, -hands);
    // Makes sure that the stubbed zone took effect: of the four, UTC alone has an offset of 0 at
    // the epoch.
    expect(new Date(0).getTimezoneOffset() === 0).toBe(zone === 'UTC');
    expect([...sums.values()].every(difference => difference === 0)).toBe(true);
    vi.unstubAllEnvs();
  },
);
