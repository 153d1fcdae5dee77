-- 003_add_milestones.sql
-- What the remote analysis says about a whole session.
ALTER TABLE sessions ADD COLUMN milestones TEXT;
ALTER TABLE sessions ADD COLUMN analysis_summary TEXT;
ALTER TABLE sessions ADD COLUMN analysis_complete INTEGER DEFAULT 0;
