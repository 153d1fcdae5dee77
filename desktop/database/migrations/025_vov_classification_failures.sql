-- 025_vov_classification_failures.sql
-- Hands that could not be classified, so that they are not tried again and again.
CREATE TABLE IF NOT EXISTS vov_classification_failures (
  hand_id INTEGER PRIMARY KEY,
  error TEXT,
  failed_at TEXT NOT NULL DEFAULT CURRENT_TIMESTAMP
);
