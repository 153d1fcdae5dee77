-- 004_analysis_source.sql
-- An analysis of a hand that the service keeps, or of one that was sent to it as text.
ALTER TABLE hand_analysis ADD COLUMN analysis_source TEXT DEFAULT 'synced';

CREATE INDEX IF NOT EXISTS idx_hand_analysis_source ON hand_analysis (analysis_source);
