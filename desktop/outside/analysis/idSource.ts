import type { AnswerOf, ServiceLine } from '../../../bridge/service';
import type { DatabaseService } from '../../database/databaseService';
import type { Services } from '../../services';
import type { Containers } from './containers';
import { isUnknown, mayWorkLater, ServiceError } from './serviceError';
import type { RequestOf } from './serviceRequests';
import { createStoredIds } from './storedIds';

/** The first look at a screen of the service waits for it. */
const PROFILE_COMES_WITHIN_MS = 10_000;
/** The service has not been asked about all stored ids yet. */
const IDS_IN_DOUBT = 'remote_ids_in_doubt';

type Parts = {
  services: Services;
  isOurs: Containers['isOurs'];
  send: <Line extends ServiceLine>(line: Line, request: RequestOf<Line>) => Promise<AnswerOf<Line>>;
  /** Some stored ids don't count any more, since another service or account is in use, or an older copy of the service's file. */
  onOtherSource: () => void;
};

/** Knows who gives the ids of the service now, and which of the stored ones are right. */
export function createIdSource({ services, isOurs, send, onOtherSource }: Parts) {
  let learning: Promise<void> | null = null;
  /** How often the source of the ids has changed. */
  let changes = 0;
  /** Somebody has signed in, and nobody knows yet whose ids he has. */
  let hasNewUser = false;
  /** Whose ids counted before nobody's did. */
  let left = '';

  /** Fails while it can't be known, and then asks again for the next who wants to know. */
  function learn(): Promise<void> {
    if (learning) return learning;
    const isWanted = () => learning === own;
    const own: Promise<void> = readSource(isWanted).catch(error => {
      if (isWanted()) {
        learning = null;
        if (hasNewUser && services.db) leave(services.db);
      }
      throw error;
    });
    learning = own;
    return own;
  }

  async function readSource(isWanted: () => boolean) {
    const name = await readName();
    const { db } = services;
    if (name === null || !db) return;
    const ids = createStoredIds({ db, isOurs, find: findWhile(isWanted) });
    const isOlderCopy = await ids.isOlderCopy(name);
    if (!isWanted()) return;
    hasNewUser = false;
    const before = db.getRemoteSource() || left;
    if (name === db.getRemoteSource() && !isOlderCopy) return;
    if (name !== before || isOlderCopy) leave(db);
    // Of an older copy, even ids that it has given may be lost.
    if (isOlderCopy) await ids.confirm(name, { isOlderCopy });
    if (!isOlderCopy) db.setPreference(IDS_IN_DOUBT, 'true'); // first: we may be ended in between
    db.setRemoteSource(name);
    left = '';
    if (before && (name !== before || isOlderCopy)) services.window?.send('analysis:otherService');
  }

  /** Null where the service has no names. */
  async function readName(): Promise<string | null> {
    try {
      const { data } = await send('GET /v1/my-profile', { timeoutMs: PROFILE_COMES_WITHIN_MS });
      return [data.service, data.user_id].filter(Boolean).join(' ');
    } catch (error) {
      if (mayWorkLater(error)) throw error;
      return null;
    }
  }

  /** Until the next one is known no id counts. */
  function leave(db: DatabaseService) {
    const before = db.getRemoteSource();
    if (!before) return;
    left = before;
    db.setRemoteSource('');
    console.log('[AnalysisService] Another service or account, or an older copy: what it has not given counts no more');
    changes += 1;
    onOtherSource();
  }

  /** Answers null where the service knows of nothing. What it says to the next user is no answer for the last one. */
  const findWhile =
    (isWanted: () => boolean) =>
    async <Line extends ServiceLine>(line: Line, request: RequestOf<Line>) => {
      const answer = await send(line, request).catch(error => {
        if (isUnknown(error)) return null;
        throw error;
      });
      if (!isWanted()) throw new ServiceError(ACCOUNT_CHANGED);
      return answer;
    };

  /** The same for who can go on without. While it can't be known, the stored ids count as before. */
  async function know(): Promise<void> {
    const asked = learn();
    await asked.catch(() => {});
    if (learning !== null && learning !== asked) await know(); // somebody has signed in meanwhile
  }

  return {
    learn,
    know,

    /** For who has just signed in. */
    forget() {
      learning = null;
      hasNewUser = true;
    },

    /**
     * Asks the service about the ids that it may have given before it was known here, which takes a minute where many hands are
     * studied. Each counts as soon as it is found right. `onContainers`: all sessions and sittings have been asked about.
     */
    async confirmIds(onContainers: () => void) {
      const { db } = services;
      const own = learning;
      const name = db?.getRemoteSource();
      if (!db?.getPreference(IDS_IN_DOUBT) || !name) return;
      const isWanted = () => learning === own;
      await createStoredIds({ db, isOurs, find: findWhile(isWanted) }).confirm(name, { onContainers });
      if (!isWanted()) return;
      db.deletePreference(IDS_IN_DOUBT);
      services.window?.send('analysis:idsConfirmed');
    },

    /** Makes a check that fails as soon as the ids from now mean something else. */
    watch() {
      const before = changes;
      return () => {
        if (changes !== before) throw new ServiceError(ACCOUNT_CHANGED);
      };
    },
  };
}

const ACCOUNT_CHANGED = 'The account has changed. Please try again.';
