-- 017_add_source_file_path.sql
-- A tracker's export holds many sessions: each is cut out, and remembers the file that it came from.
ALTER TABLE sessions ADD COLUMN source_file_path TEXT;

CREATE INDEX IF NOT EXISTS idx_sessions_source_file_path ON sessions (source_file_path);
