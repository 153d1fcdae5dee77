-- Who plays on after midnight still plays the same evening: a day of play ends at six in the morning.
DROP VIEW gradings;
CREATE VIEW gradings AS
SELECT id AS hand_id, user_id, played_hand,
  date(record ->> '$.header.timestamp' / 1000 - 6 * 3600, 'unixepoch', 'localtime') AS played_on,
  coalesce(record ->> '$.source', '') = 'drill-play' AS is_drilled
FROM hands WHERE analysis ->> '$.scoredDecisionCount' > 0;

UPDATE graded_hands SET played_on = (
  SELECT date(record ->> '$.header.timestamp' / 1000 - 6 * 3600, 'unixepoch', 'localtime') FROM hands WHERE id = hand_id
);
