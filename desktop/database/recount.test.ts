/*
 * Imports generated files into one in-memory database and checks its sittings, dashboard totals
 * and deletes against figures worked out from the parsed records and the generator's own hands.
 * `beforeAll` fills `files` and `collection`, and the tests share them with the database.
 * `expectSittings` recounts from `files`, so that list has to match what is stored. The test that
 * deletes shrinks both and therefore comes last.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import type { HandRecord } from '../../handHistory/handRecord';
import { processHands } from '../../handHistory/processHands';
import type { PlayedHand } from '../../testing/hands/playedHand';
import { createRandom } from '../../testing/hands/random';
import { generateSession } from '../../testing/hands/sessions';
import { type WrittenRoom, writeFile } from '../../testing/hands/writers';
import { createDatabaseService } from './databaseService';
import { handRow } from './handRow';

// Two weeks of play are imported in no order. What the database makes of them is counted once more, in the plainest way.

vi.spyOn(console, 'info').mockReturnValue();
const database = createDatabaseService(':memory:');
type File = { sessionId: number; room: string; isTournament: boolean; records: HandRecord[]; hands: PlayedHand[] };
let files: File[] = [];
let collection: File;

beforeAll(async () => {
  database.initialize();
  const random = createRandom(1);
  const played = Array.from({ length: 60 }, (_, index) => {
    const isTournament = index % 6 === 0;
    const room = random.pick<WrittenRoom>(
      isTournament ? ['pokerstars', 'pokerstars', 'winamax'] : ['pokerstars', 'coinpoker'],
    );
    // Minutes above 59 carry over into hours, so 600 starts a session at 22:00. Starts are drawn
    // at random, which is why the order of import is not the order of play.
    const session = generateSession({
      seed: index,
      room,
      isTournament,
      hands: isTournament ? 400 : 90,
      currency: room === 'winamax' ? '€' : '$',
      bigBlindCents: random.pick([10, 50]),
      startedAtMs: Date.UTC(2026, 0, random.between(5, 18), 12, random.between(0, 600)),
    });
    return { ...session, room, isTournament };
  });
  // Its hands come again with their own files, and a whole tournament comes twice.
  const cash = played.filter(({ room, isTournament }) => room === 'pokerstars' && !isTournament);
  // The picked hands go in before their own files do. The same hands are thus stored under two
  // sessions, and the totals must leave out those of the collection.
  const handPicked = cash.flatMap(({ hands }) => hands.slice(0, 3));
  collection = await importFile(writeFile(handPicked, 'pokerstars'), handPicked);
  // `played[0]` is a tournament, since 0 % 6 is 0. Its second copy ends up as the last entry of
  // `files`, and later steps rely on that place.
  for (const { text, hands } of [...played, played[0]!]) files.push(await importFile(text, hands));
});

/** The steps of an import that matter here. */
async function importFile(text: string, hands: PlayedHand[]): Promise<File> {
  const records = processHands(text);
  const { room, gametype, sb, bb } = records[0]!.header;
  const insert = database.getDb().prepare(`
    INSERT INTO sessions (local_id, filename, room, game_type, stakes) VALUES (?, 'a.txt', ?, ?, ?)
  `);
  const sessionId = Number(insert.run(Math.random(), room, gametype, `${sb}/${bb}`).lastInsertRowid);
  database.insertHandsBatch(records.map((record, index) => handRow(record, sessionId, index)));
  // Order matters: a sitting averages the aggression stored with its sessions, so those figures
  // come first. The mark comes before the sittings too, because hands of a collection belong to
  // none.
  database.updateSessionStats(sessionId);
  database.detectAndMarkCollection(sessionId);
  await database.recomputeSittingsForSessionsInSlices([sessionId]);
  return { sessionId, room, isTournament: gametype === 'tournament', records, hands };
}

const sum = (values: number[]) => values.reduce((total, value) => total + value, 0);

/**
 * Puts the cash hands of all files in order of time and adds each to the newest sitting of its
 * room and big blind, or opens a new one. The collection is not in `files`, so it takes no part.
 */
function countSittings() {
  const hands = files
    .filter(({ isTournament }) => !isTournament)
    .flatMap(({ sessionId, records }) => records.map(record => ({ ...record.header, ...record.info, sessionId })))
    .sort((a, b) => a.timestamp! - b.timestamp!);
  const sittings: (typeof hands)[] = [];
  for (const hand of hands) {
    // Written out here instead of taken from `sittingGapFor`, so that a change there shows up as a
    // difference. A pause of exactly this length still keeps a sitting together.
    const longestPauseMs = (hand.room === 'coinpoker' ? 15 : 30) * 60_000;
    const last = sittings.findLast(([first]) => first!.room === hand.room && first!.bb === hand.bb);
    if (last && hand.timestamp! - last.at(-1)!.timestamp! <= longestPauseMs) last.push(hand);
    else sittings.push([hand]);
  }
  return sittings;
}

function expectSittings() {
  const sittings = countSittings();
  // The database lists the newest sitting first, the recount the oldest. Below, a stored row and
  // its counted hands are matched by index alone.
  const stored = database.getSittings().toReversed();
  expect(stored).toMatchObject(
    sittings.map(hands => ({
      room: hands[0]!.room,
      stakes: `${hands[0]!.sb}/${hands[0]!.bb}`,
      session_start: new Date(hands[0]!.timestamp!).toISOString(),
      session_end: new Date(hands.at(-1)!.timestamp!).toISOString(),
      active_ms: hands.at(-1)!.timestamp! - hands[0]!.timestamp!,
      hand_count: hands.length,
      table_count: new Set(hands.map(hand => hand.sessionId)).size,
      hero_win_loss_bb: expect.closeTo(sum(hands.map(hand => hand.heroWinningBB))),
      vpip_hands: hands.filter(hand => hand.isVPIP).length,
      pfr_pct: expect.closeTo((hands.filter(hand => hand.isPFR).length / hands.length) * 100),
      aggression: expect.closeTo(
        sum(hands.map(hand => database.getSession(hand.sessionId)!.aggression!)) / hands.length,
      ),
    })),
  );

  const links = database.getSessionSittingLinks();
  for (const { sessionId } of files) {
    // The hands of this session in each sitting, with an empty list where it has none. A
    // tournament has only empty lists, so it must have no links and no main sitting.
    const parts = sittings.map(hands => hands.filter(hand => hand.sessionId === sessionId));
    const own = links.filter(link => link.session_id === sessionId);
    expect(own.map(link => [link.sitting_id, link.hand_count]).sort()).toEqual(
      parts.flatMap((hands, index) => (hands.length > 0 ? [[stored[index]!.id, hands.length]] : [])).sort(),
    );
    const most = Math.max(...parts.map(hands => hands.length));
    // `findIndex` takes the earliest sitting when two hold equally many hands: with 40, 40 and 10
    // the first is the main one.
    const main = most > 0 ? stored[parts.findIndex(hands => hands.length === most)]!.id : null;
    expect(database.getSession(sessionId)!.sitting_id).toBe(main);
  }
}

test('sittings are runs of cash hands, whatever order they came in', () => {
  // Guards against a generator that yields so few hands that the comparison would prove little.
  expect(sum(files.map(({ records }) => records.length))).toBeGreaterThan(5000);
  expect(database.getSession(collection.sessionId)).toMatchObject({ is_collection: 1, sitting_id: null });
  expectSittings();

  // Computing again what is already right must change nothing, not even the ids of the rows.
  const sittings = database.getSittings();
  for (const { room, stakes } of sittings) database.recomputePartition(room!, stakes!);
  expect(database.getSittings()).toEqual(sittings);
});

test('the totals count every hand once, and each currency for itself', () => {
  const cash = files.filter(({ isTournament }) => !isTournament).flatMap(({ records }) => records);
  // Without the last file, the second copy of the first tournament: its price and prizes count
  // once, though `totalHands` below includes its hands.
  const tournaments = files.slice(0, -1).filter(({ isTournament }) => isTournament);
  const wonBb = sum(cash.map(({ info }) => info.heroWinningBB));
  const inCurrency = (currency: string) => cash.filter(({ header }) => header.currency === currency);
  // The currency with more hands comes first, as in `profitByCurrency`.
  const currencies = ['$', '₮'].sort((a, b) => inCurrency(b).length - inCurrency(a).length);

  const inDollars = tournaments.filter(({ room }) => room === 'pokerstars');
  // The generator counts in cents: 450 + 450 + 100 gives a price of 10.
  const priceOf = ({ hands }: File) => {
    const { prizeShare, bounty, fee } = hands[0]!.table.tournament!;
    return (prizeShare + bounty + fee) / 100;
  };
  const finishesOf = ({ hands }: File) =>
    hands.flatMap(({ finishes, hero }) => finishes.map(finish => ({ ...finish, isHero: finish.seat === hero, hero })));
  // Only tournaments in which the hero's own finish is told count for the return. The average
  // price takes in the others as well.
  const finished = inDollars.filter(file => finishesOf(file).some(({ isHero }) => isHero));
  const paid = sum(finished.map(priceOf));
  // The hero gets his own prize and the bounty of each player he knocked out. A prize of 2500 and
  // two bounties of 250 make 30; what other players win adds 0.
  const won = sum(
    finished.flatMap(finishesOf).map(({ isHero, hero, prize, eliminatedBy }) => {
      const bounty = eliminatedBy?.seat === hero ? eliminatedBy!.paid : 0;
      return ((isHero ? prize : 0) + bounty) / 100;
    }),
  );

  // If nothing were won, the return would be -100 whatever the prizes were read as.
  expect(won).toBeGreaterThan(0);
  expect(database.getDashboardStats()).toEqual({
    totalSessions: files.length + 1,
    totalHands: sum(files.map(({ records }) => records.length)),
    repeatedHands: collection.records.length,
    watchedHands: 0,
    cashHands: cash.length,
    cashoutHands: 0,
    basis: 'cash',
    totalProfitBB: expect.closeTo(wonBb, 1),
    bb100: expect.closeTo((wonBb / cash.length) * 100, 2),
    totalProfitMoney: null,
    currency: '$',
    profitByCurrency: currencies.map(currency => ({
      currency,
      amount: expect.closeTo(sum(inCurrency(currency).map(({ header, info }) => info.heroWinningBB * header.bb)), 1),
    })),
    tournaments: {
      currency: '$',
      abi: expect.closeTo(sum(inDollars.map(priceOf)) / inDollars.length, 1),
      abiTournaments: inDollars.length,
      abiRooms: ['PokerStars'],
      roi: expect.closeTo(((won - paid) / paid) * 100),
      roiTournaments: finished.length,
      roiRooms: ['PokerStars'],
      roiBuyins: expect.closeTo(paid),
      roiWon: expect.closeTo(won),
      otherCurrencyTournaments: tournaments.length - inDollars.length,
    },
  });
});

test('sittings follow when hands and sessions are deleted', async () => {
  const [gone, ...rest] = files;
  // The room's own number of a hand is not enough: a picked hand, or one of the repeated
  // tournament, is stored under two sessions.
  const ids = database.getDb().prepare('SELECT id FROM hands WHERE hand_id = ? AND session_id = ?').pluck();
  const deleted = new Set<HandRecord>();
  // Taking 40 hands out of the middle can open a pause long enough to split a sitting. The set
  // holds record objects, so an equal hand in another file is not affected.
  for (const { records } of rest.slice(0, 20)) for (const record of records.slice(30, 70)) deleted.add(record);
  database.deleteSessions([gone!.sessionId]);
  database.deleteHands(
    rest.flatMap(({ sessionId, records }) =>
      records.filter(record => deleted.has(record)).map(({ header }) => ids.get(header.handid, sessionId) as number),
    ),
  );
  // The recount reads `files`, so it must lose the same hands before `expectSittings` runs.
  files = rest.map(file => ({ ...file, records: file.records.filter(record => !deleted.has(record)) }));
  await database.finishDeletes();
  expectSittings();
});
