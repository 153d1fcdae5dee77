-- 022_session_play_bounds.sql
-- When a session was really played: its file may have been copied days later.
ALTER TABLE sessions ADD COLUMN play_start TEXT;
ALTER TABLE sessions ADD COLUMN play_end TEXT;

UPDATE sessions SET
  play_start = (SELECT MIN(timestamp) FROM hands WHERE session_id = sessions.id),
  play_end = (SELECT MAX(timestamp) FROM hands WHERE session_id = sessions.id)
WHERE id IN (SELECT session_id FROM hands);
