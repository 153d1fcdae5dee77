import type { DbStats } from '../../../bridge/requests';
import { VOV_ACTION } from '../../../classification/dimensions';
import { groupBy } from '../../../figures/groupBy';
import { sumOf } from '../../../figures/sums';
import type { LineBet, LineBetAnswers, LineStepCount } from '../../../insights/spots/hotSpotLines';
import type { Connection } from '../../database/connection';

/** Whose decisions count: the hero's alone, those of one player, or everybody's. */
export type LineScope = { isHero: boolean; playerName: string | null };

type Values = { isHero: 0 | 1; playerName: string | null };
/** What was answered to the bets of a line, by the size that was faced. Only the first count is everybody's. */
type AnswerRow = {
  parentPrefix: string;
  spotTypeId: number;
  facingSize: number | null;
  faced: number;
  trials: number;
  folds: number;
  potsBbX10: number;
};

/** The lines that players take, and the answers they get. Decisions of deleted hands have no hand fact any more. */
export function prepareLines(db: Connection) {
  const countFacts = db.prepare<[], { totalSpotFacts: number }>('SELECT COUNT(*) AS totalSpotFacts FROM spot_fact_v1');
  const countHands = db.prepare<[], { totalHands: number }>('SELECT COUNT(*) AS totalHands FROM hand_fact_v1');
  const findPrefix = db.prepare<[], object>('SELECT 1 FROM spot_fact_v1 WHERE line_prefix IS NOT NULL LIMIT 1');

  // The plus keeps SQLite from an index that begins with the flag: most decisions share its value.
  const countSteps = (spotFacts: string, isMeant = 'TRUE') =>
    db.prepare<[Values & { least: number }], LineStepCount>(`
      SELECT line_prefix AS parentPrefix, spot_type_id AS spotTypeId, taken_action_id AS actionId, COUNT(*) AS count
      FROM ${spotFacts} CROSS JOIN hand_fact_v1 USING (hand_id)
      WHERE line_prefix IS NOT NULL AND +actor_is_hero >= @isHero AND ${isMeant}
      GROUP BY 1, 2, 3 HAVING COUNT(*) >= @least
    `);
  const countAllSteps = countSteps('spot_fact_v1 NOT INDEXED');
  const countStepsOfPlayer = countSteps('spot_fact_v1', 'actor_name = @playerName');

  // In these spots nobody has bet yet, so a street has one such bet at most, and each answer is found once.
  const countAnswers = db.prepare<[Values & { bets: string }], AnswerRow>(`
    WITH
      line AS MATERIALIZED (
        SELECT value ->> 'parentPrefix' AS prefix, value ->> 'spotTypeId' AS spot, value ->> 'facingSpotTypeId' AS facing
        FROM json_each(@bets)
      ),
      bet AS MATERIALIZED (
        SELECT hand_id, street_id, prefix, spot, facing
        FROM line CROSS JOIN spot_fact_v1 ON line_prefix = prefix AND spot_type_id = spot
        WHERE taken_action_id IN (${VOV_ACTION.BET}, ${VOV_ACTION.RAISE}, ${VOV_ACTION.JAM})
      ),
      answer AS (
        SELECT prefix, spot, answer.*, +actor_is_hero >= @isHero AND IFNULL(actor_name = @playerName, TRUE) AS is_meant
        FROM bet CROSS JOIN spot_fact_v1 AS answer
          ON answer.hand_id = bet.hand_id AND answer.street_id = bet.street_id AND answer.spot_type_id = facing
        WHERE EXISTS (SELECT 1 FROM hand_fact_v1 WHERE hand_fact_v1.hand_id = bet.hand_id)
      )
    SELECT
      prefix AS parentPrefix, spot AS spotTypeId, facing_size_bucket_id AS facingSize, COUNT(*) AS faced,
      SUM(is_meant) AS trials, SUM(is_meant AND taken_action_id = ${VOV_ACTION.FOLD}) AS folds,
      SUM(is_meant * pot_bb_x10) AS potsBbX10
    FROM answer GROUP BY 1, 2, 3
  `);

  const valuesOf = ({ isHero, playerName }: LineScope): Values => ({ isHero: isHero ? 1 : 0, playerName });

  return {
    getDbStats: (): DbStats => ({
      totalSpotFacts: countFacts.get()?.totalSpotFacts ?? 0,
      totalHands: countHands.get()?.totalHands ?? 0,
      hasLinePrefix: findPrefix.get() !== undefined,
    }),

    /** How often each step followed each line, without the steps that are rarer than the least count. */
    getLineSteps: (scope: LineScope, least: number): LineStepCount[] =>
      (scope.playerName === null ? countAllSteps : countStepsOfPlayer).all({ ...valuesOf(scope), least }),

    /** How the others answered each of the bets, all in one read. A bet that nobody answered is missing. */
    getBetAnswers(scope: LineScope, bets: LineBet[]): LineBetAnswers[] {
      const rows = countAnswers.all({ ...valuesOf(scope), bets: JSON.stringify(bets) });
      const bySize = groupBy(rows, row => `${row.parentPrefix} ${row.spotTypeId}`);
      return bets.flatMap(bet => {
        const sizes = bySize.get(`${bet.parentPrefix} ${bet.spotTypeId}`) ?? [];
        const totalOf = (column: 'trials' | 'folds' | 'potsBbX10') => sumOf(sizes, size => size[column]);
        const trials = totalOf('trials');
        if (trials === 0) return [];
        const [modal] = sizes.filter(({ facingSize }) => facingSize !== null).sort((a, b) => b.faced - a.faced);
        return {
          ...bet,
          trials,
          folds: totalOf('folds'),
          avgPotBb: totalOf('potsBbX10') / trials / 10,
          modalSizeBucketId: modal?.facingSize ?? null,
        };
      });
    },
  };
}
