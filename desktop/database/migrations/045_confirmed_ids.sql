-- 045_confirmed_ids.sql
-- Whose the ids of the service are was guessed from where they came from. From now on none counts before the service has said so.
INSERT INTO preferences (key, value)
  SELECT 'remote_source', '' WHERE EXISTS (SELECT 1 FROM hands WHERE remote_id > '')
    OR EXISTS (SELECT 1 FROM sessions WHERE remote_id > '') OR EXISTS (SELECT 1 FROM sittings WHERE remote_id > '')
  ON CONFLICT (key) DO UPDATE SET value = '';
DELETE FROM preferences WHERE key = 'first_remote_source';

-- Of these nobody can say any more what they were about.
DELETE FROM abandoned_studies;
DELETE FROM due_analyses WHERE remote_source IS NULL;
