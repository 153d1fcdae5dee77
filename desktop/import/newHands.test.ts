/*
 * Stores one tournament hand, then looks for it again with a key that has no tournament number,
 * and checks that only the unknown hand counts as new.
 */
import { expect, test, vi } from 'vitest';
import type { HandKey } from '../../handHistory/indexHands';
import { processHands } from '../../handHistory/processHands';
import { createDatabaseService } from '../database/databaseService';
import { handRow } from '../database/handRow';
import { findStoredHands, newHands } from './newHands';

vi.spyOn(console, 'info').mockReturnValue();

test("ACR's old tournaments have no number: there the hand's own tells that it is stored, whatever file it came from", () => {
  const database = createDatabaseService(':memory:');
  database.initialize();
  database.getDb().exec("INSERT INTO sessions (id, local_id, filename) VALUES (1, 'a', 'a.txt')");
  const [stored] = processHands(`Game started at: 2019/1/18 15:20:50
Game ID: 11 30/60  (Hold'em)
Seat 1 is the button
Seat 1: ann (1115).
Seat 2: ben (1500).
Player ann has small blind (30)
Player ben has big blind (60)
Player ann folds
Uncalled bet (30) returned to ben
------ Summary ------
Pot: 60
*Player ben mucks (does not show cards). Bets: 30. Collects: 60. Wins: 30.`);
  database.insertHandsBatch([handRow(stored!, 1, 0)]);

  // Without a gameno the lookup takes the branch for acr, which asks by room and hand number
  // alone.
  const inFile = ['11', '12'].map(handid => {
    return { key: { handid, room: 'acr', gametype: 'tournament', timestamp: 0 } satisfies HandKey };
  });
  // No session ids are passed, so a lookup by session would find nothing and 11 would come back as
  // new beside 12.
  expect(newHands(inFile, findStoredHands(database, inFile))).toEqual([inFile[1]]);
});
