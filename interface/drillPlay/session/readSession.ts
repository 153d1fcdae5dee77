/*
 * Brings the service's replies into the shape the store holds, and merges the answer to an action
 * into the hand on the table. A whole session runs through `tablesOf` and `normalizeDrillTables`
 * to `readTable`, which fills gaps with defaults. Smaller readers such as `dealtOn` and `rootIdOf`
 * also serve callers that take over only part of a table. Nothing here writes to the store, and a
 * changed hand is a new object.
 */
import type { DrillPlaySession, DrillPlaySummary, DrillPlayTable } from '../../../bridge/service';
import type { Card } from '../../../handHistory/parsedHand';
import type { DrillHand, DrillTable } from '../drillTable';
import { completedAnalysisFromSummary } from '../grading/analysisQueue';

/** A session as the service may write it: alone or wrapped, its tables in a list or by their ids. */
export type SessionReply = Partial<Omit<DrillPlaySession, 'tables'>> & {
  _id?: string;
  tables?: TableReply[] | Record<string, TableReply>;
  session?: SessionReply;
};
export type TableReply = Partial<DrillTable & Omit<DrillPlayTable, 'liveHand' | 'terminal'>> & {
  currentRootId?: string;
};

export function normalizeDrillSession(body: SessionReply) {
  const record = body.session ?? body;
  const tables = normalizeDrillTables(tablesOf(body));
  // Of a wrapped reply the inner field wins and the outer one fills in. A reply without a status
  // counts as active.
  return {
    sessionId: record.sessionId ?? record._id ?? body.sessionId ?? null,
    engine: record.engine ?? body.engine ?? null,
    config: record.config ?? body.config ?? null,
    seedSource: record.seedSource ?? body.seedSource ?? ('concept' as const),
    signature: record.signature ?? body.signature ?? null,
    summary: record.summary ?? body.summary ?? null,
    status: record.status ?? ('active' as const),
    tables,
    tableOrder: [...tables.keys()],
  };
}

/**
 * `Object.values` reads a list and a record alike, but drops the record's keys, so an id has to
 * stand in the table itself.
 */
export const tablesOf = (body: SessionReply): TableReply[] =>
  Object.values((body.session ?? body).tables ?? body.tables ?? {});

export const normalizeDrillTables = (tables: readonly TableReply[]): ReadonlyMap<string, DrillTable> =>
  new Map(
    tables.map((table, place) => {
      // Without an id the place decides: the first table becomes `t1`.
      const tableId = table.tableId ?? `t${place + 1}`;
      return [tableId, readTable(tableId, table)];
    }),
  );

/**
 * Both flags start as false whatever the reply holds. A `handsCompletedCount` of 0 gives way to
 * the number of listed ids, while a `pendingAnalyses` of 0 is kept.
 */
const readTable = (tableId: string, table: TableReply): DrillTable => ({
  tableId,
  ...dealtOn(table),
  rootId: rootIdOf(table) ?? null,
  betConstraints: table.betConstraints ?? { minBet: 1, minRaise: 2, maxBet: 100 },
  inFlight: false,
  isOutOfStep: false,
  pendingAnalyses: table.pendingAnalyses ?? table.handsPendingIds?.length ?? 0,
  pendingAnalysisQueue: table.pendingAnalysisQueue ?? [],
  racingCompletions: table.racingCompletions ?? 0,
  completedAnalyses: table.completedAnalyses ?? completedIn(table),
  failedAnalyses: table.failedAnalyses ?? table.handsFailedIds ?? [],
  handsCompletedCount: table.handsCompletedCount || (table.handsCompletedIds?.length ?? 0),
  ...timesOf(table),
});

export const timesOf = ({ startedAt, endedAt }: TableReply) => ({
  startedAt: startedAt ?? null,
  endedAt: endedAt ?? null,
});

/**
 * Summaries are preferred; bare ids stand in only when there are none.
 */
const completedIn = ({ recentAnalyses = [], handsCompletedIds = [] }: TableReply) =>
  recentAnalyses.length > 0
    ? recentAnalyses.map(summary => completedAnalysisFromSummary(summary, 'hydration'))
    : handsCompletedIds.map(handId => ({ handId }));

export const rootIdOf = ({ rootId, currentRootId }: TableReply) => rootId ?? currentRootId;

/** The hand on the table, and how it has ended. */
export const dealtOn = ({ liveHand, terminal }: TableReply) => ({
  liveHand: liveHand ? withBoardObject(liveHand) : null,
  terminal: terminal ?? null,
});

/** The board of a hand, whose cards some services list, and others name by street. */
export function withBoardObject<Hand extends Pick<DrillHand, 'board'>>(hand: Hand): Hand {
  const { board } = hand as { board?: Card[] | Record<string, Card> };
  if (!board || 'card1' in board) return hand;
  const cards = Array.isArray(board) ? board : ['flop1', 'flop2', 'flop3', 'turn', 'river'].map(name => board[name]);
  // Gaps are closed before numbering: three flop cards without turn and river become `card1` to
  // `card3`.
  const dealt = cards.filter(card => card).slice(0, 5);
  if (dealt.length === 0 && !Array.isArray(board)) return hand;
  return { ...hand, board: Object.fromEntries(dealt.map((card, place) => [`card${place + 1}`, card])) };
}

/** What the answer to an action changes in the hand. */
export type HandPatch = Omit<DrillHand, 'analysisData'> & DrillHand['analysisData'];

/** An action that was shown already gives way to what the service made of it. */
export function mergeLiveHandPatch(hand: DrillHand | null, patch: HandPatch = {}): DrillHand | null {
  if (!hand) return null;
  // These three lists are merged or appended, while the other fields replace those of the hand.
  // Falsy values are filtered out below, so a patch cannot clear a field with null or 0.
  const { actionScript, snapshots = [], decisionPointIndices = [], ...replaced } = patch;
  const { analysisData = {} } = hand;
  return withBoardObject({
    ...hand,
    ...Object.fromEntries(Object.entries(replaced).filter(([, value]) => value)),
    ...(actionScript && { actionScript: mergeScripts(hand.actionScript ?? [], actionScript) }),
    ...(snapshots.length > 0 && { snapshots: [...(hand.snapshots ?? []), ...snapshots] }),
    analysisData: {
      ...analysisData,
      ...(snapshots.length > 0 && { snapshots: [...(analysisData.snapshots ?? []), ...snapshots] }),
      ...(decisionPointIndices.length > 0 && {
        decisionPointIndices: [...(analysisData.decisionPointIndices ?? []), ...decisionPointIndices],
      }),
    },
  });
}

type Script = NonNullable<DrillHand['actionScript']>;

function mergeScripts(known: Script, told: Script): Script {
  // Entries without a client id are left out and so never match. Of two with the same id the later
  // one counts.
  const confirmed = new Map(
    told.flatMap(entry => (entry._meta?.clientActionId ? [[entry._meta.clientActionId, entry]] : [])),
  );
  const replaced = new Set<Script[number]>();
  // The service's entry takes the place of the known one, which keeps the order. Known [a, b] and
  // told [a, c] give [a, b, c], with the told version of a.
  const merged = known.map(entry => {
    const match = confirmed.get(entry._meta?.clientActionId ?? '');
    if (!match || replaced.has(match)) return entry;
    replaced.add(match);
    return match;
  });
  // What is left is appended: entries without an id, and those whose id matched nothing known. An
  // earlier duplicate of an id is dropped.
  const rest = told.filter(
    entry => !replaced.has(entry) && (confirmed.get(entry._meta?.clientActionId ?? '') ?? entry) === entry,
  );
  return [...merged, ...rest];
}

/** The summary alone or wrapped. */
export const summaryIn = (body: DrillPlaySummary | { summary?: DrillPlaySummary | null }): DrillPlaySummary | null =>
  'summary' in body ? (body.summary ?? null) : (body as DrillPlaySummary);
