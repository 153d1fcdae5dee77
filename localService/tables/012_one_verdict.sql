-- Some answers that the player had read to be in the mix counted as wrong. What he read holds.
UPDATE drill_attempts SET result = 'acceptable', attempt = json_set(attempt, '$.result', 'acceptable')
WHERE result = 'incorrect' AND attempt ->> '$.resultBanner' = 'In the Mix';

-- They are counted anew, from the grades that their hands have.
UPDATE drill_sessions SET summary = NULL;

-- An accuracy is no agreement, since the mix counts half in it, and a poor one is not solid.
UPDATE coach_reads SET read = json_set(
  read,
  '$.narrative.summary',
  replace(
    replace(read ->> '$.narrative.summary', 'agreed with the solver ', 'reached an accuracy of '), '% of the time.', '%.'
  ),
  '$.narrative.headline',
  replace(read ->> '$.narrative.headline', 'Solid all round, with room everywhere', 'There is room everywhere')
);
