/*
 * Plays hands at a table and repairs the page's copy when the service disagrees. `act` and
 * `dealNextHand` mark the table as in flight through `begin`, send their request and write the
 * answer with `changeTable`. A failed action goes to `recoverAct`, which deals anew after a 409 or
 * fetches the table with `syncTableFromServer`. The optimistic pair lays an action on the script
 * and takes it off again, and the client id ties it to the service's entry.
 * `refreshTablesFromServer` only reconciles analyses.
 */
import type { DrillActAnswer, DrillActRequest, LiveScriptEntry } from '../../../bridge/service';
import { boardOf, cardsOf } from '../../replay';
import { apiClient } from '../../service';
import { coachIdOf, type DrillHand, type DrillTable } from '../drillTable';
import { enqueuePendingAnalysis, reconcileTableAnalyses } from '../grading/analysisQueue';
import type { GetSession } from './drillSessionStore';
import {
  dealtOn,
  type HandPatch,
  mergeLiveHandPatch,
  rootIdOf,
  type SessionReply,
  type TableReply,
  tablesOf,
  timesOf,
} from './readSession';
import {
  ANSWERED_WITHIN_MS,
  type DrillSessionState,
  isTimeout,
  isTransient,
  messageOf,
  NO_WHISPERS,
  type SetSession,
  statusOf,
} from './sessionState';

/** `clientActionId`: an action that lies on the table already has its id. */
export type HeroAct = Pick<DrillActRequest, 'type' | 'bbSize'> & { clientActionId?: string };
type ActReply = Partial<Omit<DrillActAnswer, 'liveHandPatch'>> & { liveHandPatch?: HandPatch };

const TOO_LONG = 'The table took too long to answer. Try your action again.';
const SEEDS_AHEAD = 2;
const timeout = ANSWERED_WITHIN_MS;

export const newClientActionId = () => `act_${Date.now()}_${randomPart(7)}`;
/**
 * Takes the base 36 digits behind "0.", and may give fewer than asked: 0.5 is "0.i" and yields
 * just "i".
 */
const randomPart = (length: number) =>
  Math.random()
    .toString(36)
    .slice(2, 2 + length);

/** A hand is dealt on an empty table or after the last one. Forced, also when the service has moved on by itself. */
export const canDealNextHand = (table: DrillTable | undefined, force = false): table is DrillTable =>
  table !== undefined && !table.inFlight && (force || !table.liveHand || table.terminal !== null);

/**
 * Spread into a table once the service's word on it has been taken.
 */
const IN_STEP = { inFlight: false, isOutOfStep: false };

/** Playing at a table, and finding together again when page and service disagree about it. */
export function createTableActions(set: SetSession, get: GetSession) {
  const sessionPath = () => `/v1/drill-play/sessions/${encodeURIComponent(get().sessionId!)}` as const;
  const tablePath = (tableId: string) => `${sessionPath()}/tables/${encodeURIComponent(tableId)}` as const;

  /** A table that is gone stays so, and null changes nothing of it. `also` is what changes beside it, in one step. */
  function changeTable(
    tableId: string,
    changeOf: (table: DrillTable) => Partial<DrillTable> | null,
    also: Partial<DrillSessionState> = {},
  ) {
    // The table is read inside the updater, so changes made during a request are not lost. `also`
    // is applied even when the table is gone or `changeOf` gives null.
    set(({ tables }) => {
      const table = tables.get(tableId);
      const change = table && changeOf(table);
      return { ...also, ...(change && { tables: new Map(tables).set(tableId, { ...table, ...change }) }) };
    });
  }
  const handNow = (tableId: string) => get().tables.get(tableId)?.liveHand;
  // The flag keeps a second action or deal from being sent meanwhile. The function it returns
  // tells, after a wait, whether the same session is still held.
  function begin(tableId: string) {
    changeTable(tableId, () => ({ inFlight: true }), { error: null });
    const { sessionId } = get();
    return () => get().sessionId === sessionId;
  }

  function takeActAnswer(tableId: string, { liveHandPatch, terminal = null, betConstraints }: ActReply) {
    // The hand is merged first, so that the analysis is queued with the final board. It stays on
    // the table after its end, and `terminal` is what lets the next one be dealt.
    const takeAnswer = (table: DrillTable) => {
      const liveHand = mergeLiveHandPatch(table.liveHand, liveHandPatch);
      return {
        ...(terminal?.analysisPending && enqueuePendingAnalysis(table, finishedHand(liveHand, terminal))),
        ...IN_STEP,
        liveHand,
        terminal,
        betConstraints: betConstraints ?? table.betConstraints,
      };
    };
    // The end of a hand removes the whisper that is shown; one in `pendingCoachCommentary` stays.
    changeTable(tableId, takeAnswer, terminal ? { coachCommentary: null } : {});
  }

  /** Answers nothing where the hand goes on all the same. Otherwise the failure is the player's. */
  async function recoverAct(tableId: string, error: unknown): Promise<null> {
    if (statusOf(error) === 409) {
      console.warn('[drillSessionStore] act 409 (stale hand), auto-dealing next');
      // The table must be released first, because `canDealNextHand` refuses one in flight even
      // when forced.
      changeTable(tableId, () => ({ inFlight: false }));
      void dealAfterConflict(tableId);
      return null;
    }
    set({ error: isTimeout(error) ? TOO_LONG : messageOf(error, 'Action failed') });
    // A 400 may mean that the action had already been taken. It is forgiven only if the fetched
    // hand has moved on, while after a transient failure any fetched copy will do.
    const isRefused = statusOf(error) === 400;
    if (!isRefused && !isTransient(error)) {
      changeTable(tableId, () => ({ inFlight: false }));
      throw error;
    }
    // Kept now, because the sync replaces the hand it is compared with.
    const before = handNow(tableId);
    const isFound = await get().syncTableFromServer(tableId);
    if (!isFound || (isRefused && !hasMovedOn(before, handNow(tableId)))) throw error;
    set({ error: null });
    return null;
  }

  /** The service has ended the hand without telling so, and may be studying it. */
  async function dealAfterConflict(tableId: string) {
    await get()
      .dealNextHand(tableId, { force: true })
      .catch(() => {
        // The failed deal has released the table. It is blocked again while the sync runs, which
        // releases it whether or not it finds a copy.
        changeTable(tableId, () => ({ inFlight: true }));
        return get().syncTableFromServer(tableId);
      });
    await get().refreshTablesFromServer();
  }

  return {
    /** The hero's action lies on the table before the service has heard of it. */
    optimisticHeroAct: (tableId: string, entry: LiveScriptEntry) =>
      changeTable(
        tableId,
        ({ liveHand }) =>
          liveHand && { liveHand: { ...liveHand, actionScript: [...(liveHand.actionScript ?? []), entry] } },
      ),
    rollbackOptimistic: (tableId: string, clientActionId: string) =>
      changeTable(tableId, ({ liveHand }) => {
        const script = liveHand?.actionScript ?? [];
        const actionScript = script.filter(entry => entry._meta?.clientActionId !== clientActionId);
        // Where no entry was removed, as when a sync has already dropped it, null leaves the map
        // as it is.
        return actionScript.length < script.length ? { liveHand: { ...liveHand, actionScript } } : null;
      }),

    async act(tableId: string, action: HeroAct): Promise<ActReply | null> {
      const { sessionId, tables, coachMode } = get();
      const table = tables.get(tableId);
      if (!sessionId || !table || table.inFlight) return null;
      const isOpen = begin(tableId);
      if (table.isOutOfStep) {
        // It may have been meant for another decision, so the player is asked again.
        const isFound = await get().syncTableFromServer(tableId);
        if (!isFound && isOpen()) set({ error: TOO_LONG });
        return null;
      }
      try {
        // The action's own id, if it has one, overrides the fresh one. `mergeScripts` needs that
        // id to replace the optimistic entry instead of adding a second.
        const request = { clientActionId: newClientActionId(), ...action, coachMode };
        const { data } = await apiClient.post(`${tablePath(tableId)}/act`, request, { timeout });
        const reply: ActReply = data ?? {};
        if (isOpen()) takeActAnswer(tableId, reply);
        return reply;
      } catch (error) {
        // A failure that arrives after the session has changed is not reported.
        return isOpen() ? recoverAct(tableId, error) : null;
      }
    },

    async dealNextHand(tableId: string, { force = false } = {}): Promise<TableReply | null> {
      const { sessionId, tables, coachMode, pendingHandCount } = get();
      if (!sessionId || !canDealNextHand(tables.get(tableId), force)) return null;
      const isOpen = begin(tableId);
      try {
        const { data } = await apiClient.post(`${tablePath(tableId)}/next-hand`, { coachMode }, { timeout });
        if (!isOpen()) return null;
        const dealt: TableReply = data.table ?? data;
        // Without a count from the service, one hand is taken off the count held before the
        // request, never going below 0.
        const seedsLeft = data.pendingSeedCount ?? Math.max(0, pendingHandCount - 1);
        changeTable(
          tableId,
          ({ rootId, betConstraints }) => ({
            ...IN_STEP,
            rootId: rootIdOf(dealt) ?? rootId,
            liveHand: dealtOn(dealt).liveHand,
            betConstraints: dealt.betConstraints ?? betConstraints,
            terminal: null,
          }),
          { pendingHandCount: seedsLeft, ...NO_WHISPERS },
        );
        // Fills up to two: with one seed left it orders one, with none it orders two.
        if (seedsLeft < SEEDS_AHEAD) void get().prefetchSeeds(SEEDS_AHEAD - seedsLeft);
        return dealt;
      } catch (error) {
        if (!isOpen()) return null;
        // The service already has a hand on this table, so that one is fetched and nothing is
        // thrown.
        if (statusOf(error) === 409) {
          console.warn('[drillSessionStore] next-hand 409 (already dealt), resyncing table');
          await get().syncTableFromServer(tableId);
          return null;
        }
        changeTable(tableId, () => ({ inFlight: false }), { error: messageOf(error, 'Failed to deal next hand') });
        throw error;
      }
    },

    /** Takes the table as the service has it. False when it has none, or when this is another session by now. */
    async syncTableFromServer(tableId: string): Promise<boolean> {
      const { sessionId, tables } = get();
      // The table as it was when the question went out. `reconcileTableAnalyses` gets it beside
      // the current one, as hands may end during the wait.
      const asked = tables.get(tableId);
      // A failed request becomes an empty reply and so takes the same path as a missing table.
      const body = await apiClient.get(sessionPath(), { timeout }).then(
        ({ data }): SessionReply => data ?? {},
        (error): SessionReply => {
          console.warn('[drillSessionStore] table resync failed:', messageOf(error, ''));
          return {};
        },
      );
      if (get().sessionId !== sessionId) return false;
      const copy = tablesOf(body).find(table => table.tableId === tableId);
      if (!copy) {
        // Without a copy, actions the service has not confirmed are taken off the script.
        // `isOutOfStep` makes the next `act` sync first instead of sending.
        changeTable(tableId, ({ liveHand }) => ({
          liveHand: liveHand && { ...liveHand, actionScript: confirmedOf(liveHand) },
          inFlight: false,
          isOutOfStep: true,
        }));
        return false;
      }
      const { status } = body.session ?? body;
      // Compared before the change below puts the new hand in place. Whispers about the old hand
      // go, while those about the same hand stay.
      const isOtherHand = idOf(handNow(tableId)) !== idOf(copy.liveHand);
      changeTable(
        tableId,
        table => ({
          ...IN_STEP,
          ...dealtOn(copy),
          ...reconcileTableAnalyses(table, copy, asked),
          betConstraints: copy.betConstraints ?? table.betConstraints,
          rootId: rootIdOf(copy) ?? table.rootId,
          ...timesOf(copy),
        }),
        { ...(isOtherHand && NO_WHISPERS), ...(status === 'ended' && { status }) },
      );
      return true;
    },

    /** Hears what became of finished hands, whatever got lost on the way. */
    async refreshTablesFromServer() {
      const { sessionId, status, tables: asked } = get();
      if (!sessionId || status !== 'active') return;
      try {
        const { data } = await apiClient.get(sessionPath(), { timeout });
        const copies = Array.isArray(data?.tables) ? data.tables : [];
        if (get().sessionId !== sessionId) return;
        set(({ tables }) => {
          // Tables that are unknown here or have nothing to reconcile are skipped. If none is
          // left, the map keeps its identity.
          const changes = copies.flatMap(copy => {
            const table = tables.get(copy.tableId);
            const change = table && reconcileTableAnalyses(table, copy, asked.get(copy.tableId));
            return change ? [[copy.tableId, { ...table, ...change }] as const] : [];
          });
          return changes.length > 0 ? { tables: new Map([...tables, ...changes]) } : {};
        });
      } catch (error) {
        console.warn('[drillSessionStore] refreshTablesFromServer failed:', messageOf(error, ''));
      }
    },
  };
}

/**
 * Two tables without a hand compare as equal.
 */
const idOf = (hand: DrillHand | null | undefined) => String(hand?._id ?? hand?.handId ?? '');

/**
 * True when the hand is gone, is another one, or has more actions than were confirmed before. With
 * four confirmed and one optimistic, a copy with five has moved on and a copy with four has not.
 */
function hasMovedOn(before: DrillHand | null | undefined, after: DrillHand | null | undefined): boolean {
  return (
    !after ||
    (before ? coachIdOf(before) : undefined) !== coachIdOf(after) ||
    (after.actionScript?.length ?? 0) > confirmedOf(before).length
  );
}

/** The hand's actions that the service has heard of. */
const confirmedOf = (hand: DrillHand | null | undefined) =>
  hand?.actionScript?.filter(entry => !entry._meta?.optimistic) ?? [];

/**
 * Describes the hand for the queue of analyses. Without an id from the service it gets a local
 * one, and `hasOwnId` tells the two apart.
 */
function finishedHand(hand: DrillHand | null, { pendingAnalysisId, result }: NonNullable<DrillTable['terminal']>) {
  return {
    hasOwnId: Boolean(pendingAnalysisId),
    pendingAnalysisId: pendingAnalysisId || `local_${Date.now()}_${randomPart(6)}`,
    heroCards: cardsOf(hand?.preflopSummary?.cards),
    board: boardOf(hand ?? {}),
    conceptId: hand?.concept ?? null,
    heroEvRealizedBB: result?.heroEvRealizedBB ?? null,
    terminatedAt: Date.now(),
  };
}
