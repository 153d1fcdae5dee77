-- By which rules the stored grades were made, and what is still to be judged by newer ones. It takes the place of the old prices.
ALTER TABLE service ADD COLUMN judgement_version INTEGER NOT NULL DEFAULT 0;
CREATE TABLE old_judgements (
  place INTEGER PRIMARY KEY,
  user_id TEXT NOT NULL REFERENCES users,
  kind TEXT NOT NULL,  -- hand, review or answer
  id INTEGER NOT NULL  -- of the hand, of its session or of the answered spot's attempt
);
DROP TABLE old_prices;

-- The review of a tournament began with the sum of its big blinds, which rise: "You won 74.2bb over 46 hands."
CREATE TEMP TABLE tournaments AS SELECT id FROM sessions WHERE figures ->> '$.heroWonBb' IS NOT NULL AND (
  SELECT record ->> '$.header.gametype' FROM hands WHERE session_id = sessions.id ORDER BY index_in_collection LIMIT 1
) <> 'cashgame';

UPDATE sessions SET figures = json_set(figures, '$.heroWonBb', NULL) WHERE id IN (SELECT id FROM temp.tournaments);
UPDATE sessions SET review = json_set(
  review, '$.summary', substr(review ->> '$.summary', instr(review ->> '$.summary', '. ') + 2)
)
WHERE id IN (SELECT id FROM temp.tournaments) AND EXISTS (
  SELECT 1 FROM (VALUES
    ('You won [0-9]*bb over [0-9]* hand*. *'),
    ('You lost [0-9]*bb over [0-9]* hand*. *'),
    ('You came out even over [0-9]* hand*. *')
  ) WHERE review ->> '$.summary' GLOB column1
);
DROP TABLE temp.tournaments;
