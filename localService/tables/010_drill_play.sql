-- Whole hands, played against an opponent who plays as the solver does.
CREATE TABLE drill_sessions (
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  user_id TEXT NOT NULL REFERENCES users,
  config TEXT NOT NULL,     -- JSON, as it was sent
  started_at_ms INTEGER NOT NULL,
  seen_at_ms INTEGER NOT NULL,
  ended_at_ms INTEGER,
  summary TEXT              -- JSON, once nothing in it changes any more
);
CREATE INDEX drill_sessions_user ON drill_sessions (user_id, id);
-- A hand has its id before it is played. Among the hands of its player it lies once it is over.
CREATE TABLE drill_hands (
  hand_id INTEGER PRIMARY KEY,
  session_id INTEGER NOT NULL REFERENCES drill_sessions,
  status TEXT NOT NULL,     -- waiting, playing, over, graded, studied or failed
  hand TEXT NOT NULL,       -- JSON, with everybody's cards
  result TEXT               -- JSON, what became of it
);
CREATE INDEX drill_hands_session ON drill_hands (session_id, hand_id);
CREATE INDEX drill_hands_unstudied ON drill_hands (hand_id) WHERE status IN ('over', 'graded');
