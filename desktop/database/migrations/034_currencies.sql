-- 034_currencies.sql
-- What a cash game is played for: money of different countries, or play chips, must never be added up.
ALTER TABLE sessions ADD COLUMN currency TEXT;
ALTER TABLE sittings ADD COLUMN currency TEXT;

UPDATE sessions SET currency = (
  SELECT CASE WHEN json_valid(raw_data) THEN raw_data ->> '$.header.currency' END
  FROM hands WHERE session_id = sessions.id
  ORDER BY id LIMIT 1
);

UPDATE sittings SET currency = (
  SELECT currency FROM sessions WHERE id = (SELECT session_id FROM hands WHERE sitting_id = sittings.id LIMIT 1)
);
