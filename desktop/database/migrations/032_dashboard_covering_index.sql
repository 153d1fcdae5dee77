-- 032_dashboard_covering_index.sql
-- The dashboard's totals, without reading the rows: sessions are joined first, then the test that the hero was dealt in.
CREATE INDEX IF NOT EXISTS idx_hands_dashboard ON hands (
  session_id, hero_position, room, hand_id, hero_winning_bb, cashout_hero, sitting_id
);
