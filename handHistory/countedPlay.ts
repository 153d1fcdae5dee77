import { PLAY_MONEY } from './parsedHand';

/** A session, as far as it says what its results are worth. */
export type Played = { game_type: string | null; currency?: string | null };

/** Whether a session's `game_type` is that of tournaments, small ones of one table too. A session without one is a cash game. */
export const isTournamentGame = (gameType: string | null | undefined) => /mtt|tournament|sng/i.test(gameType ?? '');

/**
 * The sessions whose results are added up and make a rate: the cash games. The big blinds of a tournament rise, so that their sum
 * says nothing of who won, and play chips are no money. Both count only for a player who has no cash games for money.
 */
export function countedPlay<Session extends Played>(sessions: Session[]): Session[] {
  const counted = KINDS.map(isOfKind => sessions.filter(isOfKind)).find(found => found.length > 0);
  return counted ?? [];
}

const isForMoney = ({ currency }: Played) => currency !== PLAY_MONEY;
const isCash = ({ game_type }: Played) => !isTournamentGame(game_type);

/** The first kind that the player has any sessions of is the one that counts. */
const KINDS: ((session: Played) => boolean)[] = [
  session => isForMoney(session) && isCash(session),
  isForMoney,
  isCash,
  () => true,
];
