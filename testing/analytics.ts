import { type ClassificationResult, classifyHand } from '../classification/classifyHand';
import type { SpotFact } from '../classification/facts';
import { createVovService } from '../desktop/analytics/vovService';
import { createDatabaseService } from '../desktop/database/databaseService';
import { handRow } from '../desktop/database/handRow';
import { processHands } from '../handHistory/processHands';
import { generateSession, type SessionOptions } from './hands/sessions';

/** A library in memory with its analytics, for tests that ask about what was played. */
export function openLibrary(path = ':memory:') {
  const database = createDatabaseService(path);
  database.initialize();
  const vov = createVovService(database.connection);
  const newSession = database.getDb().prepare("INSERT INTO sessions (local_id, filename) VALUES (random(), 'a.txt')");

  /** Stores and classifies the hands of a file, and answers the id of its session. */
  async function importText(text: string): Promise<number> {
    const sessionId = Number(newSession.run().lastInsertRowid);
    database.insertHandsBatch(processHands(text).map((hand, index) => handRow(hand, sessionId, index)));
    await vov.classifyAllUnprocessed();
    return sessionId;
  }

  return {
    database,
    vov,
    importText,
    play: (options: SessionOptions) => importText(generateSession(options).text),
    /** The facts of every stored hand, made anew from the hand itself: what the reads must agree with. */
    classifyAgain: (): ClassificationResult[] => {
      const handIds = database.getDb().prepare('SELECT id FROM hands').pluck().all() as number[];
      return vov
        .getHandsForClassification(handIds)
        .map(({ id, raw_data, session_id }) =>
          classifyHand({ parsed: JSON.parse(raw_data), handDbId: id, sessionId: session_id }, 0),
        );
    },
  };
}

/** A decision with the facts of its hand, for counts that look at one decision after the other. */
export type Decision = SpotFact & { hand: ClassificationResult['handFact']; others: SpotFact[]; place: number };

export const decisionsIn = (hands: ClassificationResult[]): Decision[] =>
  hands.flatMap(({ handFact, spotFacts }) =>
    spotFacts.map((fact, place) => ({ ...fact, hand: handFact, others: spotFacts, place })),
  );

/** Counts that look at one decision after the other. A group has what its decisions have in common; null is in none. */
export function groupsOf(rows: Decision[], least: number, keyOf: (decision: Decision) => (number | string | null)[]) {
  const groups = new Map<string, Decision[]>();
  for (const row of rows) {
    const key = keyOf(row);
    if (key.includes(null)) continue;
    const text = JSON.stringify(key);
    groups.set(text, [...(groups.get(text) ?? []), row]);
  }
  return [...groups].flatMap(([key, group]) => (group.length < least ? [] : { key: JSON.parse(key), group }));
}

export const count = (group: Decision[], ...actions: number[]) =>
  group.filter(({ taken_action_id }) => actions.includes(taken_action_id)).length;
export const pct = (group: Decision[], ...actions: number[]) => (count(group, ...actions) / group.length) * 100;

/** In any order, with the last digits of fractions left out. */
export const alike = (rows: object[]) =>
  rows
    .map(row => JSON.stringify(row, (_, value) => (typeof value === 'number' ? Number(value.toFixed(6)) : value)))
    .sort();
