-- What came after what: hands that were graded for the first time, answered spots, drills and plans. The clock may be wrong for a
-- while, so no time says it.
CREATE TABLE practice_steps (
  place INTEGER PRIMARY KEY,
  user_id TEXT NOT NULL REFERENCES users,
  kind TEXT NOT NULL,  -- grading, answer, drill or plan
  name NOT NULL        -- the played hand, or the id
);
CREATE INDEX practice_steps_name ON practice_steps (user_id, kind, name);

INSERT INTO practice_steps (user_id, kind, name) SELECT user_id, kind, name FROM (
  SELECT user_id, 'grading' AS kind, played_hand AS name, graded_at_ms AS at_ms FROM first_gradings
  UNION ALL SELECT user_id, 'answer', id, created_at_ms FROM drill_attempts
  UNION ALL SELECT user_id, 'drill', id, started_at_ms FROM drill_sessions
  UNION ALL SELECT user_id, 'plan', id, made_at_ms FROM training_plans
) ORDER BY at_ms;

CREATE TRIGGER grading_step AFTER INSERT ON first_gradings
BEGIN INSERT INTO practice_steps (user_id, kind, name) VALUES (NEW.user_id, 'grading', NEW.played_hand); END;
CREATE TRIGGER answer_step AFTER INSERT ON drill_attempts
BEGIN INSERT INTO practice_steps (user_id, kind, name) VALUES (NEW.user_id, 'answer', NEW.id); END;
CREATE TRIGGER drill_step AFTER INSERT ON drill_sessions
BEGIN INSERT INTO practice_steps (user_id, kind, name) VALUES (NEW.user_id, 'drill', NEW.id); END;
CREATE TRIGGER plan_step AFTER INSERT ON training_plans
BEGIN INSERT INTO practice_steps (user_id, kind, name) VALUES (NEW.user_id, 'plan', NEW.id); END;
