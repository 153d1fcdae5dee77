-- A chat is about a hand or about a drilled spot. Turns and feedback hang on the chats, so they move along.
CREATE TABLE chats (
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  user_id TEXT NOT NULL REFERENCES users,
  hand_id INTEGER UNIQUE,
  spot_id TEXT UNIQUE REFERENCES drill_spots
);
INSERT INTO chats (id, user_id, hand_id) SELECT id, user_id, hand_id FROM coach_chats;

CREATE TABLE turns (
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  chat_id INTEGER NOT NULL REFERENCES chats,
  question TEXT NOT NULL,
  focus_index INTEGER,
  channel TEXT,
  status TEXT NOT NULL DEFAULT 'running',
  reply TEXT,
  asked_at TEXT NOT NULL
);
INSERT INTO turns SELECT id, chat_id, question, focus_index, channel, status, reply, asked_at FROM coach_turns;
CREATE TABLE feedback_on_replies (
  id INTEGER PRIMARY KEY,
  chat_id INTEGER NOT NULL REFERENCES chats,
  rating TEXT NOT NULL,
  comment TEXT,
  reply TEXT,
  sent_at TEXT NOT NULL
);
INSERT INTO feedback_on_replies SELECT id, chat_id, rating, comment, reply, sent_at FROM coach_feedback;

DROP TABLE coach_feedback;
DROP TABLE coach_turns;
DROP TABLE coach_chats;
ALTER TABLE chats RENAME TO coach_chats;
ALTER TABLE turns RENAME TO coach_turns;
ALTER TABLE feedback_on_replies RENAME TO coach_feedback;
CREATE INDEX coach_turns_chat ON coach_turns (chat_id);
