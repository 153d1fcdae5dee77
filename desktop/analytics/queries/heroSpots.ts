/*
 * Looks up stored hands by id to fill in what a hero decision lacks, and counts the hero's hands
 * without a decision. Both reads are prepared once per connection, and the board goes from JSON to
 * plain text on the way out.
 */
import type { HeroSpotHand } from '../../../bridge/requests';
import { type Board, cardsOn } from '../../../handHistory/board';
import type { Connection } from '../../database/connection';

export type StoredSpotHand = Omit<HeroSpotHand, 'takenAction' | 'resultBb'>;

/** What the hero's decisions in memory don't know. */
export function prepareHeroSpots(db: Connection) {
  // The left join keeps a hand whose session is missing, with a null title. Ids that are not
  // stored give no row, and the order of the rows is not fixed.
  const readHands = db.prepare<[handIds: string], Omit<StoredSpotHand, 'board'> & { board: string }>(`
    SELECT
      hands.id AS handId, hands.hand_id AS handIdString, session_id AS sessionId, sessions.title AS sessionTitle,
      hands.local_id AS localId, hero_position AS heroPos, hero_cards AS heroCards, raw_data -> '$.board' AS board, timestamp
    FROM hands LEFT JOIN sessions ON sessions.id = session_id
    WHERE hands.id IN (SELECT value FROM json_each(?))
  `);

  // Hands without a row in `hand_fact_v1` drop out. Sums are hundredths of a big blind: 250 is
  // 2.5.
  const countIdle = db.prepare<[since: number], { players: number; hands: number; resultBbX100: number }>(`
    SELECT players_dealt AS players, COUNT(*) AS hands, SUM(result_bb_x100) AS resultBbX100
    FROM no_action_fact_v1 AS fact CROSS JOIN hand_fact_v1 USING (hand_id)
    WHERE actor_is_hero = 1 AND fact.ts >= ?
    GROUP BY players_dealt
  `);

  return {
    /** Hands in which he had nothing to decide, by how many were dealt in. */
    countIdleHands: (since: number) => countIdle.all(since),
    getSpotHands: (handIds: number[]): StoredSpotHand[] =>
      readHands.all(JSON.stringify(handIds)).map(hand => ({ ...hand, board: boardText(JSON.parse(hand.board)) })),
  };
}

/** As in "Ah Kd 7c". */
const boardText = (board: Board | null): string | null => cardsOn(board ?? {}).join(' ') || null;
