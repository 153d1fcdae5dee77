-- What was drilled. A spot before the flop is stored whole. Later ones are told without what their solves say: those stay, too.
CREATE TABLE drill_spots (
  id TEXT PRIMARY KEY,
  user_id TEXT NOT NULL REFERENCES users,
  spot TEXT NOT NULL,       -- JSON
  solve_keys TEXT NOT NULL  -- JSON: one for each street since the flop
);
CREATE TABLE drill_attempts (
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  user_id TEXT NOT NULL REFERENCES users,
  spot_id TEXT NOT NULL UNIQUE REFERENCES drill_spots,
  created_at_ms INTEGER NOT NULL,
  concept TEXT NOT NULL,
  result TEXT NOT NULL,
  attempt TEXT NOT NULL     -- JSON
);
-- Days, months and concepts are counted from these alone.
CREATE INDEX drill_attempts_time ON drill_attempts (user_id, created_at_ms, concept, result);
CREATE INDEX drill_attempts_concept ON drill_attempts (user_id, concept, result);
CREATE TABLE coach_reads (
  user_id TEXT NOT NULL REFERENCES users,
  version INTEGER NOT NULL,
  generated_at_ms INTEGER NOT NULL,
  read TEXT NOT NULL,       -- JSON
  PRIMARY KEY (user_id, version)
);

-- Solved streets on which spots are dealt. The line stands for what the solver was asked, so one with other charts has another.
CREATE TABLE drill_boards (
  solve_key TEXT PRIMARY KEY REFERENCES solves,
  line TEXT NOT NULL,
  played TEXT NOT NULL,     -- on the streets before: "XBC/XX"
  drawn TEXT NOT NULL       -- JSON: the board, the codes that led there, the solves of all streets
);
CREATE INDEX drill_boards_line ON drill_boards (line, played);
