-- 029_no_action_fact.sql
-- Players who were dealt in but had nothing to decide. Their hands count too.
CREATE TABLE IF NOT EXISTS no_action_fact_v1 (
  hand_id INTEGER NOT NULL REFERENCES hand_fact_v1 (hand_id) ON DELETE CASCADE,
  session_id INTEGER NOT NULL,
  ts INTEGER NOT NULL,
  actor_name TEXT NOT NULL,
  actor_is_hero INTEGER NOT NULL DEFAULT 0,
  result_bb_x100 INTEGER NOT NULL DEFAULT 0,
  PRIMARY KEY (hand_id, actor_name)
);

CREATE INDEX IF NOT EXISTS idx_naf_actor ON no_action_fact_v1 (actor_name);
