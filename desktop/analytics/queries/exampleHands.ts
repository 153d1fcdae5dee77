import type { ExampleHand } from '../../../bridge/requests';
import type { Connection } from '../../database/connection';

type Example = ExampleHand & { factId: number };
type StoredHand = Pick<ExampleHand, 'handId' | 'heroCards' | 'heroPosition' | 'potBb'>;
export type ExampleFilter = {
  spotTypeId: number | null;
  /** As JSON. */
  actionIds: string | null;
  /** The ids of the flops that count, from the first to the last. */
  firstBoard: number | null;
  lastBoard: number | null;
};

/** The hands in which opponents won or lost most, and what is told of the hero's. */
export function prepareExampleHands(db: Connection) {
  // One index has all that is asked here, so that no row is read but those found.
  const findLargest = db.prepare<[ExampleFilter & { limit: number; offset: number }], { id: number }>(`
    SELECT id FROM spot_fact_v1
    WHERE actor_is_hero = 0 AND spot_type_id = @spotTypeId
      AND (@actionIds IS NULL OR taken_action_id IN (SELECT value FROM json_each(@actionIds)))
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
  const readHands = db.prepare<[handIds: string], StoredHand>(`
    SELECT id AS handId, hero_cards AS heroCards, hero_position AS heroPosition, total_pot_bb AS potBb
    FROM hands WHERE id IN (SELECT value FROM json_each(?))
  `);

  return {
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
    readHands: (handIds: number[]) => new Map(readHands.all(JSON.stringify(handIds)).map(hand => [hand.handId, hand])),
  };
}
