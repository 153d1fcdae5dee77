-- 028_session_collections.sql
-- Hand-picked hands of many days, kept together. They belong to no sitting.
ALTER TABLE sessions ADD COLUMN is_collection INTEGER NOT NULL DEFAULT 0;
ALTER TABLE sessions ADD COLUMN collection_stakes TEXT;
