-- 021_hero_pattern_ts_covering_indexes.sql
-- The hero's patterns since a date, without reading the rows.
CREATE INDEX IF NOT EXISTS idx_sf_hero_spot_action_ts_result ON spot_fact_v1 (
  actor_is_hero, spot_type_id, taken_action_id, ts, result_bb_x100
);
CREATE INDEX IF NOT EXISTS idx_sf_hero_spot_position_ts ON spot_fact_v1 (
  actor_is_hero, spot_type_id, has_initiative, actor_pos_id, vs_pos_id, taken_action_id, ts
);
CREATE INDEX IF NOT EXISTS idx_sf_hero_spot_board_ts_result ON spot_fact_v1 (
  actor_is_hero, spot_type_id, board_class_id, taken_action_id, ts, result_bb_x100
);
CREATE INDEX IF NOT EXISTS idx_sf_hero_line_board_ts_result ON spot_fact_v1 (
  actor_is_hero, line_prefix, spot_type_id, board_class_id, taken_action_id, ts, result_bb_x100
);

PRAGMA analysis_limit = 1000;
ANALYZE spot_fact_v1;
