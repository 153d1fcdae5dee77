-- 007_add_session_performance.sql
-- The session's figures for the performance chart.
ALTER TABLE sessions ADD COLUMN red_line_bb REAL DEFAULT 0;
ALTER TABLE sessions ADD COLUMN showdown_count INTEGER DEFAULT 0;
