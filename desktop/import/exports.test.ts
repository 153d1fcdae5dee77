/*
 * Checks how a file with several games is divided into sessions, using generated hands, a real
 * database and real files in a temporary folder. Each test imports a file, often again under the
 * same name after it has grown, and compares the sessions with what was written. `expectSlices`
 * then reads every session's own file again and holds it against the stored hands and the stored
 * hash.
 */
import { createHash } from 'node:crypto';
import { existsSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test, vi } from 'vitest';
import { processHands } from '../../handHistory/processHands';
import { createRandom } from '../../testing/hands/random';
import { generateSession, type SessionOptions } from '../../testing/hands/sessions';
import type { WrittenRoom } from '../../testing/hands/writers';
import { createDatabaseService } from '../database/databaseService';
import { createImporter } from './importer';

vi.spyOn(console, 'info').mockReturnValue();
vi.spyOn(console, 'warn').mockReturnValue();
const root = mkdtempSync(join(tmpdir(), 'ostelvan-exports-'));
afterAll(() => rmSync(root, { recursive: true }));

/**
 * Each library has a folder and a database of its own, so two of them can be compared within one
 * test.
 */
function createLibrary() {
  const folder = mkdtempSync(join(root, 'player-'));
  const database = createDatabaseService(join(folder, 'data', 'ostelvan.db'));
  database.initialize();
  const emit = vi.fn();
  // The stubbed `completeHand` answers undefined, which the import takes as "nothing changed".
  // Neither completion nor classification runs here.
  const needs = { emit, isInteractive: () => false, enqueueVovClassification: vi.fn(), completeHand: vi.fn() };
  const importer = createImporter(database, needs);
  return {
    database,
    emit,
    // The same name overwrites the earlier file, which is how a test lets a file grow.
    importFile(name: string, text: string) {
      writeFileSync(join(folder, name), text);
      return importer.importFiles([join(folder, name)], 'room');
    },
    /** What the archive, the sittings and the dashboard say, apart from where it comes from. */
    figures() {
      // Ids, names, paths, hashes and creation times depend on how the hands were split into
      // files, so they are left out of the comparison.
      const rowOf = ({ id, local_id, filename, file_path, file_hash, source_file_path, created_at, ...row }: Row) =>
        row;
      const sessions = database.getSessions() as unknown as Row[];
      const sittings = database.getSittings() as unknown as Row[];
      // Sitting ids follow the order of import and are blanked. Sorting the rows as text makes
      // their order irrelevant as well.
      const sorted = (rows: Row[]) => rows.map(row => JSON.stringify({ ...rowOf(row), sitting_id: null })).sort();
      return { sessions: sorted(sessions), sittings: sorted(sittings), dashboard: database.getDashboardStats() };
    },
  };
}
type Row = Record<string, unknown>;

const EVENING = { startedAtMs: Date.UTC(2026, 2, 3, 19) };
/**
 * Six games, hence six sessions. The second and third differ in currency alone, and the
 * tournaments start 4, 5 and 6 minutes after the cash games, so that all of them overlap.
 */
const GAMES: SessionOptions[] = [
  { seed: 1, hands: 300, bigBlindCents: 10 },
  { seed: 2, hands: 300, bigBlindCents: 50 },
  { seed: 3, hands: 300, bigBlindCents: 50, currency: '€' },
  ...[4, 5, 6].map(seed => ({ seed, hands: 60, isTournament: true, startedAtMs: EVENING.startedAtMs + seed * 60_000 })),
];
/**
 * The lookahead splits before each heading and leaves it with its hand. The byte order mark has to
 * go, or it would end up in the middle of a file once the hands are mixed.
 */
const handsOf = (options: SessionOptions) =>
  generateSession({ ...EVENING, ...options })
    .text.replace('\uFEFF', '')
    .split(/(?=^PokerStars )/m);
/** Trackers write the hands in any order. */
const mixed = (hands: string[]) => {
  // A fixed seed gives the same order on every run.
  const random = createRandom(1);
  return hands
    .map(hand => ({ hand, at: random.below(1e9) }))
    .sort((a, b) => a.at - b.at)
    .map(({ hand }) => hand)
    .join('');
};

/** Each session has a file with just its hands, and no two have the same. */
function expectSlices({ database }: ReturnType<typeof createLibrary>) {
  for (const session of database.getSessions()) {
    const slice = readFileSync(session.file_path!);
    const stored = database.getHands({ session_id: session.id }).map(hand => hand.hand_id);
    expect(
      processHands(String(slice))
        .map(({ header }) => header.handid)
        .sort(),
    ).toEqual(stored.sort());
    // The stored hash has to match the slice byte for byte, also after hands were appended to it.
    expect(createHash('md5').update(slice).digest('hex')).toBe(session.file_hash);
  }
}

test('an export with several games says the same as a file for each of them, also when it grows', async () => {
  const [together, apart] = [createLibrary(), createLibrary()];
  // Seven hands of each game are held back for the second import. The first has 3 × 293 + 3 × 53 =
  // 1038 hands, which is enough for the import to sample the file for a second game before it
  // stores anything.
  const games = GAMES.map(handsOf);
  const parts = games.map(hands => hands.slice(0, -7));
  const count = (hands: string[][]) => hands.flat().length;

  const { results } = await together.importFile('export.txt', mixed(parts.flat()));
  expect(results).toEqual([{ success: true, filename: 'export.txt', sessionId: 1, handCount: count(parts) }]);
  const progress = together.emit.mock.calls.filter(([name]) => name === 'import-progress');
  expect(progress.at(-1)![1]).toMatchObject({ current: 1, sessionsImported: 6 });
  for (const [index, hands] of parts.entries()) await apart.importFile(`${index}.txt`, hands.join(''));
  expect(together.database.getSessions().length).toBe(6);
  expect(together.figures()).toEqual(apart.figures());
  expectSlices(together);

  // A hand of a new game begins a session of its own.
  const another = handsOf({ seed: 9, hands: 30, bigBlindCents: 100 });
  const grown = await together.importFile('export.txt', mixed([...games.flat(), ...another]));
  // Seven held-back hands from each of six games and 30 of the new one make 72. Those stored
  // before are not counted again.
  expect(grown.results[0]!.handCount).toBe(6 * 7 + 30);
  expect(
    together.database
      .getSessions()
      .map(session => session.hand_count)
      .sort(),
  ).toEqual([...games, another].map(hands => hands.length).sort());
  expectSlices(together);

  // One goes, with its slice alone.
  const [gone, ...others] = together.database.getSessions();
  together.database.deleteSessions([gone!.id]);
  // The slice belongs to the session and goes with it, while the export that the player wrote
  // stays.
  expect(existsSync(gone!.file_path!)).toBe(false);
  expect(existsSync(gone!.source_file_path!)).toBe(true);
  expect(together.database.getSessions()).toEqual(others);
  expectSlices(together);
  together.database.clearAllData();
  expect(others.map(session => existsSync(session.file_path!))).toEqual(others.map(() => false));
});

// The first import leaves the session pointing at the file itself. When the second game appears,
// session 1 is given a slice of the hands it already has, and session 2 starts with one.
test('a file with one game has no slice until the stakes change', async () => {
  const library = createLibrary();
  const [low, high] = [handsOf(GAMES[0]!).slice(0, 40), handsOf(GAMES[1]!).slice(0, 40)];
  await library.importFile('table.txt', low.slice(0, 30).join(''));
  const [whole] = library.database.getSessions();
  expect(whole).toMatchObject({ filename: 'table.txt', source_file_path: null });
  await library.importFile('table.txt', [...low, ...high].join(''));
  expect(library.database.getSessions().map(session => [session.id, session.stakes, session.hand_count])).toEqual(
    expect.arrayContaining([
      [1, '0.05/0.1', 40],
      [2, '0.25/0.5', 40],
    ]),
  );
  expectSlices(library);

  // The file is back to one game, but session 1 keeps its slice, because its path already differs
  // from that of the file. Ten more hands bring it from 40 to 50.
  library.database.deleteSessions([2]);
  await library.importFile('table.txt', [...low, ...handsOf(GAMES[0]!).slice(40, 50)].join(''));
  expect(library.database.getSessions()).toMatchObject([{ id: 1, hand_count: 50 }]);
  expectSlices(library);
});

test('a collection stays together, whatever its stakes', async () => {
  const library = createLibrary();
  // Twelve days with five hands each make 60, with stakes that change from day to day. Without the
  // collection rule this would become two sessions.
  const handPicked = Array.from({ length: 12 }, (_, seed) =>
    handsOf({ seed, hands: 5, bigBlindCents: seed % 2 ? 10 : 50, startedAtMs: Date.UTC(2026, 0, seed + 1) }),
  );
  await library.importFile('best.txt', handPicked.flat().join(''));
  const collection = {
    is_collection: 1,
    hand_count: 60,
    source_file_path: null,
    collection_stakes: '0.25/0.5,0.05/0.1',
  };
  expect(library.database.getSessions()).toMatchObject([collection]);
});

// The rooms write text, XML or JSON in their own ways, so a slice cut from such a file must still
// parse by itself.
test.each<WrittenRoom>([
  'ggpoker',
  'coinpoker',
  'acr',
  'winamax',
  '888poker',
  'partypoker',
  'ignition',
  'ipoker',
  'openHandHistory',
])('a slice of %s can be read again', async room => {
  const library = createLibrary();
  // Two stakes in one file force a split. The big blind doubles as the seed, which gives the two
  // games different hands.
  const texts = [10, 50].map(bigBlindCents => {
    return generateSession({ seed: bigBlindCents, hands: 60, room, bigBlindCents, isNasty: true, ...EVENING }).text;
  });
  await library.importFile(room === 'ipoker' ? 'export.xml' : 'export.txt', texts.join('\n\n'));
  expect(library.database.getSessions().length).toBe(2);
  expectSlices(library);
});
