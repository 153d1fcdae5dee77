-- 044_watched_hands.sql
-- Hands that the player only watched count in no rate.
ALTER TABLE sessions ADD COLUMN watched_count INTEGER NOT NULL DEFAULT 0;
ALTER TABLE sittings ADD COLUMN watched_count INTEGER NOT NULL DEFAULT 0;

UPDATE sessions SET
  watched_count = watched,
  vpip_pct = COALESCE(vpip_pct * hand_count / NULLIF(hand_count - watched, 0), 0),
  pfr_pct = COALESCE(pfr_pct * hand_count / NULLIF(hand_count - watched, 0), 0)
FROM (SELECT session_id, COUNT(*) AS watched FROM hands WHERE hero_position IS NULL GROUP BY session_id)
WHERE sessions.id = session_id AND watched_count = 0;

UPDATE sittings SET
  watched_count = watched,
  vpip_pct = COALESCE(vpip_pct * hand_count / NULLIF(hand_count - watched, 0), 0),
  pfr_pct = COALESCE(pfr_pct * hand_count / NULLIF(hand_count - watched, 0), 0)
FROM (SELECT sitting_id, COUNT(*) AS watched FROM hands WHERE hero_position IS NULL GROUP BY sitting_id) AS own
WHERE sittings.id = own.sitting_id AND watched_count = 0;
