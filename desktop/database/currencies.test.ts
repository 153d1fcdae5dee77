/*
 * Runs the database service in memory on generated hands and checks how the figures treat play
 * money beside real currencies. Each test gets a database of its own from `createDatabase`, with
 * one session of 50 hands per currency, and may add more with `play`. The figures are then read
 * through the service's own methods, and compared with an earlier reading or with the parsed
 * hands.
 */
import { expect, test, vi } from 'vitest';
import { sumOf } from '../../figures/sums';
import { PLAY_MONEY } from '../../handHistory/parsedHand';
import { processHands } from '../../handHistory/processHands';
import { generateSession } from '../../testing/hands/sessions';
import { createDatabaseService } from './databaseService';
import { handRow } from './handRow';

vi.spyOn(console, 'info').mockReturnValue();

/** All at one table size, stake and evening. */
function createDatabase(...currencies: string[]) {
  const database = createDatabaseService(':memory:');
  database.initialize();
  const play = (currency: string) => {
    // Turns the currency into a fixed seed, so that each run deals the same hands: '$' gives 36,
    // and 'RSD' gives 81443 % 1000 = 443.
    const seed = [...currency].reduce((sum, letter) => sum * 31 + letter.charCodeAt(0), 0) % 1000;
    const records = processHands(generateSession({ seed, hands: 50, startedAtMs: Date.UTC(2026, 0, 5, 19) }).text);
    const { lastInsertRowid } = database
      .getDb()
      .prepare(`
        INSERT INTO sessions (local_id, filename, room, game_type, stakes, currency)
        VALUES (@currency, 'a.txt', 'pokerstars', 'cashgame', '0.05/0.1', @currency)
      `)
      .run({ currency });
    const sessionId = Number(lastInsertRowid);
    database.insertHandsBatch(records.map((record, index) => handRow(record, sessionId, index)));
    database.updateSessionStats(sessionId);
    database.recomputeSittingsForSessions([sessionId]);
    // Summed from the parsed hands and not read back, so that a test can hold the stored figures
    // against it.
    return sumOf(records, ({ info }) => info.heroWinningBB);
  };
  return { database, play, wonBb: currencies.map(play) };
}

test('an evening of play chips leaves every figure of real money as it was', () => {
  const { database, play } = createDatabase('$', 'RSD');
  const read = () => {
    // These two do count play chips, so they are taken out before the comparison and checked on
    // their own below.
    const { totalHands, totalSessions, ...results } = database.getDashboardStats();
    const charts = [database.getSessionPerformanceData(), database.getPerformanceData()];
    const sittings = database.getSittings().filter(sitting => sitting.currency !== PLAY_MONEY);
    return { results, charts, sittings };
  };
  const before = read();
  // Both have 50 hands, so their order by hands is a tie, and the test sorts them itself.
  expect(before.results.profitByCurrency!.map(({ currency }) => currency).sort()).toEqual(['$', 'RSD']);
  expect(before.sittings.map(sitting => sitting.hand_count)).toEqual([50, 50]);

  play(PLAY_MONEY);
  expect(read()).toEqual(before);
  expect(database.getDashboardStats()).toMatchObject({ totalHands: 150, totalSessions: 3 });
  expect(database.getSittings().length).toBe(3);
});

test('who plays for chips alone sees what he wins of them, but no money', () => {
  const { database, wonBb } = createDatabase(PLAY_MONEY);
  expect(database.getDashboardStats()).toMatchObject({
    totalProfitBB: expect.closeTo(wonBb[0]!),
    totalProfitMoney: null,
    profitByCurrency: [],
  });
  expect(database.getSessionPerformanceData().length).toBe(1);
});

test('sittings that mixed currencies are parted at the next start', async () => {
  const { database } = createDatabase('$', '€');
  const parted = database.getSittings();
  // Puts both sessions into sitting 1, as if the currency had not parted them. Sitting 2 goes only
  // after nothing points to it.
  database
    .getDb()
    .exec(
      'UPDATE hands SET sitting_id = 1; UPDATE sessions SET sitting_id = 1; DELETE FROM sittings WHERE id = 2; UPDATE sittings SET hand_count = 100',
    );
  await database.recomputeSittingsForSessionsInSlices(database.getSessionsWithLooseHands());
  // The id and the time of creation belong to the row, and may change when a sitting is written
  // anew.
  const figures = ({ id, created_at, ...sitting }: (typeof parted)[0]) => sitting;
  expect(database.getSittings().map(figures)).toEqual(parted.map(figures));
});
