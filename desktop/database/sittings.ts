import { setTimeout as wait } from 'node:timers/promises';
import type { SessionFilter } from '../../bridge/requests';
import type { Connection } from './connection';
import type { prepareSchema } from './queries/schema';
import { type Partition, prepareSittings, type SittingLink, type Stakes } from './queries/sittings';
import { clusterByTimeGap, sittingFigures, sittingGapFor } from './sittingClusters';

// To link a hand, its whole row is written anew. After each slice the other processes get their turn.
const HANDS_PER_SLICE = 500;
const PAUSE_MS = 5;

/** Sittings follow from the hands: this makes them, and keeps them in step when hands come, change or go. */
export function createSittings(db: Connection, { tableExists }: Pick<ReturnType<typeof prepareSchema>, 'tableExists'>) {
  const statements = prepareSittings(db);
  const ifThere = <Value>(read: () => Value, otherwise: Value) => (tableExists('sittings') ? read() : otherwise);

  /** Money of one currency never comes into a sitting with that of another, nor with play chips. */
  function writeSittings(stakes: Stakes, changedFrom: string) {
    const written = statements
      .readCurrencies(stakes)
      .map(currency => writeSittingsIn({ ...stakes, currency }, changedFrom));
    return {
      links: written.flatMap(({ links }) => links),
      sessionIds: written.flatMap(({ sessionIds }) => sessionIds),
    };
  }

  /**
   * Writes the sittings and leaves it to the caller to link the hands. Those that were over before the first change stay as
   * they are. Hands that an interrupted import left without a sitting count as changes too. ISO times compare as texts.
   */
  function writeSittingsIn(partition: Partition, changedFrom: string) {
    const firstLooseHandAt = statements.findFirstLooseHand(partition) ?? changedFrom;
    const firstChangeAt = firstLooseHandAt < changedFrom ? firstLooseHandAt : changedFrom;
    const stored = statements.readStoredSittings(partition);
    const from = stored.find(sitting => sitting.session_start <= firstChangeAt)?.session_start ?? '';
    const hands = statements.readSittingHands(partition, from);

    // The first hand tells a sitting apart. While it stays the same, so does the row, with the analysis in it.
    const replaced = stored.filter(sitting => sitting.session_start >= from);
    const idByStart = new Map(replaced.map(sitting => [sitting.session_start, sitting.id]));
    const links: SittingLink[] = [];
    for (const cluster of clusterByTimeGap(hands, sittingGapFor(partition.room))) {
      const figures = sittingFigures(cluster);
      const id = statements.writeSitting(partition, idByStart.get(figures.session_start) ?? null, figures);
      idByStart.delete(figures.session_start);
      for (const hand of cluster) if (hand.sitting_id !== id) links.push([hand.id, id]);
    }
    statements.removeSittings([...idByStart.values()]);
    return { links, sessionIds: [...new Set(hands.map(hand => hand.session_id))] };
  }

  /** `changedFrom` is when the first hand was played that came, changed or went. Without it, all sittings are made anew. */
  function recomputePartition(room: string, stakes: string, changedFrom = '') {
    db.transact(() => {
      const { links, sessionIds } = writeSittings({ room, stakes }, changedFrom);
      statements.linkHands(links);
      statements.chooseMainSittings(sessionIds);
    });
  }

  const cashPartitionsOf = (sessionIds: number[]) => ifThere(() => statements.readPartitions(sessionIds), []);

  return {
    getSittings: (filter?: Pick<SessionFilter, 'withoutMilestones'>) =>
      ifThere(() => statements.getSittings(filter), []),
    getSitting: (id: number) => ifThere(() => statements.getSitting(id), null),
    getSessionSittingLinks: () => ifThere(statements.getSessionSittingLinks, []),
    getSittingHandsLightweight: (id: number) => ifThere(() => statements.getSittingHandsLightweight(id), []),
    getSittingSessionIds: (id: number) => ifThere(() => statements.getSittingSessionIds(id), []),
    updateSitting: statements.updateSitting,

    /**
     * Gives hands that are about to be stored their sittings, by their times: a link that is written later costs as much as
     * storing the hand. The sittings show when they have been recomputed.
     */
    reserveSittings(sessionId: number, hands: { timestamp: string }[]): Map<string, number> {
      const partition = ifThere(() => statements.getPartition(sessionId), undefined);
      if (!partition) return new Map();
      const gapMs = sittingGapFor(partition.room);
      return new Map(
        clusterByTimeGap(hands, gapMs).flatMap(cluster => {
          const time = { start: cluster[0]!.timestamp, end: cluster.at(-1)!.timestamp };
          const id = statements.reserveSitting(partition, time, gapMs);
          return cluster.map(hand => [hand.timestamp, id] as const);
        }),
      );
    },

    getSessionsWithLooseHands: () => ifThere(statements.getSessionsWithLooseHands, []),
    cashPartitionsOf,
    recomputePartition,

    recomputeSittingsForSessions(sessionIds: number[]) {
      for (const { room, stakes, playedFrom } of cashPartitionsOf(sessionIds)) {
        recomputePartition(room, stakes, playedFrom);
      }
    },

    /** For many new hands: the sittings are there at once, and their hands follow little by little. */
    async recomputeSittingsForSessionsInSlices(sessionIds: number[]) {
      for (const { room, stakes, playedFrom } of cashPartitionsOf(sessionIds)) {
        const written = db.transact(() => writeSittings({ room, stakes }, playedFrom));
        for (let done = 0; done < written.links.length; done += HANDS_PER_SLICE) {
          db.transact(() => statements.linkHands(written.links.slice(done, done + HANDS_PER_SLICE)));
          await wait(PAUSE_MS);
        }
        statements.chooseMainSittings(written.sessionIds);
      }
    },

    recomputeAllSittings() {
      const partitions = statements.readPartitions();
      for (const { room, stakes } of partitions) recomputePartition(room, stakes);
      return { partitions: partitions.length, sittings: statements.getSittings().length };
    },

    /** After a change of CoinPoker's pause: every one of its sittings is made anew. Answers the number of partitions. */
    recomputeCoinPokerSittings() {
      const partitions = statements.readPartitions().filter(({ room }) => /coinpoker/i.test(room));
      for (const { room, stakes } of partitions) recomputePartition(room, stakes);
      return partitions.length;
    },
  };
}
