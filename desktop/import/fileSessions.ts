import { basename } from 'node:path';
import type { SessionRow } from '../../bridge/rows';
import { groupBy } from '../../figures/groupBy';
import { looksLikeCollection } from '../database/collections';
import type { DatabaseService } from '../database/databaseService';
import { placeInSession } from '../database/handRow';
import { findPostedGame, gameOf, gameOfSession } from './games';
import type { HandFile, ReadHand } from './handFile';
import { newSession } from './newSession';
import { addToSlice, openSlice, type Slice, slicePath, startSlice } from './slices';

/** A session of the file that is being imported. */
export type FileSession = {
  id: number;
  isNew: boolean;
  /** Of the hands that this import has brought, by the room's numbers. */
  newHandIds: string[];
  /** Null while the file holds nothing else: then the session has no slice. */
  slicePath: string | null;
  /** Open as soon as hands were added to it. */
  slice?: Slice;
};

export type FileSessions = Awaited<ReturnType<typeof openFileSessions>>;

const COLLECTION = 'collection';
/** In a file with fewer hands, a slice of those before the second game is soon written. */
const MANY_HANDS = 1000;

/**
 * The sessions that the hands of a file go into, one for each game. As soon as there are several, each has a slice of the
 * file. Only a collection keeps cash games of all kinds together.
 */
export async function openFileSessions(database: DatabaseService, path: string, file: HandFile) {
  const known = [database.getSessionByFilePath(path) ?? [], database.getSessionsBySourceFilePath(path)].flat();
  const cashHands = file.hands.flatMap(({ key }) =>
    key?.gametype === 'cashgame' && key.timestamp !== null ? { timestamp: new Date(key.timestamp).toISOString() } : [],
  );
  const isCollection = isKnownCollection(known) ?? looksLikeCollection(cashHands);
  const isKeptTogether = (gametype: string | null) => isCollection && gametype !== 'tournament';

  const sessions = new Map<string, FileSession>();
  for (const session of known) {
    const game = gameOfSession(session, database.getTournamentId(session.id));
    const ownSlice = session.file_path === path ? null : session.file_path;
    sessions.set(isKeptTogether(session.game_type) ? COLLECTION : game, {
      id: session.id,
      isNew: false,
      newHandIds: [],
      slicePath: ownSlice,
    });
  }
  const games = new Set(sessions.keys());
  // Whoever finds a second game late has to write a slice of all that came before it.
  let isSplit = known.some(session => session.file_path !== path) || (await holdsSeveralGames());

  function gameOfHand({ header }: ReadHand): string {
    if (isKeptTogether(header.gametype)) return COLLECTION;
    const exact = gameOf(header);
    const game = games.has(exact) ? exact : (findPostedGame(games, header) ?? exact);
    games.add(game);
    return game;
  }

  async function holdsSeveralGames() {
    if (known.length > 0 || file.hands.length < MANY_HANDS) return false;
    const step = Math.ceil(file.hands.length / 20);
    const some = await file.readHands(file.hands.filter((_hand, index) => index % step === 0));
    const found = new Set(some.map(({ header }) => (isKeptTogether(header.gametype) ? COLLECTION : gameOf(header))));
    return found.size > 1;
  }

  async function giveSlice(session: FileSession, game: string) {
    const row = database.getSession(session.id);
    if (!row) return;
    const isWholeFile = session.slicePath === null;
    session.slicePath ??= slicePath(database, path, game);
    session.slice = await openSlice(database, row, session.slicePath);
    if (!isWholeFile) return;
    database.updateSession(row.id, {
      filename: basename(session.slicePath),
      file_path: session.slicePath,
      source_file_path: path,
      file_hash: row.file_hash && session.slice.hash.copy().digest('hex'),
    });
  }

  function addSession(game: string, hands: ReadHand[]): FileSession {
    const ownSlice = isSplit ? slicePath(database, path, game) : null;
    const id = database.insertSession(newSession(path, ownSlice, hands));
    return { id, isNew: true, newHandIds: [], slicePath: ownSlice };
  }

  function insertHands({ id }: FileSession, hands: ReadHand[]) {
    const columns = hands.map(hand => hand.columns);
    const firstIndex = database.getNextHandIndex(id);
    const sittings = database.reserveSittings(id, columns);
    database.insertHandsBatch(
      columns.map((own, index) => placeInSession(own, id, firstIndex + index, sittings.get(own.timestamp))),
    );
  }

  /** The player may delete a session while its hands come in. The others are left out then. */
  const isStored = ({ id }: FileSession) => database.getSession(id) !== null;

  return {
    /** In the order in which they came to be, without those that were deleted meanwhile. */
    all: () => [...sessions.values()].filter(isStored).sort((a, b) => a.id - b.id),
    /** Whether the file has brought any hands, now or before. */
    hasAny: () => sessions.size > 0,
    cashHands,
    /** Whether the session is the one that holds cash games of all kinds. */
    isCollection: (session: FileSession) => sessions.get(COLLECTION) === session,

    /** To be called before these hands are stored: what takes longer must not happen in a transaction. */
    async prepare(hands: ReadHand[]) {
      const wanted = new Set(hands.map(gameOfHand));
      isSplit ||= games.size > 1;
      if (!isSplit) return;
      for (const [game, session] of sessions) {
        if (!session.slice && (session.slicePath === null || wanted.has(game))) await giveSlice(session, game);
      }
    },

    /** A new session comes together with its first hands, so that a full disk leaves none without. */
    store(hands: ReadHand[]) {
      const byGame = groupBy(hands, gameOfHand);
      database.connection.transact(() => {
        for (const [game, own] of byGame) {
          const session = sessions.get(game) ?? addSession(game, own);
          sessions.set(game, session);
          if (isStored(session)) insertHands(session, own);
          else byGame.delete(game);
        }
      });
      for (const [game, own] of byGame) {
        const session = sessions.get(game)!;
        const styles = own.map(hand => hand.style);
        database.addToSessionStyle(session.id, styles);
        for (const { columns } of own) session.newHandIds.push(columns.hand_id);
        if (session.slicePath === null) continue;
        session.slice ??= startSlice(session.slicePath);
        const texts = own.map(hand => hand.text);
        addToSlice(session.slice, texts);
      }
    },
  };
}

/** Undefined as long as it is not decided: nothing but an import that was cut off has brought cash hands of this file. */
function isKnownCollection(known: SessionRow[]): boolean | undefined {
  const cash = known.filter(session => session.game_type !== 'tournament');
  if (cash.some(session => session.is_collection)) return true;
  return cash.length > 1 || cash.some(session => session.file_hash) ? false : undefined;
}
