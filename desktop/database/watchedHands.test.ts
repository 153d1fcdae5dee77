/*
 * Stores one played cash session and one played tournament, notes the dashboard's figures and
 * chart, then adds a watched one of each kind. The figures must stay equal, while the count of
 * watched hands grows.
 */
import { expect, test, vi } from 'vitest';
import { processHands } from '../../handHistory/processHands';
import { generateSession } from '../../testing/hands/sessions';
import { createDatabaseService } from './databaseService';
import { handRow } from './handRow';

vi.spyOn(console, 'info').mockReturnValue();

test('tables and tournaments that the player only watched change no figure of his own', () => {
  const database = createDatabaseService(':memory:');
  database.initialize();
  function store(id: number, isTournament: boolean, isWatched = false) {
    const game = isTournament ? 'tournament' : 'cashgame';
    database
      .getDb()
      .prepare(`
        INSERT INTO sessions (id, local_id, filename, room, game_type, stakes, currency)
        VALUES (@id, @id, 'a.txt', 'pokerstars', @game, '0.05/0.1', '$')
      `)
      .run({ id, game });
    // The id is also the seed and the day, so each session has its own hands and its own evening.
    const { text } = generateSession({ seed: id, isTournament, hands: 40, startedAtMs: Date.UTC(2026, 0, id, 19) });
    const rows = processHands(text).map((record, index) => handRow(record, id, index));
    // Without position, winnings or result, a row counts as watched; everything else stays as the
    // parser gave it.
    const watched = { hero_position: null, hero_winning_bb: 0, hero_tourney_won: null, hero_finished: null };
    database.insertHandsBatch(isWatched ? rows.map(row => ({ ...row, ...watched })) : rows);
    database.updateSessionStats(id);
    database.recomputeSittingsForSessions([id]);
    return rows.length;
  }
  // `watchedHands` is taken out because it is the one figure meant to change.
  const read = () => {
    const { watchedHands, ...stats } = database.getDashboardStats();
    return { stats, chart: database.getSessionPerformanceData() };
  };

  store(1, false);
  store(2, true);
  const played = read();
  // Makes sure that the played sessions count at all; otherwise the comparison below could hold
  // between empty figures.
  expect(played.stats).toMatchObject({ totalSessions: 2, tournaments: { abiTournaments: 1 } });

  const watchedHands = store(3, false, true) + store(4, true, true);
  expect(read()).toEqual(played);
  expect(database.getDashboardStats().watchedHands).toBe(watchedHands);
  // Only the cash sessions 1 and 3 have sittings. The watched one gets its link too, with all 40
  // hands counted as watched.
  expect(database.getSessionSittingLinks().map(link => [link.session_id, link.watched_count])).toEqual([
    [1, 0],
    [3, 40],
  ]);
});
