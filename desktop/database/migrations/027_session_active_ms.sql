-- 027_session_active_ms.sql
-- Time at the tables: the pauses between hands, without those longer than half an hour.
ALTER TABLE sessions ADD COLUMN active_ms INTEGER;

UPDATE sessions SET active_ms = (
  SELECT COALESCE(SUM(gap_ms), 0)
  FROM (
    SELECT CAST(ROUND(1000 * (played_at - LAG(played_at) OVER (ORDER BY timestamp, id))) AS INTEGER) AS gap_ms
    FROM (SELECT id, timestamp, unixepoch(timestamp, 'subsec') AS played_at FROM hands WHERE session_id = sessions.id)
    WHERE played_at IS NOT NULL
  )
  WHERE gap_ms BETWEEN 1 AND 1800000
)
WHERE id IN (SELECT session_id FROM hands);
