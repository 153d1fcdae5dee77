-- 053_aggression_after_flop.sql
-- The aggression factor counts what a player does after the flop: before it even a wild one calls often. Until that is counted, his
-- first raise or call of each hand is left out.
UPDATE player_stats_v1 SET
  bets_and_raises = MAX(0, bets_and_raises - pfr_actions),
  calls = MAX(0, calls - (vpip_actions - pfr_actions));

UPDATE player_stats_v1 SET aggression_factor = 1.0 * bets_and_raises / NULLIF(calls, 0);

-- All players are counted again, without reading their hands once more. VPIP and PFR then count hands, and no longer decisions.
INSERT OR REPLACE INTO preferences (key, value)
SELECT 'hands_reparse_cursor', IFNULL(MAX(id), 0) FROM hands
HAVING EXISTS (SELECT 1 FROM preferences WHERE key = 'hands_reparsed' AND value = 'v4');

DELETE FROM preferences WHERE key = 'hands_reparsed';
