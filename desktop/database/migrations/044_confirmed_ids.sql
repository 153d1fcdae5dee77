-- 044_confirmed_ids.sql
-- Whose the ids of the service are was guessed from where they came from. Now the service is asked about each, once it can be reached.
UPDATE sessions SET remote_source = NULL WHERE remote_id > '';
UPDATE sittings SET remote_source = NULL WHERE remote_id > '';
UPDATE hands SET remote_source = NULL WHERE remote_id > '';
UPDATE hand_analysis SET remote_source = NULL WHERE chat_id > '';
INSERT INTO preferences (key, value) VALUES ('remote_source', '') ON CONFLICT (key) DO UPDATE SET value = '';
DELETE FROM preferences WHERE key = 'first_remote_source' OR (
  key = 'remote_source' AND NOT EXISTS (SELECT 1 FROM hands WHERE remote_id > '')
    AND NOT EXISTS (SELECT 1 FROM sessions WHERE remote_id > '')
    AND NOT EXISTS (SELECT 1 FROM sittings WHERE remote_id > '')
);

-- Of these nobody can say any more what they were about.
DELETE FROM abandoned_studies;
DELETE FROM due_analyses WHERE remote_source IS NULL;
