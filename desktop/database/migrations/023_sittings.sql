-- 023_sittings.sql
-- A run of cash hands at one room and stake, over any number of tables. The hands say which sitting they belong to; a
-- session names the one that holds most of its hands.
CREATE TABLE IF NOT EXISTS sittings (
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  room TEXT,
  stakes TEXT,
  day_key TEXT,
  session_start TEXT,
  session_end TEXT,
  hand_count INTEGER DEFAULT 0,
  hero_win_loss_bb REAL DEFAULT 0,
  table_count INTEGER DEFAULT 0,
  active_ms INTEGER DEFAULT 0,
  vpip_hands INTEGER DEFAULT 0,
  vpip_pct REAL DEFAULT 0,
  pfr_pct REAL DEFAULT 0,
  three_bet_pct REAL DEFAULT 0,
  aggression REAL DEFAULT 0,
  remote_id TEXT,
  title TEXT,
  analysis_summary TEXT,
  milestones TEXT,
  analysis_complete INTEGER DEFAULT 0,
  sync_status TEXT DEFAULT 'pending',
  synced_at TEXT,
  created_at TEXT NOT NULL DEFAULT CURRENT_TIMESTAMP
);

ALTER TABLE sessions ADD COLUMN sitting_id INTEGER;
ALTER TABLE hands ADD COLUMN sitting_id INTEGER;

CREATE INDEX IF NOT EXISTS idx_sessions_sitting_id ON sessions (sitting_id);
CREATE INDEX IF NOT EXISTS idx_hands_sitting_id ON hands (sitting_id);
CREATE INDEX IF NOT EXISTS idx_sittings_bucket ON sittings (day_key, room, stakes);
