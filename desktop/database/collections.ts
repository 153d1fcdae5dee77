import type { Connection } from './connection';
import { prepareCollections } from './queries/collections';
import { clusterByTimeGap, SITTING_GAP_MS } from './sittingClusters';
import type { createSittings } from './sittings';

/** Hand-picked hands lie far apart: a few here, a few there. Play has many in a row. */
export function looksLikeCollection(hands: { timestamp: string }[]): boolean {
  const clusters = clusterByTimeGap(hands, SITTING_GAP_MS);
  return clusters.length >= 3 && clusters.flat().length < 10 * clusters.length;
}

type Needs = Pick<ReturnType<typeof createSittings>, 'recomputeSittingsForSessions'>;

/** Files of hand-picked hands stay together, whatever days and tables the hands come from. */
export function createCollections(db: Connection, { recomputeSittingsForSessions }: Needs) {
  const statements = prepareCollections(db);
  const isUnmarkedCollection = (sessionId: number) => looksLikeCollection(statements.readLooseHandTimes(sessionId));

  function writeCollections(sessionIds: number[], isCollection: boolean) {
    db.transact(() => {
      for (const sessionId of sessionIds) statements.writeCollection(sessionId, isCollection);
      recomputeSittingsForSessions(sessionIds);
    });
  }

  return {
    /** For a file that was just imported, before its hands are put into sittings. Some of `hands` may be stored elsewhere. */
    detectAndMarkCollection(sessionId: number, hands = statements.readLooseHandTimes(sessionId)): boolean {
      const isCollection = looksLikeCollection(hands);
      if (isCollection) db.transact(() => statements.writeCollection(sessionId, true));
      return isCollection;
    },

    /** The player's own choice. */
    setSessionCollection(sessionId: number, isCollection: boolean) {
      const isCash = statements.isCashSession(sessionId);
      if (isCash === undefined) throw new Error(`Session not found: ${sessionId}`);
      if (!isCash) throw new Error('Only cash sessions can be collections');
      writeCollections([sessionId], isCollection);
    },

    /** Answers how many there are among the files of earlier versions. */
    detectExistingCollections(): number {
      const found = statements.findUnanalyzedSessions().filter(isUnmarkedCollection);
      writeCollections(found, true);
      return found.length;
    },
  };
}
