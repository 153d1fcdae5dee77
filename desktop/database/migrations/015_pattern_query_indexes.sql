-- 015_pattern_query_indexes.sql
CREATE INDEX IF NOT EXISTS idx_sf_villain_spot_action ON spot_fact_v1 (actor_name, spot_type_id, taken_action_id);
CREATE INDEX IF NOT EXISTS idx_sf_hero_line ON spot_fact_v1 (actor_is_hero, session_id, line_prefix, taken_action_id);
CREATE INDEX IF NOT EXISTS idx_sf_hero_pos_slice ON spot_fact_v1 (
  actor_is_hero, session_id, spot_type_id, has_initiative, actor_pos_id, vs_pos_id, taken_action_id
);
CREATE INDEX IF NOT EXISTS idx_sf_hero_session_spot ON spot_fact_v1 (
  actor_is_hero, session_id, spot_type_id, taken_action_id
);
CREATE INDEX IF NOT EXISTS idx_sf_hero_session_board ON spot_fact_v1 (
  actor_is_hero, session_id, spot_type_id, board_class_id, taken_action_id
);
