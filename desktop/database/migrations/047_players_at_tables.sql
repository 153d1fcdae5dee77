-- 047_players_at_tables.sql
-- How many players sat at the tables of each: with two of them everybody plays most hands. Until that is counted, it is a usual
-- table.
ALTER TABLE player_stats_v1 ADD COLUMN players_dealt INTEGER NOT NULL DEFAULT 0;

UPDATE player_stats_v1 SET players_dealt = 6 * total_hands WHERE players_dealt = 0;

-- The aggression of some sessions counted decisions before the flop. All players and sessions are counted again.
DELETE FROM preferences WHERE key IN ('hands_reparsed', 'hands_reparse_cursor');

INSERT OR REPLACE INTO preferences (key, value) SELECT 'hands_reparse_sessions', JSON_GROUP_ARRAY(id) FROM sessions;
