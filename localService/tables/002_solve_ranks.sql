-- Solves wait by what they are for. What was urgent is what a player looks at (2), all else belongs to a session (1).
ALTER TABLE solves RENAME COLUMN is_urgent TO rank;
UPDATE solves SET rank = rank + 1 WHERE status <> 'ready'; -- solved ones are large, and wait no more
