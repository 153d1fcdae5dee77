-- Some answers that the player had read to be in the mix counted as wrong. What he read holds.
UPDATE drill_attempts SET result = 'acceptable', attempt = json_set(attempt, '$.result', 'acceptable')
WHERE result = 'incorrect' AND attempt ->> '$.resultBanner' = 'In the Mix';

-- They are counted anew, from the grades that their hands have.
UPDATE drill_sessions SET summary = NULL;
