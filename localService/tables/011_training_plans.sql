-- When a played hand was graded for the first time. However often it is stored and graded again, its mistakes are no newer.
CREATE TABLE first_gradings (
  user_id TEXT NOT NULL REFERENCES users,
  played_hand TEXT NOT NULL,
  graded_at_ms INTEGER NOT NULL,
  PRIMARY KEY (user_id, played_hand)
) WITHOUT ROWID;
CREATE INDEX first_gradings_time ON first_gradings (user_id, graded_at_ms);
INSERT INTO first_gradings SELECT DISTINCT user_id, played_hand, 0 FROM graded_hands;

-- A plan stays as it was made. How far its player is, his drilled hands say.
CREATE TABLE training_plans (
  id INTEGER PRIMARY KEY,
  user_id TEXT NOT NULL REFERENCES users,
  made_at_ms INTEGER NOT NULL,
  is_early INTEGER NOT NULL,  -- made while a session was studied
  plan TEXT NOT NULL          -- JSON
);
CREATE INDEX training_plans_user ON training_plans (user_id, id);
