-- 054_decisions_counted.sql
-- VPIP and PFR count decisions, and the aggression factor those of every street. So all players are counted again, without reading
-- their hands once more. Where hands are still being read again, that goes on, and the players follow.
INSERT OR REPLACE INTO preferences (key, value)
SELECT 'hands_reparse_cursor', IFNULL(MAX(id), 0) FROM hands
HAVING EXISTS (SELECT 1 FROM preferences WHERE key = 'hands_reparsed' AND value = 'v4');

DELETE FROM preferences WHERE key = 'hands_reparsed';
