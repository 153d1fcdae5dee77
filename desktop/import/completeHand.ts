/*
 * Replaces a stored hand when a longer text of it turns up. The text is parsed again, the hand is
 * rewritten in one transaction, and then the session's statistics and the players who depend on it
 * follow. The answer is false, with nothing written, when the text is no longer than before or
 * can't be parsed.
 */
import type { HandRow } from '../../bridge/rows';
import type { HandRecord } from '../../handHistory/handRecord';
import type { VovService } from '../analytics/vovService';
import type { DatabaseService } from '../database/databaseService';
import { reparseStoredHand } from '../database/storedHand';
import type { MainProcess } from './mainProcess';
import { rebuildPlayers } from './rebuildPlayers';
import { rereadHand, rewriteHands } from './rewriteHands';

/** Takes over the rest of a hand that was stored before its file had all of it, such as the cards that were shown. */
export function createHandCompletion(database: DatabaseService, vov: VovService, main: MainProcess) {
  return async (hand: HandRow, text: string): Promise<boolean> => {
    const startedMs = performance.now();
    const stored: HandRecord = JSON.parse(hand.raw_data);
    // Blank space at the end doesn't count, so a text that gained just empty lines is not
    // rewritten.
    if (text.trimEnd().length <= stored.raw.original.trimEnd().length) return false;
    const raw_data = JSON.stringify({ ...stored, raw: { ...stored.raw, original: text } });
    const record = reparseStoredHand({ ...hand, raw_data });
    if (!record) return false;

    const { session_id } = hand;
    database.connection.transact(() => rewriteHands(database, vov, [rereadHand(hand, record)]));
    database.updateSessionStats(session_id, { isRewritten: true });
    // Without a classification of this hand the list stays empty, and no player is named for the
    // rebuild.
    const players = vov.getClassifiedHandIds([hand.id]).size > 0 ? record.playerChips.map(({ name }) => name) : [];
    await rebuildPlayers(vov, players, main);
    const ms = Math.round(performance.now() - startedMs);
    main.emit('hands-recomputed', { scanned: 1, changed: 1, failed: 0, sessions: 1, players: players.length, ms });
    return true;
  };
}
