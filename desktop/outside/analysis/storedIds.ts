import { setImmediate as giveWay } from 'node:timers/promises';
import type { AnswerOf, NamedId, ServiceLine } from '../../../bridge/service';
import type { DatabaseService } from '../../database/databaseService';
import type { IdentifiedHand } from '../../database/queries/remoteIds';
import { type Containers, nameOf } from './containers';
import type { RequestOf } from './serviceRequests';

const HANDS_AT_ONCE = 1000;

type NumberedHand = Pick<IdentifiedHand, 'room' | 'tournament_id' | 'hand_id'>;

type Parts = {
  db: DatabaseService;
  isOurs: Containers['isOurs'];
  /** Answers null where the service knows of nothing. */
  find: <Line extends ServiceLine>(line: Line, request: RequestOf<Line>) => Promise<AnswerOf<Line> | null>;
};

/**
 * Finds out which of the stored ids are right: an id may have come from another account, or from a file of the service that is no
 * longer there. The service says which hands are behind an id, and only that counts.
 */
export function createStoredIds({ db, isOurs, find }: Parts) {
  async function findKnown<Row extends NumberedHand>(
    line: 'POST /v1/hands/known' | 'POST /v1/coach/chats/known',
    rows: Row[],
    idOf: (row: Row) => string,
  ): Promise<Row[]> {
    const named = rows.flatMap(row => {
      const playedHand = nameOf(row);
      return playedHand ? [{ row, named: { id: idOf(row), playedHand } satisfies NamedId }] : [];
    });
    if (named.length === 0) return [];
    const answer = await find(line, { body: { named: named.map(one => one.named) } });
    return named.flatMap(({ row }, place) => (answer?.data[place] ? [row] : []));
  }
  const knownHands = (hands: IdentifiedHand[]) =>
    findKnown('POST /v1/hands/known', hands, ({ remote_id }) => remote_id);

  async function confirmContainers(source: string) {
    const confirmed = new Set<string>();
    for (const { kind, id, remote_id } of db.getDoubtfulContainers(source)) {
      if (confirmed.has(remote_id)) continue; // given twice: it is what was sent last
      const answer = await find('GET /v1/sessions/:id', { path: { id: remote_id } });
      if (!answer?.fileUpload || !isOurs({ kind, id }, answer.fileUpload)) continue;
      db.confirmRemoteIds(kind === 'session' ? 'sessions' : 'sittings', [id], source);
      confirmed.add(remote_id);
    }
  }

  async function confirmHands(source: string) {
    let last: IdentifiedHand | null = null;
    for (;;) {
      const hands = db.getIdentifiedHands(source, last, HANDS_AT_ONCE);
      if (hands.length === 0) return;
      last = hands.at(-1)!;
      const known = await knownHands(hands.filter(({ is_in_doubt }) => is_in_doubt));
      if (known.length > 0) db.confirmRemoteIds('hands', idsOf(known), source);
      const chats = db.getDoubtfulChats(source, idsOf(hands));
      const knownChats = await findKnown('POST /v1/coach/chats/known', chats, ({ chat_id }) => chat_id);
      if (knownChats.length > 0) db.confirmRemoteIds('hand_analysis', idsOf(knownChats), source);
      await giveWay();
    }
  }

  return {
    /** An older copy of the service's file lacks what was given last. */
    async isNewestKnown(): Promise<boolean> {
      const newest = db.getNewestRemoteHand();
      return !newest || (await knownHands([newest])).length > 0;
    },
    /** `source` gives the ids now. */
    async confirm(source: string) {
      await confirmContainers(source);
      await confirmHands(source);
    },
  };
}

const idsOf = (rows: { id: number }[]) => rows.map(({ id }) => id);
