-- Where the numbers begin. The first files have none, and have all of these tables: to them nothing happens here.

-- Who signs in, and what belongs to his account.
CREATE TABLE IF NOT EXISTS users (id TEXT PRIMARY KEY, name TEXT NOT NULL, created_at TEXT NOT NULL);
CREATE TABLE IF NOT EXISTS access_tokens (
  hash TEXT PRIMARY KEY, user_id TEXT NOT NULL REFERENCES users, until_ms INTEGER NOT NULL
);
CREATE TABLE IF NOT EXISTS refresh_tokens (
  hash TEXT PRIMARY KEY, user_id TEXT NOT NULL REFERENCES users, client_id TEXT NOT NULL
);
CREATE TABLE IF NOT EXISTS preferences (
  user_id TEXT NOT NULL REFERENCES users, key TEXT NOT NULL, value TEXT NOT NULL, PRIMARY KEY (user_id, key)
);
CREATE TABLE IF NOT EXISTS feedback (
  id INTEGER PRIMARY KEY, user_id TEXT REFERENCES users, subject TEXT, message TEXT NOT NULL, sent_at TEXT NOT NULL
);

-- What was told on each channel.
CREATE TABLE IF NOT EXISTS events (
  id INTEGER PRIMARY KEY, channel TEXT NOT NULL, event TEXT NOT NULL, data TEXT NOT NULL, at_ms INTEGER NOT NULL
);
CREATE INDEX IF NOT EXISTS events_channel ON events (channel, id);

CREATE TABLE IF NOT EXISTS solves (
  key TEXT PRIMARY KEY,
  status TEXT NOT NULL,
  is_urgent INTEGER NOT NULL,
  asked_at_ms INTEGER NOT NULL,
  problem TEXT,        -- only while it waits
  error TEXT,          -- JSON: code and message
  artifact BLOB,       -- zipped JSON text
  artifact_bytes INTEGER
);
CREATE INDEX IF NOT EXISTS solves_waiting ON solves (is_urgent DESC, asked_at_ms) WHERE status = 'queued';
-- A flop can stand in for another one with the same name, when the stacks are near enough.
CREATE TABLE IF NOT EXISTS solved_flops (
  spot TEXT NOT NULL, stack_chips INTEGER NOT NULL, solve_key TEXT NOT NULL REFERENCES solves,
  PRIMARY KEY (spot, stack_chips, solve_key)
);

CREATE TABLE IF NOT EXISTS hands (
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  user_id TEXT NOT NULL REFERENCES users,
  session_id INTEGER,
  index_in_collection INTEGER NOT NULL,
  created_at TEXT NOT NULL,
  record TEXT NOT NULL,
  analysis TEXT,
  study TEXT
);
CREATE INDEX IF NOT EXISTS hands_session ON hands (session_id, index_in_collection);
CREATE TABLE IF NOT EXISTS told_hands (hand_id INTEGER PRIMARY KEY REFERENCES hands, told TEXT NOT NULL);
CREATE TABLE IF NOT EXISTS analysis_requests (
  request_id TEXT PRIMARY KEY, hand_id INTEGER NOT NULL REFERENCES hands, keeps_figures INTEGER NOT NULL
);

CREATE TABLE IF NOT EXISTS sessions (
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  user_id TEXT NOT NULL REFERENCES users,
  file TEXT NOT NULL,  -- JSON: what its sender says about it
  status TEXT NOT NULL DEFAULT 'uploaded',
  error TEXT,
  upload TEXT,
  figures TEXT,  -- JSON, like all that follows but the study
  villain_profiles TEXT,
  study_status TEXT,
  study_asked_ms INTEGER,
  review TEXT,
  milestones TEXT
);
CREATE TABLE IF NOT EXISTS studied_hands (
  hand_id INTEGER PRIMARY KEY REFERENCES hands,
  session_id INTEGER NOT NULL REFERENCES sessions,
  status TEXT NOT NULL DEFAULT 'queued',
  phase TEXT
);
CREATE INDEX IF NOT EXISTS studied_hands_session ON studied_hands (session_id, status);

CREATE TABLE IF NOT EXISTS coach_chats (
  id INTEGER PRIMARY KEY AUTOINCREMENT, user_id TEXT NOT NULL REFERENCES users, hand_id INTEGER NOT NULL UNIQUE
);
CREATE TABLE IF NOT EXISTS coach_turns (
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  chat_id INTEGER NOT NULL REFERENCES coach_chats,
  question TEXT NOT NULL,
  focus_index INTEGER,
  channel TEXT,
  status TEXT NOT NULL DEFAULT 'running',
  reply TEXT,
  asked_at TEXT NOT NULL
);
CREATE INDEX IF NOT EXISTS coach_turns_chat ON coach_turns (chat_id);
CREATE TABLE IF NOT EXISTS coach_feedback (
  id INTEGER PRIMARY KEY,
  chat_id INTEGER NOT NULL REFERENCES coach_chats,
  rating TEXT NOT NULL,
  comment TEXT,
  reply TEXT,
  sent_at TEXT NOT NULL
);
