-- 002_add_favorites_and_tags.sql
-- The player's own marks on a hand.
ALTER TABLE hands ADD COLUMN is_favorite INTEGER DEFAULT 0;
ALTER TABLE hands ADD COLUMN tags TEXT DEFAULT '[]';
ALTER TABLE hands ADD COLUMN notes TEXT;

CREATE INDEX IF NOT EXISTS idx_hands_is_favorite ON hands (is_favorite);
