import type { PlayedHand } from './playedHand';
import type { Style } from './players';
import { createRandom } from './random';
import { generateSession } from './sessions';
import { fileEnding, hasTournaments, type WrittenRoom } from './writers';

export type LibraryFile = { name: string; text: string; hands: PlayedHand[] };

const DAY_MS = 24 * 3600_000;
const MINUTE_MS = 60_000;
const BIG_BLINDS_CENTS = [2, 5, 10, 25, 50, 100];

/**
 * The hero's play over months, a file for each table that he sat down at: evenings with several tables at once, breaks and
 * days off, rising stakes, some tournaments. One file is made at a time, so that a million hands need no more memory than
 * a few.
 */
export function* generateLibrary(options: {
  seed: number;
  hands: number;
  rooms: WrittenRoom[];
  /** Midnight of the first day. */
  fromMs?: number;
  heroStyle?: Style;
  /** At a table. Otherwise it changes from one table to the next. */
  seats?: number;
}): Generator<LibraryFile> {
  const { seed, hands, rooms, fromMs = Date.UTC(2024, 0) } = options;
  const random = createRandom(seed);
  const mostTables = 3 + Math.floor(hands / 150_000);
  const longestSitting = Math.min(400, Math.ceil(hands / 6));
  let handsLeft = hands;
  let number = seed * 1000;

  for (let dayMs = fromMs; handsLeft > 0; dayMs += random.pick([1, 1, 1, 2, 4]) * DAY_MS) {
    let startedAtMs = dayMs + random.between(14 * 60, 19 * 60) * MINUTE_MS;
    for (let round = random.between(1, 3); round > 0; round--) {
      for (let table = random.between(1, mostTables); table > 0 && handsLeft > 0; table--) {
        number++;
        const room = rooms[number % rooms.length]!;
        const isTournament = hasTournaments(room) && random.chance(0.2);
        const stakes = Math.floor((1 - handsLeft / hands) * 4) + random.below(2);
        const session = generateSession({
          seed: number,
          room,
          isTournament,
          hands: Math.min(handsLeft, random.between(Math.ceil(longestSitting / 4), longestSitting)),
          seats: options.seats ?? random.pick([6, 6, 6, 9, 2]),
          heroStyle: options.heroStyle,
          bigBlindCents: BIG_BLINDS_CENTS[stakes],
          startedAtMs: startedAtMs + table * random.between(1, 90) * 1000,
        });
        handsLeft -= session.hands.length;
        yield { name: fileName(session.hands[0]!, room, number), ...session };
      }
      startedAtMs += random.between(90, 200) * MINUTE_MS;
    }
  }
}

function fileName({ startedAtMs, table }: PlayedHand, room: WrittenRoom, number: number): string {
  const date = new Date(startedAtMs).toISOString().slice(0, 10);
  const game = table.tournament ? `Tournament ${table.tournament.id}` : `${table.name} ${table.bigBlind / 100}`;
  return `${room} ${date} ${game} ${number}${fileEnding(room)}`;
}
