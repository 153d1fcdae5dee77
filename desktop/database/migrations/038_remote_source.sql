-- Who gave an id of the service: one of its files, to an account. Another one gives the same ids to other sessions and hands.
ALTER TABLE sessions ADD COLUMN remote_source TEXT;
ALTER TABLE sittings ADD COLUMN remote_source TEXT;
ALTER TABLE hands ADD COLUMN remote_source TEXT;
ALTER TABLE hand_analysis ADD COLUMN remote_source TEXT;

-- The service has results of a study, or will have them, that are not stored here.
ALTER TABLE sessions ADD COLUMN results_due INTEGER NOT NULL DEFAULT 0;
ALTER TABLE sittings ADD COLUMN results_due INTEGER NOT NULL DEFAULT 0;
