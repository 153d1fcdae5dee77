-- 037_deleted_files.sql
-- Files of the player whose hands he has deleted. They lie in his folder still, but must not come back by themselves.
CREATE TABLE IF NOT EXISTS deleted_files (
  path TEXT PRIMARY KEY,
  deleted_at_ms INTEGER NOT NULL
) WITHOUT ROWID;
