-- 040_session_days.sql
-- A session stands under the day on which its own hands were played. Its file may repeat those of other sessions.
UPDATE sessions SET session_start = play_start, session_end = play_end WHERE play_start IS NOT NULL;
