import type { HandRow } from '../../bridge/rows';
import { type ClassificationResult, classifyHand } from '../../classification/classifyHand';
import type { HandRecord } from '../../handHistory/handRecord';
import { extractIndexedFields } from '../../handHistory/indexedFields';
import type { VovService } from '../analytics/vovService';
import type { DatabaseService } from '../database/databaseService';

/** A stored hand, what its text gives now, and the columns in which the two differ. */
export type RereadHand = { hand: HandRow; record: HandRecord; changes: Partial<HandRow> };

export const rereadHand = (hand: HandRow, record: HandRecord): RereadHand => ({
  hand,
  record,
  changes: findChanges(hand, record),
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
function findChanges(hand: HandRow, record: HandRecord): Partial<HandRow> {
  const { hand_id, room, timestamp } = hand;
  const fields = { ...extractIndexedFields(record, 0), hand_id, room, timestamp };
  fields.tournament_id = hand.tournament_id ?? fields.tournament_id;
  const columns = Object.entries({ ...fields, raw_data: JSON.stringify(record) });
  return Object.fromEntries(columns.filter(([column, value]) => hand[column as keyof HandRow] !== value));
}

/** Facts are written only where they differ: their many indexes make them dear. The statistics follow at the end. */
function replaceFacts(vov: VovService, hands: RereadHand[]) {
  const classified = vov.getClassifiedHandIds(hands.map(({ hand }) => hand.id));
  for (const { hand, record } of hands) {
    if (!classified.has(hand.id)) continue;
    const result = classifyAgain(hand, record);
    if (result && hasFacts(vov.getFactsOfHand(hand.id), result)) continue;
    vov.deleteFactsOfHand(hand.id);
    if (result) vov.insertClassificationBatch([result]);
  }
}

/** A hand that can't be classified any more counts as never classified. */
function classifyAgain({ id, session_id }: HandRow, parsed: HandRecord): ClassificationResult | null {
  try {
    return classifyHand({ parsed, handDbId: id, sessionId: session_id }, Date.now());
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
