import { setImmediate as giveWay } from 'node:timers/promises';
import type { AnswerOf, NamedId, ServiceLine } from '../../../bridge/service';
import type { DatabaseService } from '../../database/databaseService';
import type { IdentifiedContainer, IdentifiedHand, Standing } from '../../database/queries/remoteIds';
import { type Containers, nameOf } from './containers';
import type { RequestOf } from './serviceRequests';

/** To say where so many come from takes some hundredths of a second. */
const HANDS_AT_ONCE = 200;

type Parts = {
  db: DatabaseService;
  isOurs: Containers['isOurs'];
  /** Answers null where the service knows of nothing. */
  find: <Line extends ServiceLine>(line: Line, request: RequestOf<Line>) => Promise<AnswerOf<Line> | null>;
};

type ConfirmOptions = {
  isOlderCopy?: boolean;
  /** All sessions and sittings have been gone through. */
  onContainers?: () => void;
};

/**
 * Finds out which of the stored ids are right: an id may have come from another account, or from a file of the service that is no
 * longer there. The service says which hands are behind an id, and only that counts.
 */
export function createStoredIds({ db, isOurs, find }: Parts) {
  async function findKnown(
    line: 'POST /v1/hands/known' | 'POST /v1/coach/chats/known',
    hands: IdentifiedHand[],
  ): Promise<IdentifiedHand[]> {
    const numbered = hands.filter(hand => nameOf(hand) !== null);
    if (numbered.length === 0) return [];
    const named = numbered.map((hand): NamedId => ({ id: hand.remote_id, playedHand: nameOf(hand)! }));
    const answer = await find(line, { body: { named } });
    return numbered.filter((_hand, place) => answer?.data[place]);
  }

  /** Goes through all ids that `source` may have given: those in doubt, and in an older copy of its file the others, too. */
  async function confirm(source: string, { isOlderCopy = false, onContainers }: ConfirmOptions) {
    const isAsked = ({ standing }: { standing: Standing }) =>
      standing === 'in doubt' || (isOlderCopy && standing === 'confirmed');
    /** Only what has changed is written: each of the rows is long. */
    function keep<Row extends { id: number; standing: Standing }>(
      table: Parameters<typeof db.setSourceOf>[0],
      asked: Row[],
      known: Row[],
    ) {
      const found = known.filter(({ standing }) => standing !== 'confirmed');
      const lost = asked.filter(row => row.standing === 'confirmed' && !known.includes(row));
      if (found.length > 0) db.setSourceOf(table, idsOf(found), source);
      if (lost.length > 0) db.setSourceOf(table, idsOf(lost), null);
    }

    const containers = db.getIdentifiedContainers(source);
    const isSettled = (container: IdentifiedContainer) => container.standing === 'confirmed' && !isAsked(container);
    const taken = new Set(containers.filter(isSettled).map(({ remote_id }) => remote_id));
    for (const container of containers.filter(isAsked)) {
      const { kind, remote_id } = container;
      // A service whose file was made anew gives the same ids again, so two rows may hold one id. It means what was sent last,
      // which comes first in this list: for any other row there is nothing to ask.
      const answer = taken.has(remote_id) ? null : await find('GET /v1/sessions/:id', { path: { id: remote_id } });
      const isKnown = answer?.fileUpload && isOurs(container, answer.fileUpload);
      keep(kind === 'session' ? 'sessions' : 'sittings', [container], isKnown ? [container] : []);
      if (isKnown) taken.add(remote_id);
    }
    onContainers?.();

    for (let last: IdentifiedHand | null = null; ; ) {
      const hands = db.getIdentifiedHands(source, last, HANDS_AT_ONCE);
      if (hands.length === 0) return;
      last = hands.at(-1)!;
      const asked = hands.filter(isAsked);
      keep('hands', asked, await findKnown('POST /v1/hands/known', asked));
      const chats = db.getIdentifiedChats(source, idsOf(hands)).filter(isAsked);
      keep('hand_analysis', chats, await findKnown('POST /v1/coach/chats/known', chats));
      await giveWay();
    }
  }

  return {
    /** An older copy of the service's file lacks what was given last. */
    async isOlderCopy(source: string): Promise<boolean> {
      const newest = db.getNewestRemoteHand(source);
      return newest !== null && (await findKnown('POST /v1/hands/known', [newest])).length === 0;
    },
    confirm,
  };
}

const idsOf = (rows: { id: number }[]) => rows.map(({ id }) => id);
