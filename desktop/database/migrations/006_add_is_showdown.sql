-- 006_add_is_showdown.sql
ALTER TABLE hands ADD COLUMN is_showdown INTEGER DEFAULT 0;

CREATE INDEX IF NOT EXISTS idx_hands_is_showdown ON hands (is_showdown);
