-- 018_my_spots_perf_indexes.sql
CREATE INDEX IF NOT EXISTS idx_sf_hero_spot_pos_action_result ON spot_fact_v1 (
  actor_is_hero, spot_type_id, actor_pos_id, taken_action_id, result_bb_x100
);
CREATE INDEX IF NOT EXISTS idx_sf_hand_hero_street_action ON spot_fact_v1 (
  hand_id, actor_is_hero, street_id, taken_action_id
);
