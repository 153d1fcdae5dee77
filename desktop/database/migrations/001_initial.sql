-- 001_initial.sql
-- The five core tables, each column in its lasting place. Files of earlier versions keep their tables and get the
-- columns that they lack from the steps below. The service's ids are text: as numbers, long ones lose their digits.
CREATE TABLE IF NOT EXISTS sessions (
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  local_id TEXT NOT NULL UNIQUE,
  remote_id TEXT,
  filename TEXT NOT NULL,
  file_path TEXT,
  file_hash TEXT UNIQUE,
  title TEXT,
  room TEXT,
  game_type TEXT,
  stakes TEXT,
  hand_count INTEGER DEFAULT 0,
  vpip_hands INTEGER DEFAULT 0,
  hero_win_loss_bb REAL DEFAULT 0,
  vpip_pct REAL DEFAULT 0,
  pfr_pct REAL DEFAULT 0,
  three_bet_pct REAL DEFAULT 0,
  aggression REAL DEFAULT 0,
  session_start TEXT,
  session_end TEXT,
  milestones TEXT,
  analysis_summary TEXT,
  analysis_complete INTEGER DEFAULT 0,
  red_line_bb REAL DEFAULT 0,
  showdown_count INTEGER DEFAULT 0,
  sync_status TEXT DEFAULT 'pending',
  synced_at TEXT,
  created_at TEXT DEFAULT CURRENT_TIMESTAMP
);

CREATE TABLE IF NOT EXISTS hands (
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  local_id TEXT NOT NULL UNIQUE,
  remote_id TEXT,
  session_id INTEGER NOT NULL REFERENCES sessions (id) ON DELETE CASCADE,
  index_in_session INTEGER,
  raw_data TEXT NOT NULL,
  hand_id TEXT,
  room TEXT,
  timestamp TEXT,
  hero_position TEXT,
  hero_cards TEXT,
  hero_winning_bb REAL,
  total_pot_bb REAL,
  is_vpip INTEGER DEFAULT 0,
  is_pfr INTEGER DEFAULT 0,
  pot_type TEXT,
  effective_stack REAL,
  is_showdown INTEGER DEFAULT 0,
  is_favorite INTEGER DEFAULT 0,
  tags TEXT DEFAULT '[]',
  notes TEXT,
  is_rainbow INTEGER DEFAULT 0,
  is_two_tone INTEGER DEFAULT 0,
  is_monotone INTEGER DEFAULT 0,
  is_broadway INTEGER DEFAULT 0,
  is_paired INTEGER DEFAULT 0,
  is_three_of_a_kind INTEGER DEFAULT 0,
  highest_card TEXT,
  analysis_status TEXT DEFAULT 'pending',
  analyzed_at TEXT,
  created_at TEXT DEFAULT CURRENT_TIMESTAMP
);

CREATE TABLE IF NOT EXISTS hand_analysis (
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  hand_id INTEGER NOT NULL UNIQUE REFERENCES hands (id) ON DELETE CASCADE,
  headline TEXT,
  tldr TEXT,
  hand_score INTEGER CHECK (hand_score BETWEEN 0 AND 100),
  snapshots TEXT,
  mistakes TEXT,
  decision_point_indices TEXT,
  player_range_refs TEXT,
  analysis_source TEXT DEFAULT 'synced',
  chat_id TEXT,
  model_used TEXT,
  tokens_used INTEGER,
  generated_at TEXT,
  created_at TEXT DEFAULT CURRENT_TIMESTAMP
);

CREATE TABLE IF NOT EXISTS room_configs (
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  room_name TEXT NOT NULL UNIQUE,
  display_name TEXT NOT NULL,
  icon_name TEXT,
  folder_path TEXT,
  enabled INTEGER DEFAULT 1,
  auto_watch INTEGER DEFAULT 0,
  last_scanned_at TEXT,
  files_found INTEGER DEFAULT 0,
  hands_imported INTEGER DEFAULT 0,
  created_at TEXT DEFAULT CURRENT_TIMESTAMP
);

CREATE TABLE IF NOT EXISTS preferences (
  key TEXT PRIMARY KEY,
  value TEXT NOT NULL
);

CREATE INDEX IF NOT EXISTS idx_sessions_remote_id ON sessions (remote_id);
CREATE INDEX IF NOT EXISTS idx_sessions_file_hash ON sessions (file_hash);
CREATE INDEX IF NOT EXISTS idx_sessions_room ON sessions (room);
CREATE INDEX IF NOT EXISTS idx_sessions_sync_status ON sessions (sync_status);
CREATE INDEX IF NOT EXISTS idx_sessions_session_start ON sessions (session_start);
CREATE INDEX IF NOT EXISTS idx_sessions_created_at ON sessions (created_at);

CREATE INDEX IF NOT EXISTS idx_hands_remote_id ON hands (remote_id);
CREATE INDEX IF NOT EXISTS idx_hands_session_id ON hands (session_id);
CREATE INDEX IF NOT EXISTS idx_hands_hand_id ON hands (hand_id);
CREATE INDEX IF NOT EXISTS idx_hands_room ON hands (room);
CREATE INDEX IF NOT EXISTS idx_hands_timestamp ON hands (timestamp);
CREATE INDEX IF NOT EXISTS idx_hands_analysis_status ON hands (analysis_status);
CREATE INDEX IF NOT EXISTS idx_hands_is_vpip ON hands (is_vpip);
CREATE INDEX IF NOT EXISTS idx_hands_hero_position ON hands (hero_position);
CREATE INDEX IF NOT EXISTS idx_hands_pot_type ON hands (pot_type);
CREATE INDEX IF NOT EXISTS idx_hands_session_index ON hands (session_id, index_in_session);

CREATE INDEX IF NOT EXISTS idx_hand_analysis_hand_id ON hand_analysis (hand_id);
CREATE INDEX IF NOT EXISTS idx_hand_analysis_hand_score ON hand_analysis (hand_score);

CREATE INDEX IF NOT EXISTS idx_room_configs_enabled ON room_configs (enabled);
CREATE INDEX IF NOT EXISTS idx_room_configs_auto_watch ON room_configs (auto_watch);
