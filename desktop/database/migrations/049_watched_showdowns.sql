-- 049_watched_showdowns.sql
-- Showdowns between others, which the player only watched, are none of his.
UPDATE sessions SET showdown_count = (
  SELECT COUNT(*) FROM hands WHERE session_id = sessions.id AND is_showdown = 1 AND hero_position IS NOT NULL
)
WHERE watched_count > 0;
