import { existsSync, rmSync } from 'node:fs';
import { dirname, join, resolve, sep } from 'node:path';
import type { Connection } from './connection';
import { prepareDeletes } from './queries/deletes';
import { prepareFacts } from './queries/facts';
import type { prepareSchema } from './queries/schema';
import type { PlayedPartition } from './queries/sittings';
import type { createSessionStats } from './sessionStats';
import type { createSittings } from './sittings';

/** What a delete leaves to be done, as a plain record: another process may do it. */
export type DeleteRest = {
  reason: 'deleteSessions' | 'deleteHands';
  /** Sessions that lost some of their hands. */
  sessionIds: number[];
  partitions: PlayedPartition[];
  /** Everybody who played in the deleted hands, or null when they could not be found. */
  affectedActors: string[] | null;
};

/** What the hand analytics of the process do for the database. */
export type Analytics = { rebuildMaterializedStats: (options?: { affectedActors?: string[] }) => unknown };

type Needs = Pick<ReturnType<typeof prepareSchema>, 'tableExists'> &
  ReturnType<typeof createSessionStats> &
  Pick<ReturnType<typeof createSittings>, 'cashPartitionsOf' | 'recomputePartition'>;

/** Deletes sessions and hands with all that belongs to them, and refreshes what was counted from them. */
export function createDeletes(db: Connection, path: string, needs: Needs) {
  const statements = prepareDeletes(db);
  const facts = prepareFacts(db);
  const splitFolder = join(dirname(resolve(path)), 'split-sessions');
  let analytics: Analytics | null = null;
  let finishElsewhere: ((rest: DeleteRest) => Promise<unknown>) | null = null;

  function affectedActors(find: () => string[]): string[] | null {
    try {
      return find();
    } catch (error) {
      console.warn('[DatabaseService] Failed to collect affected actors (will full-rebuild):', error);
      return null;
    }
  }

  /** Removes what we cut out ourselves. The player's own files are never touched. */
  function removeSplitFile(file: string) {
    const filePath = resolve(file);
    if (!filePath.startsWith(splitFolder + sep) || !existsSync(filePath)) return;
    attempt('Failed to remove split file', () => {
      rmSync(filePath);
      console.info(`[DatabaseService] Removed split file: ${filePath}`);
    });
  }

  function deleteSessions(sessionIds: number[]) {
    if (sessionIds.length === 0) return;
    const { splitFiles, ...rest } = db.transact(() => {
      const before = {
        splitFiles: statements.findSplitFiles(sessionIds),
        partitions: needs.cashPartitionsOf(sessionIds),
        affectedActors: affectedActors(() => facts.getAffectedActorsForSessions(sessionIds)),
      };
      if (needs.tableExists('spot_fact_v1')) statements.deleteFactsOfSessions(sessionIds);
      statements.deleteSessions(sessionIds);
      return before;
    });
    splitFiles.forEach(removeSplitFile);
    finishSoon({ reason: 'deleteSessions', sessionIds: [], ...rest });
  }

  function deleteHands(handIds: number[]) {
    if (!handIds?.length) return;
    const rest = db.transact(() => {
      const sessionIds = statements.findSessionsOfHands(handIds);
      const before = {
        sessionIds,
        partitions: needs.cashPartitionsOf(sessionIds),
        affectedActors: affectedActors(() => statements.findActorsOfHands(handIds)),
      };
      if (needs.tableExists('spot_fact_v1')) statements.deleteFactsOfHands(handIds);
      statements.deleteHands(handIds);
      sessionIds.forEach(needs.recountSession);
      return before;
    });
    finishSoon({ reason: 'deleteHands', ...rest });
  }

  /** After the caller has his answer. Counting everybody's hands again takes seconds in a large database. */
  function finishSoon(rest: DeleteRest) {
    setImmediate(async () => {
      const isFinished = await finishElsewhere?.(rest).then(
        () => true,
        () => false,
      );
      if (!isFinished) finishDelete(rest);
    });
  }

  /** Never fails: each of these figures can be made anew at any time. */
  function finishDelete({ reason, sessionIds, partitions, affectedActors }: DeleteRest) {
    for (const sessionId of sessionIds) {
      attempt('Session stats refresh after delete failed', () => needs.updateSessionStats(sessionId));
    }
    for (const { room, stakes, playedFrom } of partitions) {
      attempt('Sitting recompute after delete failed', () => needs.recomputePartition(room, stakes, playedFrom));
    }
    rebuildVovMaterializedStats(reason, affectedActors ? { affectedActors } : undefined);
  }

  function rebuildVovMaterializedStats(reason: string, options?: { affectedActors?: string[] }) {
    attempt(`Failed to rebuild VOV materialized stats after ${reason}`, () => {
      const answer = analytics?.rebuildMaterializedStats(options);
      if (answer) console.info(`[DatabaseService] Rebuilt VOV materialized stats after ${reason}:`, answer);
    });
  }

  return {
    deleteSessions,
    deleteSession: (id: number) => deleteSessions([id]),
    deleteHands,
    deleteHand: (id: number) => deleteHands([id]),
    rebuildVovMaterializedStats,

    /** The rest of a delete that another process began. */
    finishDelete,
    /** Lets another process do the rest of this one's deletes. While it can't, this one does. */
    finishDeletesElsewhere: (finish: (rest: DeleteRest) => Promise<unknown>) => {
      finishElsewhere = finish;
    },
    /** Without analytics there are no statistics to keep in step. */
    setAnalytics: (service: Analytics) => {
      analytics = service;
    },
  };
}

function attempt(failure: string, step: () => void) {
  try {
    step();
  } catch (error) {
    console.warn(`[DatabaseService] ${failure} (non-fatal):`, error);
  }
}
