-- 026_drop_redundant_spot_fact_indexes.sql
-- Each of these is the beginning of a longer index, and costs time with every decision that is stored.
DROP INDEX IF EXISTS idx_sf_player;
DROP INDEX IF EXISTS idx_sf_session;
DROP INDEX IF EXISTS idx_sf_hand;
DROP INDEX IF EXISTS idx_sf_hero_session_spot;
DROP INDEX IF EXISTS idx_sf_hero_session_board;
