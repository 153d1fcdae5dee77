-- 005_add_chat_id.sql
ALTER TABLE hand_analysis ADD COLUMN chat_id TEXT;

CREATE INDEX IF NOT EXISTS idx_hand_analysis_chat_id ON hand_analysis (chat_id);
