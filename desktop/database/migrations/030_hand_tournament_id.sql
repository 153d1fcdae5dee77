-- 030_hand_tournament_id.sql
-- The tournament's number, taken from the stored records. CASE keeps the reading of a damaged record from failing all.
ALTER TABLE hands ADD COLUMN tournament_id TEXT;

UPDATE hands SET tournament_id = CAST(raw_data ->> '$.header.gameno' AS TEXT)
WHERE session_id IN (SELECT id FROM sessions WHERE COALESCE(game_type, 'cashgame') <> 'cashgame')
  AND CASE WHEN json_valid(raw_data) THEN raw_data ->> '$.header.gametype' END = 'tournament';
