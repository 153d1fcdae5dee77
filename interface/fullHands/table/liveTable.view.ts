/*
 * Derives from a drill table what is shown while a hand is played, what can be answered, and what
 * is known once it has ended. `liveTableView` cuts the script at the shown index, and
 * `answerOptions` works on its result, so the buttons match the told part of the hand.
 * `revealInputs` reads the table directly, whatever has been shown. None of them keeps state.
 */
import type { DrillPlaySessionConfig } from '../../../bridge/service';
import { chipsPerBb, facingBetBBOf, heroIndexOf, legalDrillActions, liveBetting } from '../../../drills/liveBetting';
import { liveHandSpot } from '../../../drills/liveHandSpot';
import type { DrillTable } from '../../drillPlay/drillTable';
import { finite } from '../../drillPlay/grading/analysisQueue';

/** The table as it is shown: what has arrived, but was not told yet, changes nothing. Null for an empty one. */
export function liveTableView(table: DrillTable, shownIndex: number, config: DrillPlaySessionConfig | null) {
  const { liveHand: hand, terminal, inFlight } = table;
  if (!hand) return null;
  const { actionScript = [] } = hand;
  const shown = actionScript.slice(0, shownIndex + 1);
  // An index of -1 shows nothing, and an empty script counts as told. With 5 entries and an index
  // of 3, four are shown, so a finished hand is already ending but not yet over, and hero can't
  // act.
  const isTold = shown.length === actionScript.length;
  const hero = heroIndexOf(hand);
  const isOver = isTold && terminal !== null;
  return {
    hand,
    heroIndex: hero,
    isOver,
    /** Over, but not told to its end. */
    isEnding: terminal !== null,
    isHeroToAct: isTold && terminal === null && !inFlight && hero >= 0,
    spot: liveHandSpot(hand, shown, { isOver, conceptId: config?.conceptId }),
    shown,
  };
}
export type LiveTableView = NonNullable<ReturnType<typeof liveTableView>>;

/** What the answer buttons offer. Sizes are totals of the street. */
export function answerOptions({ hand, heroIndex, shown, spot }: LiveTableView) {
  const betting = liveBetting(hand, shown);
  // Hero needs a seat here: with an index of -1 there is no player to take apart, and this throws.
  // `isHeroToAct` includes that condition.
  const { inFront, chips } = betting.players[heroIndex]!;
  // The stack includes what already lies in front. With 30 in front, 970 behind and 10 chips to
  // the big blind, it is 100 and the own bet 3.
  return {
    actions: legalDrillActions(betting),
    potBB: spot.potBB,
    stackBB: (inFront + chips) / chipsPerBb(hand),
    ownBetBB: inFront / chipsPerBb(hand),
    facingBetBB: facingBetBBOf(betting),
    street: spot.street,
    bbSizeChips: chipsPerBb(hand),
  };
}

/** What the session knows of the hand that has just ended. */
export function revealInputs(table: DrillTable, sessionId: string | null) {
  const { tableId, liveHand, terminal, completedAnalyses, pendingAnalysisQueue, handsCompletedCount } = table;
  const pendingAnalysisId = terminal?.pendingAnalysisId ?? null;
  const handId = liveHand?._id ?? liveHand?.handId;
  // Either id is enough for a match. The null check matters, since a hand without a pending id
  // would otherwise match any entry whose id is null too.
  const completed = completedAnalyses.find(
    entry =>
      (pendingAnalysisId !== null && entry.pendingAnalysisId === pendingAnalysisId) ||
      (handId !== undefined && entry.handId === String(handId)),
  );
  const isQueued = pendingAnalysisQueue.some(entry => entry.pendingAnalysisId === pendingAnalysisId);
  // A hand without a pending id counts as pending until a completed entry is found. One with an id
  // is pending only while it is queued. A missing session leaves its part of `stableHandId` empty:
  // table 2 after 3 hands gives `_2_3`.
  return {
    handId: completed?.handId ?? null,
    pendingAnalysisId,
    stableHandId: [sessionId, tableId, handsCompletedCount].join('_'),
    headline: completed?.headline ?? null,
    handScore: completed?.handScore ?? null,
    evDeltaBB: completed?.evDeltaBB ?? finite(terminal?.result?.heroEvRealizedBB),
    pendingAnalysis: !completed && (pendingAnalysisId === null || isQueued),
  };
}
