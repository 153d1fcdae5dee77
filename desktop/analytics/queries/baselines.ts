import type { ExampleHand } from '../../../bridge/requests';
import { spotTypeId, VOV_ACTION } from '../../../classification/dimensions';
import type { Connection } from '../../database/connection';

/** What players did in one spot. Results are summed, in hundredths of a big blind. */
export type SpotCounts = { opps: number; folds: number; bets: number; resultBbX100: number };
/** The same for each action, by where the player sat, the flop, and the bet he faced. 0 stands for none. */
export type SpotCell = { position: number; boardClass: number; facingSize: number; action: number } & Pick<
  SpotCounts,
  'opps' | 'resultBbX100'
>;

type Example = ExampleHand & { factId: number };
export type ExampleFilter = {
  isHero: 0 | 1;
  spotTypeId: number;
  actionId: number | null;
  /** The ids of the flops that count, from the first to the last. */
  firstBoard: number | null;
  lastBoard: number | null;
};

const WINNERS = 3;
const FIRST_AFTER_FLOP = spotTypeId('FLOP_CBET_OPP_HU');

/** Decisions of everybody. Those of deleted hands have no hand fact any more. */
export function prepareBaselines(db: Connection) {
  const countBySpot = (spotFacts: string, isMeant = 'TRUE') =>
    db.prepare<[least: number], SpotCounts & { spotTypeId: number }>(`
      SELECT
        spot_type_id AS spotTypeId, COUNT(*) AS opps, SUM(taken_action_id = ${VOV_ACTION.FOLD}) AS folds,
        SUM(taken_action_id >= ${VOV_ACTION.BET}) AS bets, SUM(result_bb_x100) AS resultBbX100
      FROM ${spotFacts} CROSS JOIN hand_fact_v1 USING (hand_id)
      WHERE spot_type_id >= ${FIRST_AFTER_FLOP} AND ${isMeant}
      GROUP BY spot_type_id HAVING COUNT(*) >= ?
    `);
  // One pass through the table, here and below. An index would lead to each row of half of it.
  const countAll = countBySpot('spot_fact_v1 NOT INDEXED');
  const countWinners = countBySpot(
    'spot_fact_v1',
    `actor_name IN (SELECT player_name FROM player_cohort_v1 WHERE cohort_id = ${WINNERS})`,
  );
  const countCells = db.prepare<[spotTypeId: number], SpotCell>(`
    SELECT
      actor_pos_id AS position, IFNULL(board_class_id, 0) AS boardClass, IFNULL(facing_size_bucket_id, 0) AS facingSize,
      taken_action_id AS action, COUNT(*) AS opps, SUM(result_bb_x100) AS resultBbX100
    FROM spot_fact_v1 NOT INDEXED CROSS JOIN hand_fact_v1 USING (hand_id)
    WHERE spot_type_id = ? GROUP BY 1, 2, 3, 4
  `);

  // One index has all that is asked here, so that no row is read but those found.
  const findLargest = db.prepare<[ExampleFilter & { limit: number; offset: number }], { id: number }>(`
    SELECT id FROM spot_fact_v1
    WHERE actor_is_hero = @isHero AND spot_type_id = @spotTypeId
      AND (@actionId IS NULL OR taken_action_id = @actionId)
      AND (@firstBoard IS NULL OR board_class_id BETWEEN @firstBoard AND @lastBoard)
    ORDER BY ABS(result_bb_x100) DESC LIMIT @limit OFFSET @offset
  `);
  const readExamples = db.prepare<[factIds: string], Example>(`
    SELECT
      spot.id AS factId, spot.hand_id AS handId, hero_cards AS heroCards, hero_position AS heroPosition,
      spot.result_bb_x100 / 100.0 AS resultBb, total_pot_bb AS potBb, action.label AS actionLabel, NULL AS boardCards
    FROM json_each(?) CROSS JOIN spot_fact_v1 AS spot ON spot.id = value
    JOIN hands ON hands.id = spot.hand_id
    JOIN dim_action AS action ON action.id = spot.taken_action_id
  `);

  return {
    countSpotsAfterFlop: (least: number) => countAll.all(least),
    countSpotsOfWinners: (least: number) => countWinners.all(least),
    countSpotCells: (id: number) => countCells.all(id),

    /** The decisions with the largest results, won or lost, from the given place on. */
    findLargestResults: (filter: ExampleFilter, offset: number, limit: number) =>
      findLargest.all({ ...filter, offset, limit }).map(({ id }) => id),
    /** In the order of the ids. One whose hand is gone is missing. */
    readExampleHands(factIds: number[]): ExampleHand[] {
      const found = new Map(
        readExamples.all(JSON.stringify(factIds)).map(({ factId, ...example }) => [factId, example]),
      );
      return factIds.flatMap(id => found.get(id) ?? []);
    },
  };
}
