import type { HeroPlayerStats } from '../../bridge/requests';
import type { SessionRow } from '../../bridge/rows';
import { sumOf } from '../../figures/sums';
import { countedPlay, isTournamentGame, type Played } from '../../handHistory/countedPlay';
import { countOf } from '../../words/forms';
import { formatDay } from './sessionLabels';

type Counted = {
  /** Such as "cash", where other play is left out. */
  what?: string | false;
  sessions?: number;
  hands: number;
  /** The first day that counts. Null for all time. */
  sinceMs?: number | null;
};

/** Says what a total counts, in the same way on every screen: "cash · 18,552 hands · since Nov 18". */
export const countedText = ({ what, sessions, hands, sinceMs }: Counted) =>
  [
    what,
    sessions !== undefined && countOf(sessions, 'session'),
    countOf(hands, 'hand'),
    sinceMs != null && `since ${formatDay(sinceMs)}`,
  ]
    .filter(Boolean)
    .join(' · ');

/** What the player's own win rate counts: "1,200 hands", or "cash · 900 hands" where he has played others too. */
export const ratedText = ({ total_hands, rated_hands, rated_game }: Rated) =>
  countedText({ what: rated_hands < total_hands && rated_game === 'cash' && 'cash', hands: rated_hands });
type Rated = Pick<HeroPlayerStats, 'total_hands' | 'rated_hands' | 'rated_game'>;

/** The sessions that a sum or rate is made of, and what they are called where other play is left out. */
export function countedSessions<Session extends Played & PlayedHands>(all: Session[]) {
  const played = all.filter(hasPlayed);
  const sessions = countedPlay(played);
  const hasLeftOut = sessions.length < played.length;
  const isCash = !sessions.some(({ game_type }) => isTournamentGame(game_type));
  const hasTournaments = played.some(({ game_type }) => isTournamentGame(game_type));
  return { sessions, isCash, what: hasLeftOut && (isCash && hasTournaments ? 'cash' : 'real money') };
}

/** The hands of these sessions that the player was dealt. */
export const playedHands = (sessions: PlayedHands[]) =>
  sumOf(sessions, ({ hand_count, watched_count = 0 }) => hand_count - watched_count);
/** Whoever only watched has no session to count. */
export const hasPlayed = (session: PlayedHands) => playedHands([session]) > 0;

/** Where hands that he only watched are left out already, there is no `watched_count`. */
type PlayedHands = Pick<SessionRow, 'hand_count'> & Partial<Pick<SessionRow, 'watched_count'>>;
