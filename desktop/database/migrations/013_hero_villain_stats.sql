-- 013_hero_villain_stats.sql
-- How the hero fared against each opponent, for each room.
CREATE TABLE IF NOT EXISTS hero_vs_villain_stats_v1 (
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  villain_name TEXT NOT NULL,
  room_id INTEGER NOT NULL,
  shared_hands INTEGER NOT NULL DEFAULT 0,
  hero_net_bb_x100 INTEGER NOT NULL DEFAULT 0,
  interactive_hands INTEGER NOT NULL DEFAULT 0,
  interactive_hero_net_bb_x100 INTEGER NOT NULL DEFAULT 0,
  first_seen_ts INTEGER,
  last_seen_ts INTEGER,
  updated_at TEXT DEFAULT CURRENT_TIMESTAMP,
  UNIQUE (villain_name, room_id)
);

CREATE INDEX IF NOT EXISTS idx_hv_shared_hands ON hero_vs_villain_stats_v1 (shared_hands DESC);
CREATE INDEX IF NOT EXISTS idx_hv_interactive_hands ON hero_vs_villain_stats_v1 (interactive_hands DESC);
CREATE INDEX IF NOT EXISTS idx_hv_room_villain ON hero_vs_villain_stats_v1 (room_id, villain_name);
CREATE INDEX IF NOT EXISTS idx_hv_last_seen ON hero_vs_villain_stats_v1 (last_seen_ts DESC);
