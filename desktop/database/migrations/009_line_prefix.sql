-- 009_line_prefix.sql
-- How the player got here: his decisions on the earlier streets of the hand.
ALTER TABLE spot_fact_v1 ADD COLUMN line_prefix TEXT;

CREATE INDEX IF NOT EXISTS idx_sf_line_prefix ON spot_fact_v1 (line_prefix, taken_action_id);
CREATE INDEX IF NOT EXISTS idx_sf_hero_ts ON spot_fact_v1 (actor_is_hero, ts);
CREATE INDEX IF NOT EXISTS idx_sf_session_hero ON spot_fact_v1 (session_id, actor_is_hero, spot_type_id);
