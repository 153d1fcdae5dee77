/*
 * Spoils a filled in-memory database and expects the next `initialize` to bring it back. A cash
 * session and a tournament are stored and reckoned, and a snapshot of hands, sessions and sittings
 * is kept as the right answer. Columns are then emptied or falsified, and the second start has to
 * end in exactly that snapshot.
 */
import { expect, test, vi } from 'vitest';
import type { HandRow } from '../../bridge/rows';
import { processHands } from '../../handHistory/processHands';
import { generateSession } from '../../testing/hands/sessions';
import { createDatabaseService } from './databaseService';
import { handRow } from './handRow';

vi.spyOn(console, 'info').mockReturnValue();

test('what earlier versions reckoned wrongly or not at all is put right at the next start', () => {
  const database = createDatabaseService(':memory:');
  database.initialize();
  const db = database.getDb();
  db.exec(`
    INSERT INTO sessions (local_id, filename, room, game_type, stakes) VALUES
      ('a', 'a', 'pokerstars', 'cashgame', '0.05/0.1'), ('b', 'b', 'pokerstars', 'tournament', '10/20')
  `);
  for (const sessionId of [1, 2]) {
    const { text } = generateSession({ seed: 2, hands: 300, isNasty: true, isTournament: sessionId === 2 });
    database.insertHandsBatch(processHands(text).map((record, index) => handRow(record, sessionId, index)));
  }
  // This text is no JSON, yet it holds words that a text search for results finds, so the repairs
  // meet a record they cannot read and must leave the hand as it is.
  database.updateHand(7, { raw_data: '{"posts straddle, finished the tournament' });
  for (const sessionId of [1, 2]) database.updateSessionStats(sessionId);
  database.recomputeSittingsForSessions([1]);
  const readAll = () => ({
    hands: db.prepare('SELECT * FROM hands').all() as HandRow[],
    sessions: database.getSessions(),
    sittings: database.getSittings(),
  });
  const right = readAll();
  expect(right.hands.filter(hand => hand.hero_finished === 1).length).toBe(1);

  // The damaged hand keeps its winnings and position, as its text could not give them back. With
  // `preferences` empty, nothing stored there can tell the next start that a repair is already
  // done.
  db.exec(`
    UPDATE hands SET hero_tourney_won = NULL, hero_finished = NULL, sitting_id = NULL;
    UPDATE hands SET hero_winning_bb = 99, hero_position = 'MP' WHERE json_valid(raw_data) AND raw_data LIKE '%posts straddle%';
    DELETE FROM preferences;
  `);
  // Carries the spoiled hands into the session's figures; the inequality below proves that there
  // is something to put right.
  database.updateSessionStats(1);
  expect(readAll().sessions).not.toEqual(right.sessions);
  database.initialize();
  expect(readAll()).toEqual(right);
});
