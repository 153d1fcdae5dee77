-- Hands in which nothing could be graded had a score of 100, and a session didn't say on how many hands its score rests.
UPDATE hands SET analysis = json_remove(analysis, '$.handScore', '$.studySummary.score')
WHERE analysis ->> '$.scoredDecisionCount' = 0;

UPDATE sessions SET review = json_set(
  review,
  '$.gradedHands', (
    SELECT count(*) FROM studied_hands JOIN hands ON hands.id = hand_id
    WHERE studied_hands.session_id = sessions.id AND analysis ->> '$.scoredDecisionCount' > 0
  ),
  '$.studiedHands', (SELECT count(*) FROM studied_hands WHERE session_id = sessions.id)
) WHERE review IS NOT NULL;
