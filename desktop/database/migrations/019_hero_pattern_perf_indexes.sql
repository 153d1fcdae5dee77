-- 019_hero_pattern_perf_indexes.sql
CREATE INDEX IF NOT EXISTS idx_sf_hero_session_spot_action_result ON spot_fact_v1 (
  actor_is_hero, session_id, spot_type_id, taken_action_id, result_bb_x100
);
CREATE INDEX IF NOT EXISTS idx_sf_hero_session_spot_board_result ON spot_fact_v1 (
  actor_is_hero, session_id, spot_type_id, board_class_id, taken_action_id, result_bb_x100
);
CREATE INDEX IF NOT EXISTS idx_sf_hero_session_line_action_result ON spot_fact_v1 (
  actor_is_hero, session_id, line_prefix, spot_type_id, taken_action_id, result_bb_x100
);
