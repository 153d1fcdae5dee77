-- 014_fix_red_line_bb.sql
-- The red line counts every hand without showdown, the lost ones too.
UPDATE sessions SET red_line_bb = (
  SELECT COALESCE(SUM(hero_winning_bb), 0) FROM hands WHERE session_id = sessions.id AND is_showdown = 0
)
WHERE id IN (SELECT session_id FROM hands);
