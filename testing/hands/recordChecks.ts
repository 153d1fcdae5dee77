import { isDeepStrictEqual } from 'node:util';
import { sum } from '../../figures/sums';
import type { HandRecord } from '../../handHistory/handRecord';
import { processHands } from '../../handHistory/processHands';
import type { PlayedHand } from './playedHand';
import { generateSession, type SessionOptions } from './sessions';
import { hasTournaments, type WrittenRoom, writeFile } from './writers';

/** Reads what the room would write. Names the sessions whose records tell something else than what happened. */
export const findWrongRecords = (room: WrittenRoom, handCount: number) =>
  failedSessions(room, handCount, options => {
    const { text, hands } = generateSession({ ...options, room });
    const records = processHands(text);
    const isTrue = (hand: PlayedHand, index: number) =>
      isDeepStrictEqual(recordedResult(records[index]), trueResult(hand));
    return { hands, isTrue };
  });

/** Lets two rooms write down the same hands. Names the sessions whose records differ in more than the rooms' own fields. */
export const findDifferences = (room: WrittenRoom, other: WrittenRoom, handCount: number) =>
  failedSessions(room, handCount, options => {
    const { hands } = generateSession({ ...options, isForEveryRoom: true });
    const [records, others] = [room, other].map(writer => processHands(writeFile(hands, writer)).map(withoutRoom));
    const isTrue = (hand: PlayedHand, index: number) =>
      !isFullyTold(hand) || isDeepStrictEqual(records![index], others![index]);
    return { hands, isTrue };
  });

type Check = { hands: PlayedHand[]; isTrue: (hand: PlayedHand, index: number) => boolean };

/** Plays cash games and tournaments, ordinary and nasty ones, with 2 to 9 players. */
function failedSessions(room: WrittenRoom, handCount: number, check: (options: SessionOptions) => Check): string[] {
  const failed: string[] = [];
  for (let seed = 0, done = 0; done < handCount; seed++) {
    const isTournament = hasTournaments(room) && seed % 2 === 1;
    const options = { seed, hands: 100, seats: 2 + (seed % 8), isNasty: seed % 3 !== 0, isTournament };
    const { hands, isTrue } = check(options);
    const [first, ...others] = hands.filter((hand, index) => !isTrue(hand, index));
    if (first) failed.push(`${JSON.stringify(options)}: hand ${first.id} and ${others.length} others`);
    done += hands.length;
  }
  return failed;
}

/**
 * Some rooms mark the button beside a player's name. On an empty seat it is not told, and then only the small blind helps.
 * Others tell the stakes by the posts alone, which are short when everybody is all-in by posting.
 */
const isFullyTold = ({ players, button, posts }: PlayedHand) =>
  (players.some(({ seat }) => seat === button) || posts.some(({ type }) => type === 'sb')) &&
  posts.some(({ type, isAllIn }) => (type === 'sb' || type === 'bb') && !isAllIn);

/** The pot, the blinds and the results of all who were dealt in: by seat, since some rooms hide the names. */
function trueResult({ table, pots, posts, players }: PlayedHand) {
  const unit = table.tournament ? 1 : 100;
  return {
    pot: sum(pots.map(({ amount }) => amount)) / unit,
    blinds: ['SB', 'BB'].filter(blind => posts.some(({ type }) => type === blind.toLowerCase())),
    results: players.filter(({ cards }) => cards).map(({ net }) => net / unit),
  };
}

function recordedResult(record: HandRecord | undefined) {
  if (!record) return null;
  const { header, playerChips, posts, raw } = record;
  const seatOf = (name: string) => raw.seats.find(({ player }) => player === name)!.seatno;
  const firstPosts = ['sb', 'bb'].flatMap(blind => posts.find(({ type }) => type === blind) ?? []);
  return {
    pot: header.pots.showdown,
    blinds: firstPosts.map(({ playerIndex }) => playerChips[playerIndex]!.pos),
    results: playerChips.toSorted((a, b) => seatOf(a.name) - seatOf(b.name)).map(({ winLoss }) => winLoss),
  };
}

// Not every room tells the size of its tables or the price of a tournament.
const ROOM_FIELDS = ['raw', 'room', 'handid', 'name', 'currency', 'level', 'rake', 'bounty', 'maxseats', 'buyin'];
const withoutRoom = (record: HandRecord) =>
  JSON.parse(JSON.stringify(record, (key, value) => (ROOM_FIELDS.includes(key) ? undefined : value)));
