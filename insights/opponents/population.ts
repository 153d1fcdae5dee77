import type { PlayerStat } from '../../classification/playerStats';
import type { PlayerStatsRow } from '../../classification/playerStatsRow';
import type { HandsAt } from '../../classification/tables';

/** The statistics by which players are judged, and when they say something. */

export type StatColumn = `${PlayerStat}_pct` | 'aggression_factor';
export type JudgedStats = { total_hands: number } & Partial<Pick<PlayerStatsRow, StatColumn | HandsAt>>;

/** Fewer make no pool. */
export const LEAST_PLAYERS = 10;

/** Where so many are dealt in, the usual labels and limits mean something. */
export const isUsualTable = (players: number) => players >= 4;

/** Whether he plays most of his hands at such tables. */
export const playsUsualTables = ({ total_hands, hands_heads_up = 0, hands_three_handed = 0 }: JudgedStats) =>
  (hands_heads_up + hands_three_handed) * 2 < total_hands;
