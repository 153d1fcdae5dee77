-- 012_intelligence_indexes.sql
-- Groups the opponents' decisions by name and hand without reading the rows.
CREATE INDEX IF NOT EXISTS idx_sf_villain_hand ON spot_fact_v1 (actor_is_hero, actor_name, hand_id);
