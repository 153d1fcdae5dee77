-- 041_unused_files.sql
-- Files of the player without a hand that only they have: other games, summaries, copies. Each as it was when it was read.
CREATE TABLE IF NOT EXISTS unused_files (
  path TEXT PRIMARY KEY,
  changed_at_ms REAL NOT NULL
) WITHOUT ROWID;
