-- 051_hands_at_tables.sql
-- How many hands each player has played at each kind of table: with two players everybody plays most of them. Until that is
-- counted, he plays at tables of his average size.
ALTER TABLE player_stats_v1 ADD COLUMN hands_heads_up INTEGER NOT NULL DEFAULT 0;
ALTER TABLE player_stats_v1 ADD COLUMN hands_three_handed INTEGER NOT NULL DEFAULT 0;
ALTER TABLE player_stats_v1 ADD COLUMN hands_full_ring INTEGER NOT NULL DEFAULT 0;

UPDATE player_stats_v1 SET
  hands_heads_up = IIF(players_dealt < 2.5 * total_hands, total_hands, 0),
  hands_three_handed = IIF(players_dealt >= 2.5 * total_hands AND players_dealt < 4 * total_hands, total_hands, 0),
  hands_full_ring = IIF(players_dealt >= 7 * total_hands, total_hands, 0);

ALTER TABLE player_stats_v1 DROP COLUMN players_dealt;

-- All players are counted again, without reading their hands once more.
INSERT OR REPLACE INTO preferences (key, value)
SELECT 'hands_reparse_cursor', IFNULL(MAX(id), 0) FROM hands
HAVING EXISTS (SELECT 1 FROM preferences WHERE key = 'hands_reparsed' AND value = 'v4');

DELETE FROM preferences WHERE key = 'hands_reparsed';
