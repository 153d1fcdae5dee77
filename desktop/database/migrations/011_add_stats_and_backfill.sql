-- 011_add_stats_and_backfill.sql
-- More counters for each player, and all of them counted again from the stored decisions.
ALTER TABLE player_stats_v1 ADD COLUMN bets_and_raises INTEGER NOT NULL DEFAULT 0;
ALTER TABLE player_stats_v1 ADD COLUMN calls INTEGER NOT NULL DEFAULT 0;
ALTER TABLE player_stats_v1 ADD COLUMN fold_to_3bet_opps INTEGER NOT NULL DEFAULT 0;
ALTER TABLE player_stats_v1 ADD COLUMN fold_to_3bet_actions INTEGER NOT NULL DEFAULT 0;
ALTER TABLE player_stats_v1 ADD COLUMN fold_to_3bet_pct REAL;
ALTER TABLE player_stats_v1 ADD COLUMN steal_opps INTEGER NOT NULL DEFAULT 0;
ALTER TABLE player_stats_v1 ADD COLUMN steal_actions INTEGER NOT NULL DEFAULT 0;
ALTER TABLE player_stats_v1 ADD COLUMN steal_pct REAL;
ALTER TABLE player_stats_v1 ADD COLUMN fold_to_steal_opps INTEGER NOT NULL DEFAULT 0;
ALTER TABLE player_stats_v1 ADD COLUMN fold_to_steal_actions INTEGER NOT NULL DEFAULT 0;
ALTER TABLE player_stats_v1 ADD COLUMN fold_to_steal_pct REAL;
ALTER TABLE player_stats_v1 ADD COLUMN wwsf_opps INTEGER NOT NULL DEFAULT 0;
ALTER TABLE player_stats_v1 ADD COLUMN wwsf_actions INTEGER NOT NULL DEFAULT 0;
ALTER TABLE player_stats_v1 ADD COLUMN wwsf_pct REAL;
ALTER TABLE player_stats_v1 ADD COLUMN wsd_opps INTEGER NOT NULL DEFAULT 0;
ALTER TABLE player_stats_v1 ADD COLUMN wsd_actions INTEGER NOT NULL DEFAULT 0;
ALTER TABLE player_stats_v1 ADD COLUMN wsd_pct REAL;

CREATE INDEX IF NOT EXISTS idx_sf_interactive ON spot_fact_v1 (actor_is_hero, taken_action_id, hand_id, actor_name);

-- A player without decisions counts nothing.
UPDATE player_stats_v1 SET
  total_hands = 0, total_result_bb_x100 = 0,
  vpip_opps = 0, vpip_actions = 0, pfr_opps = 0, pfr_actions = 0, three_bet_opps = 0, three_bet_actions = 0,
  cbet_flop_opps = 0, cbet_flop_actions = 0, fold_to_cbet_opps = 0, fold_to_cbet_actions = 0,
  fold_to_3bet_opps = 0, fold_to_3bet_actions = 0, steal_opps = 0, steal_actions = 0,
  fold_to_steal_opps = 0, fold_to_steal_actions = 0, bets_and_raises = 0, calls = 0,
  wtsd_opps = 0, wtsd_actions = 0, wwsf_opps = 0, wwsf_actions = 0, wsd_opps = 0, wsd_actions = 0;

WITH decisions AS (
  SELECT
    actor_name,
    SUM(spot_type_id IN (1, 2, 7, 9, 10)) AS voluntary_opps,
    SUM(spot_type_id IN (1, 2, 7, 9, 10) AND taken_action_id >= 3) AS vpip_actions,
    SUM(spot_type_id IN (1, 2, 7, 9, 10) AND taken_action_id IN (5, 6)) AS pfr_actions,
    SUM(spot_type_id IN (2, 9)) AS three_bet_opps,
    SUM(spot_type_id IN (2, 9) AND taken_action_id IN (5, 6)) AS three_bet_actions,
    SUM(spot_type_id IN (20, 21)) AS cbet_flop_opps,
    SUM(spot_type_id IN (20, 21) AND taken_action_id IN (4, 6)) AS cbet_flop_actions,
    SUM(spot_type_id IN (22, 23)) AS fold_to_cbet_opps,
    SUM(spot_type_id IN (22, 23) AND taken_action_id = 1) AS fold_to_cbet_actions,
    SUM(spot_type_id = 4) AS fold_to_3bet_opps,
    SUM(spot_type_id = 4 AND taken_action_id = 1) AS fold_to_3bet_actions,
    SUM(spot_type_id = 1 AND actor_pos_id IN (1, 2, 9)) AS steal_opps,
    SUM(spot_type_id = 1 AND actor_pos_id IN (1, 2, 9) AND taken_action_id IN (5, 6)) AS steal_actions,
    SUM(spot_type_id = 9) AS fold_to_steal_opps,
    SUM(spot_type_id = 9 AND taken_action_id = 1) AS fold_to_steal_actions,
    SUM(taken_action_id >= 4) AS bets_and_raises,
    SUM(taken_action_id = 3) AS calls
  FROM spot_fact_v1
  GROUP BY actor_name
)
UPDATE player_stats_v1 SET
  vpip_opps = decisions.voluntary_opps,
  vpip_actions = decisions.vpip_actions,
  pfr_opps = decisions.voluntary_opps,
  pfr_actions = decisions.pfr_actions,
  three_bet_opps = decisions.three_bet_opps,
  three_bet_actions = decisions.three_bet_actions,
  cbet_flop_opps = decisions.cbet_flop_opps,
  cbet_flop_actions = decisions.cbet_flop_actions,
  fold_to_cbet_opps = decisions.fold_to_cbet_opps,
  fold_to_cbet_actions = decisions.fold_to_cbet_actions,
  fold_to_3bet_opps = decisions.fold_to_3bet_opps,
  fold_to_3bet_actions = decisions.fold_to_3bet_actions,
  steal_opps = decisions.steal_opps,
  steal_actions = decisions.steal_actions,
  fold_to_steal_opps = decisions.fold_to_steal_opps,
  fold_to_steal_actions = decisions.fold_to_steal_actions,
  bets_and_raises = decisions.bets_and_raises,
  calls = decisions.calls
FROM decisions
WHERE decisions.actor_name = player_stats_v1.player_name;

-- All decisions of a player in one hand carry the same result.
WITH
  played AS (
    SELECT
      actor_name,
      MAX(result_bb_x100) AS result,
      MAX(street_id >= 2) AS saw_flop,
      MAX(went_to_showdown) AS saw_showdown
    FROM spot_fact_v1
    GROUP BY actor_name, hand_id
  ),
  totals AS (
    SELECT
      actor_name,
      COUNT(*) AS hands,
      SUM(result) AS result,
      SUM(saw_flop) AS flops,
      SUM(saw_showdown) AS showdowns,
      SUM(saw_flop AND result > 0) AS flops_won,
      SUM(saw_showdown AND result > 0) AS showdowns_won
    FROM played
    GROUP BY actor_name
  )
UPDATE player_stats_v1 SET
  total_hands = totals.hands,
  total_result_bb_x100 = totals.result,
  wtsd_opps = totals.flops,
  wtsd_actions = totals.showdowns,
  wwsf_opps = totals.flops,
  wwsf_actions = totals.flops_won,
  wsd_opps = totals.showdowns,
  wsd_actions = totals.showdowns_won
FROM totals
WHERE totals.actor_name = player_stats_v1.player_name;

UPDATE player_stats_v1 SET
  bb_per_100 = 1.0 * total_result_bb_x100 / NULLIF(total_hands, 0),
  vpip_pct = 100.0 * vpip_actions / NULLIF(vpip_opps, 0),
  pfr_pct = 100.0 * pfr_actions / NULLIF(pfr_opps, 0),
  three_bet_pct = 100.0 * three_bet_actions / NULLIF(three_bet_opps, 0),
  cbet_flop_pct = 100.0 * cbet_flop_actions / NULLIF(cbet_flop_opps, 0),
  fold_to_cbet_pct = 100.0 * fold_to_cbet_actions / NULLIF(fold_to_cbet_opps, 0),
  fold_to_3bet_pct = 100.0 * fold_to_3bet_actions / NULLIF(fold_to_3bet_opps, 0),
  steal_pct = 100.0 * steal_actions / NULLIF(steal_opps, 0),
  fold_to_steal_pct = 100.0 * fold_to_steal_actions / NULLIF(fold_to_steal_opps, 0),
  wtsd_pct = 100.0 * wtsd_actions / NULLIF(wtsd_opps, 0),
  wwsf_pct = 100.0 * wwsf_actions / NULLIF(wwsf_opps, 0),
  wsd_pct = 100.0 * wsd_actions / NULLIF(wsd_opps, 0),
  aggression_factor = 1.0 * bets_and_raises / NULLIF(calls, 0);
