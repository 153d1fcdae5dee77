import type { SessionRow } from '../../bridge/rows';
import type { HandHeader } from '../../handHistory/handRecord';
import { roomsWithout } from '../../handHistory/pokerRooms';

export type GameHeader = Pick<HandHeader, 'room' | 'gametype' | 'gameno' | 'sb' | 'bb' | 'currency'>;

/**
 * What is played, in words that tell it from every other game: "pokerstars 0.05/0.1 $" or "winamax tournament 123". A session
 * holds one game, unless it is a collection.
 */
export const gameOf = ({ room, gametype, gameno, sb, bb, currency }: GameHeader) =>
  gametype === 'tournament' ? tournamentName(room, gameno) : cashName(room, `${sb}/${bb}`, currency);

export const gameOfSession = (session: SessionRow, tournamentId: string | null) =>
  session.game_type === 'tournament'
    ? tournamentName(session.room, tournamentId)
    : cashName(session.room, session.stakes, session.currency);

const tournamentName = (room: string | null, number: string | null | undefined) =>
  [room, 'tournament', number].filter(Boolean).join(' ');
const cashName = (room: string | null, stakes: string | null, currency: string | null) =>
  [room, stakes, currency ?? '$'].join(' ');

/**
 * Finds a game that is told by the posts alone, where a blind may be missing, or short because its player was all-in. Then
 * the other one tells the game.
 */
export function findPostedGame(games: Iterable<string>, { room, gametype, sb, bb, currency }: GameHeader) {
  if (gametype === 'tournament' || !ROOMS_WITHOUT_STAKES.has(room)) return undefined;
  return [...games].find(game => {
    const [ownRoom, stakes = '', ownCurrency] = game.split(' ');
    const [ownSb, ownBb] = stakes.split('/').map(Number);
    return ownRoom === room && ownCurrency === currency && (ownSb === sb || ownBb === bb);
  });
}

const ROOMS_WITHOUT_STAKES = new Set(roomsWithout('stakes'));
