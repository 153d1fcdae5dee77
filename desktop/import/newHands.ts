import type { HandKey, IndexedHand } from '../../handHistory/indexHands';
import type { DatabaseService } from '../database/databaseService';

type WithKey = Pick<IndexedHand, 'key'>;

/** Rooms may number the hands of each tournament anew: only with its scope does a number tell a hand apart. */
const scopeOf = ({ room, gametype, gameno }: HandKey) => (gametype === 'tournament' ? `${room} ${gameno}` : room);
const identityOf = (key: HandKey) => `${scopeOf(key)} ${key.handid}`;

/**
 * The hands still to be stored. A hand without a number is never stored; the first copy in a file wins. A damaged hand stays
 * in: reading it tells what is wrong.
 */
export function newHands<Hand extends WithKey>(hands: Hand[], stored: ReadonlySet<string>): Hand[] {
  const taken = new Set(stored);
  return hands.filter(({ key }) => {
    if (!key) return true;
    const identity = identityOf(key);
    if (key.handid === '' || taken.has(identity)) return false;
    taken.add(identity);
    return true;
  });
}

/** Of the hands that are stored, the one that stands last in the file. */
export const lastStoredHand = <Hand extends WithKey & Pick<IndexedHand, 'start'>>(
  hands: Hand[],
  stored: ReadonlySet<string>,
): Hand | undefined =>
  hands
    .filter(({ key }) => key && stored.has(identityOf(key)))
    .reduce<Hand | undefined>((last, hand) => (last && last.start > hand.start ? last : hand), undefined);

type Database = Pick<DatabaseService, 'getExistingHandIds' | 'getExistingTournamentHandIds'>;

/** Which of the hands are stored already, from this file or any other. */
export function findStoredHands(database: Database, hands: WithKey[], sessionIds: number[] = []): Set<string> {
  const keys = hands.flatMap(({ key }) => key ?? []);
  const stored = new Set<string>();
  for (const scope of new Set(keys.map(scopeOf))) {
    const inScope = keys.filter(key => scopeOf(key) === scope);
    const numbers = findNumbers(database, inScope, sessionIds);
    for (const key of inScope) if (numbers.has(key.handid)) stored.add(identityOf(key));
  }
  return stored;
}

function findNumbers(database: Database, keys: HandKey[], sessionIds: number[]): Set<string> {
  const { room, gametype, gameno } = keys[0]!;
  const numbers = keys.map(key => key.handid);
  if (gametype === 'cashgame') return database.getExistingHandIds(numbers, undefined, room);
  if (gameno) return database.getExistingTournamentHandIds(numbers, room, gameno);
  // ACR's old tournaments have no number, but no hand of this room has the number of another.
  if (room === 'acr') return database.getExistingHandIds(numbers, undefined, room);
  // Elsewhere only the hands of the same file are known to be the same then.
  return new Set(sessionIds.flatMap(sessionId => [...database.getExistingHandIds(numbers, sessionId)]));
}
