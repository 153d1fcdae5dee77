-- What the solver has said about hands, without its ranges: who goes over thousands of hands reads these rows alone.
CREATE TABLE graded_hands (
  hand_id INTEGER PRIMARY KEY REFERENCES hands ON DELETE CASCADE,
  user_id TEXT NOT NULL REFERENCES users,
  played_hand TEXT NOT NULL,
  played_on TEXT,  -- "2026-12-24"
  is_drilled INTEGER NOT NULL
);
CREATE INDEX graded_hands_played ON graded_hands (user_id, played_hand, hand_id);
CREATE INDEX graded_hands_days ON graded_hands (user_id, is_drilled, played_on);
CREATE TABLE mistakes (
  hand_id INTEGER NOT NULL REFERENCES graded_hands ON DELETE CASCADE,
  snapshot_index INTEGER NOT NULL,
  street TEXT NOT NULL,
  played TEXT NOT NULL,  -- both are codes of the solve's menu
  best TEXT NOT NULL,
  severity REAL NOT NULL,
  loss_bb REAL NOT NULL,
  pot_type TEXT NOT NULL,
  faces TEXT,            -- bet or raise
  hero_cards TEXT NOT NULL,
  board TEXT NOT NULL,
  PRIMARY KEY (hand_id, snapshot_index)
) WITHOUT ROWID;

-- How both are read from what is stored with a hand.
CREATE VIEW gradings AS
SELECT id AS hand_id, user_id, played_hand,
  date(record ->> '$.header.timestamp' / 1000, 'unixepoch', 'localtime') AS played_on,
  coalesce(record ->> '$.source', '') = 'drill-play' AS is_drilled
FROM hands WHERE analysis ->> '$.scoredDecisionCount' > 0;

CREATE VIEW graded_mistakes AS
SELECT hand_id, snapshot_index, street, played, best, severity, loss_bb, pot_type,
  CASE WHEN situation ->> '$.potOdds.isFacingRaise' THEN 'raise' WHEN situation ->> '$.potOdds.isFacingBet' THEN 'bet' END AS faces,
  hero_cards, (SELECT coalesce(group_concat(value, ''), '') FROM json_each(situation, '$.board')) AS board
FROM (
  SELECT hands.id AS hand_id,
    misstep.value ->> 'snapshotIndex' AS snapshot_index,
    lower(misstep.value ->> 'street') AS street,
    misstep.value ->> 'playedActionId' AS played,
    misstep.value ->> 'bestActionId' AS best,
    misstep.value ->> 'severity' AS severity,
    misstep.value ->> 'evLoss' AS loss_bb,
    coalesce(record ->> '$.info.potType', 'varied') AS pot_type,
    concat(record ->> '$.preflopSummary.cards.card1', record ->> '$.preflopSummary.cards.card2') AS hero_cards,
    analysis -> format('$.snapshots[%d].snapshotInput', misstep.value ->> 'snapshotIndex') AS situation
  FROM hands, json_each(analysis, '$.mistakes') AS misstep
  WHERE analysis ->> '$.scoredDecisionCount' > 0
    -- A drill plays up to its decision by itself.
    AND analysis ->> format('$.studyDecisions[%d].autoPlayed', misstep.value ->> 'snapshotIndex') IS NOT 1
);

INSERT INTO graded_hands SELECT * FROM gradings;
INSERT OR IGNORE INTO mistakes SELECT * FROM graded_mistakes;

-- Which hands a player has marked as looked at, however often they are stored.
CREATE TABLE reviewed_hands (
  user_id TEXT NOT NULL REFERENCES users,
  played_hand TEXT NOT NULL,
  reviewed_at TEXT NOT NULL,
  PRIMARY KEY (user_id, played_hand)
) WITHOUT ROWID;
