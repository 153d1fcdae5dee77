import type { HandRow } from '../../bridge/rows';
import { type ClassificationResult, classifyHand } from '../../classification/classifyHand';
import type { HandRecord } from '../../handHistory/handRecord';
import { extractIndexedFields } from '../../handHistory/indexedFields';
import type { VovService } from '../analytics/vovService';
import type { DatabaseService } from '../database/databaseService';

/** A stored hand, what its text gives now, and the columns in which the two differ. */
export type RereadHand = { hand: HandRow; record: HandRecord; changes: Partial<HandRow> };

/** `writtenAtMs` is when its file was written, where that is known. */
export const rereadHand = (hand: HandRow, record: HandRecord, writtenAtMs = Number.POSITIVE_INFINITY): RereadHand => ({
  hand,
  record,
  changes: findChanges(hand, record, writtenAtMs),
});

/**
 * Stores what is different now, with the facts that follow from it. The figures of sessions, sittings and players are left to
 * the caller. For use in a transaction.
 */
export function rewriteHands(database: DatabaseService, vov: VovService, changed: RereadHand[]) {
  for (const { hand, changes } of changed) database.updateHand(hand.id, changes);
  replaceFacts(vov, changed);
}

/** The columns by which a hand is found again stay as they are, unless its tournament was not recognised before. */
function findChanges(hand: HandRow, record: HandRecord, writtenAtMs: number): Partial<HandRow> {
  const { hand_id, room } = hand;
  const importedAtMs = Date.parse(hand.timestamp ?? '') || Date.now();
  const fields = { ...extractIndexedFields(record, Math.min(importedAtMs, writtenAtMs)), hand_id, room };
  if (fields.timestamp !== hand.timestamp && hasOwnTime(hand)) fields.timestamp = hand.timestamp!;
  fields.tournament_id = hand.tournament_id ?? fields.tournament_id;
  const columns = Object.entries({ ...fields, raw_data: JSON.stringify(record) });
  return Object.fromEntries(columns.filter(([column, value]) => hand[column as keyof HandRow] !== value));
}

/** A hand whose date was not understood has got one by its import. Any other keeps its time, in whatever zone it is read again. */
const hasOwnTime = ({ raw_data }: HandRow) => (JSON.parse(raw_data) as HandRecord).header.timestamp !== null;

/** Facts are written only where they differ: their many indexes make them dear. The statistics follow at the end. */
function replaceFacts(vov: VovService, hands: RereadHand[]) {
  const classified = vov.getClassifiedHandIds(hands.map(({ hand }) => hand.id));
  for (const { hand, record, changes } of hands) {
    if (!classified.has(hand.id)) continue;
    const playedAtMs = Date.parse(changes.timestamp ?? hand.timestamp ?? '') || Date.now();
    const result = classifyAgain(hand, record, playedAtMs);
    if (result && hasFacts(vov.getFactsOfHand(hand.id), result)) continue;
    vov.deleteFactsOfHand(hand.id);
    if (result) vov.insertClassificationBatch([result]);
  }
}

/** A hand that can't be classified any more counts as never classified. */
function classifyAgain(
  { id, session_id }: HandRow,
  parsed: HandRecord,
  playedAtMs: number,
): ClassificationResult | null {
  try {
    return classifyHand({ parsed, handDbId: id, sessionId: session_id }, playedAtMs);
  } catch (error) {
    console.error(`[VovService] Classification error for hand ${id}:`, error);
    return null;
  }
}

function hasFacts(stored: object[], { handFact, spotFacts, noActionFacts }: ClassificationResult): boolean {
  const facts = [handFact, ...spotFacts, ...noActionFacts];
  const isStored = (fact: object, index: number) => {
    const row = new Map(Object.entries(stored[index]!));
    return Object.entries(fact).every(([column, value]) => row.get(column) === value);
  };
  return facts.length === stored.length && facts.every(isStored);
}
