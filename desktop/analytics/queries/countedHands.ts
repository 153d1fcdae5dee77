import type { HeroPlayerStats } from '../../../bridge/requests';
import { sumOf } from '../../../figures/sums';
import { countedPlay, isTournamentGame, type Played } from '../../../handHistory/countedPlay';
import type { ResultSums } from '../../../insights/sessions/rateRange';
import type { Connection } from '../../database/connection';
import { HAS_PLAYED } from '../../database/queries/gameTypes';

export type HandsBetween = ResultSums & { next: string | null };

type CountedSession = Played & { id: number; hasWatched: 0 | 1 };
type Between = { sessionId: number; hasWatched: 0 | 1; from: string; to: string };

/** Above every time: they are ISO texts in UTC, so that their order is that of time. */
const END_OF_TIME = '~';

/** The hands of the hero that make his win rate. They come from an index alone: a record is a hundred times as large. */
export function prepareCountedHands(db: Connection) {
  const readSessions = db.prepare<[], CountedSession>(`
    SELECT id, game_type, currency, watched_count > 0 AS hasWatched FROM sessions WHERE ${HAS_PLAYED}
  `);
  // Whether he sat there himself only the row knows, so it is looked at only in sessions that he also watched.
  const sumBetween = db.prepare<[Between], HandsBetween>(`
    SELECT
      COUNT(*) AS hands, TOTAL(hero_winning_bb) AS sumBb, TOTAL(hero_winning_bb * hero_winning_bb) AS sumOfSquares,
      (SELECT MIN(timestamp) FROM hands WHERE session_id = @sessionId AND timestamp >= @to) AS next
    FROM hands INDEXED BY idx_hands_sitting_recompute
    WHERE session_id = @sessionId AND timestamp >= @from AND timestamp < @to
      AND (@hasWatched = 0 OR hero_position > '')
  `);

  const readCounted = () => countedPlay(readSessions.all());
  const sumIn = ({ id: sessionId, hasWatched }: CountedSession, from: string, to: string) =>
    sumBetween.get({ sessionId, hasWatched, from, to })!;

  /** Over all of them, or those since a time. */
  function sumCountedHands(since = '') {
    const sessions = readCounted();
    const sums = sessions.map(session => sumIn(session, since, END_OF_TIME));
    return {
      hands: sumOf(sums, ({ hands }) => hands),
      sumBb: sumOf(sums, ({ sumBb }) => sumBb),
      sumOfSquares: sumOf(sums, ({ sumOfSquares }) => sumOfSquares),
      isCash: !sessions.some(({ game_type }) => isTournamentGame(game_type)),
    };
  }

  return {
    sumCountedHands,

    /** What his statistics say of his results. */
    rateCountedHands(since?: string) {
      const { hands, sumBb, isCash } = sumCountedHands(since);
      return {
        total_result_bb_x100: Math.round(sumBb * 100),
        bb_per_100: hands === 0 ? null : (sumBb / hands) * 100,
        rated_hands: hands,
        rated_game: isCash ? 'cash' : 'mtt',
      } satisfies Partial<HeroPlayerStats>;
    },

    /** One function for each session, which sums up its hands between two times. `next` is the first time from `to` on. */
    sumsOfSessions: () =>
      readCounted().map(
        session =>
          (from: string, to: string): HandsBetween =>
            sumIn(session, from, to),
      ),
  };
}
