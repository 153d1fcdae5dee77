/*
 * Gives a test direct hold of the database in the service's folder, to read a hand with its
 * secrets, overwrite it, or find the solve of the street it stands on. The object handed out
 * starts empty and is filled by a hook, so its members exist only while tests run. No solving
 * starts here: a lookup waits until the service has stored the result.
 */
import { join } from 'node:path';
import Database from 'better-sqlite3';
import { afterAll, beforeAll, vi } from 'vitest';
import { SERVICE_FILE } from '../bridge/outside';
import type { DrilledHand } from '../drills/drilledHand';
import { createHandSolves } from '../localService/drillPlay/handSolves';
import { solveKeyOf } from '../localService/solving/solveKeys';
import { openSolves } from '../localService/solving/solves';
import { type StoredStreet, studyWork } from '../localService/solving/studyWork';
import type { StreetProblem } from '../solver/street';
import type { ServiceProcess } from './serviceProcess';

/** What the service of a test file alone knows of the hands that it deals, read from its file. */
export function shareDrilledHands(service: ServiceProcess) {
  // Filled in place later, since the test file already holds this object; destructuring it at load
  // would give undefined.
  const hands = {} as ReturnType<typeof openDrilledHands>;
  beforeAll(() => void Object.assign(hands, openDrilledHands(service.folder)));
  afterAll(() => void hands.file.close());
  return hands;
}

function openDrilledHands(folder: string) {
  const file = new Database(join(folder, SERVICE_FILE));
  const solves = openSolves(file);
  const read = file.prepare<[id: string], string>('SELECT hand FROM drill_hands WHERE hand_id = ?').pluck();
  const write = file.prepare('UPDATE drill_hands SET hand = ? WHERE hand_id = ?');
  const handSolves = createHandSolves({
    solves,
    // The service has them solved.
    queue: {
      request: (problem: StreetProblem) => solveKeyOf(problem),
      // Polls the stored solve, and fails the test if it isn't ready within a minute.
      finished: (key: string) => vi.waitUntil(() => solves.find(key)?.status === 'ready', { timeout: 60_000 }),
    } as never,
    calls: { continueHand: async (street: StoredStreet) => studyWork.continueHand(street) } as never,
  });
  return {
    file,
    secretsOf: (id: string): DrilledHand => JSON.parse(read.get(id)!),
    change: (id: string, hand: DrilledHand) => void write.run(JSON.stringify(hand), id),
    /** The solve of the street on which a hand stands. */
    solveOf: (hand: DrilledHand) => handSolves.lastSolved(hand, Date.now() + 60_000),
  };
}
