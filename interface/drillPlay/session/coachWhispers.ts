/*
 * Decides which of the coach's comments reach the player, and when. A comment that arrives passes
 * `applyCoachCommentary`, which holds back the first one about a hand, then `take`, which checks
 * it against the store and parks it as pending. `promotePendingCoach` later turns the pending
 * comment into the shown one, after checking again that it still fits the table. The two settings
 * live in local storage as well as in the store.
 */
import type { CoachMode, CoachWhisper } from '../../../bridge/service';
import { readLocal, writeLocal } from '../../kit/localStore';
import { coachIdOf, type DrillTable } from '../drillTable';
import type { GetSession } from './drillSessionStore';
import type { SetSession, WhisperMode } from './sessionState';

const DRILL_COACH_MODE_KEY = 'drillPlay.coachMode';
const DRILL_COACH_WHISPER_MODE_KEY = 'drillPlay.coachWhisperMode';

/** The first word about a hand comes while it is still being dealt. */
const FIRST_COMMENT_AFTER_MS = 3000;
const REMEMBERED_HANDS = 256;
/** So far ahead of the table a comment may be. */
const MOST_AHEAD = 6;

/**
 * Shared by the whole module and not cleared with a session, hence the limit above.
 */
const firstCommentaryHands = new Set<string>();

/**
 * Anything unknown in storage, or nothing at all, reads as the defaults `live` and `auto`.
 */
export const coachSettings = () => ({
  coachMode: (readLocal(DRILL_COACH_MODE_KEY) === 'off' ? 'off' : 'live') as CoachMode,
  coachWhisperMode: (readLocal(DRILL_COACH_WHISPER_MODE_KEY) === 'tap' ? 'tap' : 'auto') as WhisperMode,
});

/** What the coach says about the hand in play. */
export function createCoachWhispers(set: SetSession, get: GetSession) {
  // Reads the store when it runs, not when the comment came. After the delay a comment is
  // therefore judged by the session and hand of that moment.
  function take(comment: Partial<CoachWhisper> & { latencyMs?: number }) {
    const { coachMode, sessionId, tables, coachCommentary, pendingCoachCommentary } = get();
    const { tableId = '', handId = null, actionIndex = 0, text = '' } = comment;
    const table = tables.get(tableId);
    if (coachMode !== 'live' || !sessionId || sessionId !== comment.sessionId || !table) return;

    // A comment has to be further on than both the shown and the pending one at its table, which
    // also drops repeats. Comments at other tables do not count.
    const isLater = [coachCommentary, pendingCoachCommentary].every(
      known => known?.tableId !== tableId || known.actionIndex < actionIndex,
    );
    const length = scriptLengthOf(table);
    // With 5 entries in the script, indexes 4 to 11 are let through: at most one step behind the
    // table and six ahead of its length.
    if (!isLater || actionIndex < length - 1 || actionIndex > length + MOST_AHEAD || !belongsToHand(handId, table))
      return;
    set({
      pendingCoachCommentary: {
        tableId,
        handId,
        actionIndex,
        text,
        street: comment.street ?? null,
        latencyMs: comment.latencyMs || null,
        receivedAt: Date.now(),
      },
    });
  }

  return {
    setCoachMode(mode: CoachMode) {
      const coachMode = mode === 'live' ? 'live' : 'off';
      writeLocal(DRILL_COACH_MODE_KEY, coachMode);
      set({ coachMode, ...(coachMode === 'off' && { coachCommentary: null }) });
    },
    setCoachWhisperMode(mode: WhisperMode) {
      const coachWhisperMode = mode === 'tap' ? 'tap' : 'auto';
      writeLocal(DRILL_COACH_WHISPER_MODE_KEY, coachWhisperMode);
      set({ coachWhisperMode });
    },

    applyCoachCommentary(comment: Partial<CoachWhisper>) {
      const { handId } = comment;
      // Only the first comment about a hand waits. If a second with a higher index overtakes it,
      // the first is dropped by `take` when its time is up.
      if (!handId || firstCommentaryHands.has(handId)) return take(comment);
      firstCommentaryHands.add(handId);
      if (firstCommentaryHands.size > REMEMBERED_HANDS) {
        // A set keeps the order of insertion, so its first value is the oldest hand.
        firstCommentaryHands.delete(firstCommentaryHands.values().next().value!);
      }
      setTimeout(take, FIRST_COMMENT_AFTER_MS, comment);
    },

    /** Shows the waiting comment. Whoever draws the table calls this when it shows what the comment speaks of. */
    promotePendingCoach() {
      const { pendingCoachCommentary: pending, tables } = get();
      const table = pending && tables.get(pending.tableId);
      // Without its table the comment stays pending.
      if (!table) return;
      // The table may have moved on, or been dealt another hand, since the comment was parked.
      const isOfHand = pending.actionIndex >= scriptLengthOf(table) - 1 && belongsToHand(pending.handId, table);
      // The pending place is emptied either way, so an outdated comment is not tried again.
      // `receivedAt` starts anew with the showing.
      set({
        pendingCoachCommentary: null,
        ...(isOfHand && { coachCommentary: { ...pending, receivedAt: Date.now() } }),
      });
    },
  };
}

const scriptLengthOf = ({ liveHand }: DrillTable) => liveHand?.actionScript?.length ?? 0;

/** A comment without a hand is about whichever is in play. */
function belongsToHand(handId: string | null, { liveHand }: DrillTable): boolean {
  const liveId = liveHand && coachIdOf(liveHand);
  // The ids are compared as text, so a number and a string with the same digits match. A comment
  // that names a hand fits no table without one.
  return !handId || (liveId != null && String(liveId) === String(handId));
}
