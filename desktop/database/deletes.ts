import { randomUUID } from 'node:crypto';
import { existsSync, readdirSync, rmdirSync, rmSync } from 'node:fs';
import { dirname, resolve, sep } from 'node:path';
import type { Connection } from './connection';
import { prepareDeletes } from './queries/deletes';
import { prepareHandFacts } from './queries/handFacts';
import type { prepareIgnoredFiles } from './queries/ignoredFiles';
import { preparePreferences } from './queries/preferences';
import type { prepareSchema } from './queries/schema';
import type { PlayedStakes } from './queries/sittings';
import type { createSessionStats } from './sessionStats';
import type { createSittings } from './sittings';
import { splitFolderOf } from './splitFolder';

/** What a delete leaves to be done. It lies among the preferences until then, so that no crash can lose it. */
type Rest = {
  handIds: number[];
  /** Everybody who was dealt into the deleted hands. */
  players: string[];
  /** Sessions that lost some of their hands. */
  sessionIds: number[];
  partitions: PlayedStakes[];
};
const REST_KEY = 'delete_rest_';

/** How the analytics forget deleted hands and count their players anew. Without analytics there is nothing to forget. */
type ForgetHands = (handIds: number[], players: string[]) => Promise<void>;

type Needs = Pick<ReturnType<typeof prepareSchema>, 'tableExists'> &
  Pick<ReturnType<typeof prepareIgnoredFiles>, 'rememberFilesOf'> &
  ReturnType<typeof createSessionStats> &
  Pick<ReturnType<typeof createSittings>, 'cashPartitionsOf' | 'recomputePartition'>;

/** Deletes sessions and hands with all that belongs to them, and refreshes what was counted from them. */
export function createDeletes(db: Connection, path: string, needs: Needs) {
  const statements = prepareDeletes(db);
  const facts = prepareHandFacts(db);
  const preferences = preparePreferences(db);
  const splitFolder = splitFolderOf(path);
  let lastRun = Promise.resolve();

  /** Part of the transaction that deletes the hands. */
  function leaveRest({ handIds, ...others }: Omit<Rest, 'players'>) {
    const hasFacts = needs.tableExists('hand_fact_v1') && needs.tableExists('spot_fact_v1');
    const rest: Rest = { handIds, ...others, players: hasFacts ? facts.getPlayersOfHands(handIds) : [] };
    if (hasFacts) facts.deleteHandFacts(handIds);
    preferences.setPreference(REST_KEY + randomUUID(), JSON.stringify(rest));
  }

  /** Removes what we cut out ourselves. The player's own files are never touched. */
  function removeSplitFile(file: string) {
    const filePath = resolve(file);
    if (!filePath.startsWith(splitFolder + sep) || !existsSync(filePath)) return;
    try {
      rmSync(filePath);
      const folder = dirname(filePath);
      if (folder !== splitFolder && readdirSync(folder).length === 0) rmdirSync(folder);
      console.info(`[DatabaseService] Removed split file: ${filePath}`);
    } catch (error) {
      console.warn('[DatabaseService] Failed to remove split file (non-fatal):', error);
    }
  }

  /** Never fails: what could not be done is done after the next start. */
  async function finishAll(forgetHands?: ForgetHands) {
    try {
      for (const [key, rest] of preferences.getAllPreferences()) {
        if (!key.startsWith(REST_KEY)) continue;
        const { handIds, players, sessionIds, partitions }: Rest = JSON.parse(rest);
        for (const sessionId of sessionIds) needs.updateSessionStats(sessionId);
        for (const { room, stakes, playedFrom } of partitions) needs.recomputePartition(room, stakes, playedFrom);
        await forgetHands?.(handIds, players);
        preferences.deletePreference(key);
      }
    } catch (error) {
      console.warn('[DatabaseService] Failed to finish a delete (non-fatal):', error);
    }
  }

  return {
    deleteSessions(sessionIds: number[]) {
      needs.rememberFilesOf(sessionIds); // a network folder may be slow, and the transaction holds up other processes
      const splitFiles = db.transact(() => {
        const files = statements.findSplitFiles(sessionIds);
        const handIds = statements.findHandsOfSessions(sessionIds);
        leaveRest({ handIds, sessionIds: [], partitions: needs.cashPartitionsOf(sessionIds) });
        statements.deleteSessions(sessionIds);
        return files;
      });
      splitFiles.forEach(removeSplitFile);
    },

    deleteHands: (handIds: number[]) =>
      db.transact(() => {
        const sessionIds = statements.findSessionsOfHands(handIds);
        leaveRest({ handIds, sessionIds, partitions: needs.cashPartitionsOf(sessionIds) });
        statements.deleteHands(handIds);
        sessionIds.forEach(needs.recountSession);
      }),

    /** After a delete: brings sessions, sittings and statistics in step. This takes seconds in a large library. */
    finishDeletes(forgetHands?: ForgetHands) {
      lastRun = lastRun.then(() => finishAll(forgetHands));
      return lastRun;
    },
  };
}
