-- Of what was studied before, some results may never have been taken.
UPDATE sessions SET results_due = 1 WHERE remote_id IS NOT NULL;
UPDATE sittings SET results_due = 1 WHERE remote_id IS NOT NULL;

-- Analyses of single hands that are under way.
CREATE TABLE IF NOT EXISTS due_analyses (
  request_id TEXT PRIMARY KEY,
  hand_id INTEGER NOT NULL REFERENCES hands (id) ON DELETE CASCADE,
  remote_source TEXT
);

-- Nobody waits for the study of a session that is gone. It is withdrawn as soon as the service can be reached.
CREATE TABLE IF NOT EXISTS abandoned_studies (remote_id TEXT NOT NULL, remote_source TEXT);
CREATE TRIGGER IF NOT EXISTS abandon_study_of_session AFTER DELETE ON sessions WHEN OLD.results_due = 1 AND OLD.remote_id IS NOT NULL
BEGIN
  INSERT INTO abandoned_studies VALUES (OLD.remote_id, OLD.remote_source);
END;
CREATE TRIGGER IF NOT EXISTS abandon_study_of_sitting AFTER DELETE ON sittings WHEN OLD.results_due = 1 AND OLD.remote_id IS NOT NULL
BEGIN
  INSERT INTO abandoned_studies VALUES (OLD.remote_id, OLD.remote_source);
END;
