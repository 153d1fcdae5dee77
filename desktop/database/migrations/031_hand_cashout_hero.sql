-- 031_hand_cashout_hero.sql
-- The hero's name where he cashed out of the hand. Only a line that begins with his name proves it.
ALTER TABLE hands ADD COLUMN cashout_hero TEXT;

UPDATE hands SET cashout_hero = (
  SELECT player.value ->> '$.name'
  FROM json_each(raw_data, '$.playerChips') AS player
  WHERE player.value ->> '$.hero'
    AND EXISTS (
      SELECT 1
      FROM (VALUES (' cashed out the hand for '), (': Receives Cashout ('), (': Pays Cashout Risk (')) AS phrase
      WHERE INSTR(raw_data ->> '$.raw.original', CHAR(10) || (player.value ->> '$.name') || phrase.column1)
    )
  ORDER BY player.key
  LIMIT 1
)
WHERE json_valid(raw_data)
  AND (
    INSTR(raw_data, 'cashed out the hand for ')
    OR INSTR(raw_data, 'Receives Cashout (')
    OR INSTR(raw_data, 'Pays Cashout Risk (')
  );

CREATE INDEX IF NOT EXISTS idx_hands_cashout_hero ON hands (cashout_hero) WHERE cashout_hero IS NOT NULL;
