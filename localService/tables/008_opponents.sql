-- What the sender of a single hand knows of its players, as JSON. For the hands of a session it stands there.
ALTER TABLE hands ADD COLUMN villain_profiles TEXT;
