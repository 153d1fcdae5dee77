import { isDeepStrictEqual } from 'node:util';
import type { HandRecord } from '../../handHistory/handRecord';
import { processHands } from '../../handHistory/processHands';
import type { PlayedHand } from './playedHand';
import { sum } from './pots';
import { generateSession, type SessionOptions } from './sessions';
import { hasTournaments, type WrittenRoom, writeFile } from './writers';

const HANDS_IN_SESSION = 100;

/** Reads what the room would write. Names the sessions whose records tell something else than what happened. */
export const findWrongRecords = (room: WrittenRoom, handCount: number) =>
  failedSessions(room, handCount, options => {
    const { text, hands } = generateSession({ ...options, room });
    const records = processHands(text);
    return hands.filter((hand, index) => !isDeepStrictEqual(recordedResult(records[index]), trueResult(hand)));
  });

/** Lets two rooms write down the same hands. Names the sessions whose records differ in more than the rooms' own fields. */
export const findDifferences = (room: WrittenRoom, other: WrittenRoom, handCount: number) =>
  failedSessions(room, handCount, options => {
    const { hands } = generateSession({ ...options, isForEveryRoom: true });
    const [records, others] = [room, other].map(writer => processHands(writeFile(hands, writer)).map(withoutRoom));
    return hands.filter((hand, index) => isFullyTold(hand) && !isDeepStrictEqual(records![index], others![index]));
  });

/** Plays cash games and tournaments, ordinary and nasty ones, with 2 to 9 players. */
function failedSessions(room: WrittenRoom, handCount: number, findWrong: (options: SessionOptions) => PlayedHand[]) {
  return Array.from({ length: handCount / HANDS_IN_SESSION }, (_, seed) => {
    const isTournament = hasTournaments(room) && seed % 2 === 1;
    const options = { seed, hands: HANDS_IN_SESSION, seats: 2 + (seed % 8), isNasty: seed % 3 !== 0, isTournament };
    const [first, ...others] = findWrong(options);
    return first && `${JSON.stringify(options)}: hand ${first.id} and ${others.length} others`;
  }).filter(Boolean);
}

/**
 * Some rooms mark the button beside a player's name. On an empty seat it is not told, and then only the small blind helps.
 * Others tell the stakes by the posts alone, which are short when everybody is all-in by posting.
 */
const isFullyTold = ({ players, button, posts }: PlayedHand) =>
  (players.some(({ seat }) => seat === button) || posts.some(({ type }) => type === 'sb')) &&
  posts.some(({ type, isAllIn }) => (type === 'sb' || type === 'bb') && !isAllIn);

/** The pot, and everybody who was dealt in: by seat, since some rooms hide the names. */
function trueResult({ table, pots, posts, players }: PlayedHand) {
  const unit = table.tournament ? 1 : 100;
  const posted = (type: string) => posts.find(post => post.type === type)?.seat;
  const blinds = new Map([
    [posted('sb'), 'SB'],
    [posted('bb'), 'BB'],
  ]);
  return {
    pot: sum(pots.map(({ amount }) => amount)) / unit,
    players: players.filter(({ cards }) => cards).map(({ seat, net }) => [blinds.get(seat), net / unit]),
  };
}

function recordedResult(record: HandRecord | undefined) {
  if (!record) return null;
  const seatOf = (name: string) => record.raw.seats.find(({ player }) => player === name)!.seatno;
  const players = record.playerChips.toSorted((a, b) => seatOf(a.name) - seatOf(b.name));
  return {
    pot: record.header.pots.showdown,
    players: players.map(({ pos, winLoss }) => [['SB', 'BB'].includes(pos) ? pos : undefined, winLoss]),
  };
}

// Not every room tells the size of its tables or the price of a tournament.
const ROOM_FIELDS = ['raw', 'room', 'handid', 'name', 'currency', 'level', 'rake', 'bounty', 'maxseats', 'buyin'];
const withoutRoom = (record: HandRecord) =>
  JSON.parse(JSON.stringify(record, (key, value) => (ROOM_FIELDS.includes(key) ? undefined : value)));
