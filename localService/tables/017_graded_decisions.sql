-- A review didn't say on how many decisions its score rests, nor what they gave up.
UPDATE sessions SET review = json_set(
  review,
  '$.gradedDecisions', (
    SELECT ifnull(sum(analysis ->> '$.scoredDecisionCount'), 0) FROM studied_hands JOIN hands ON hands.id = hand_id
    WHERE studied_hands.session_id = sessions.id
  ),
  '$.lossBb', (
    SELECT total(misstep.value ->> '$.evLoss')
    FROM studied_hands JOIN hands ON hands.id = hand_id
    JOIN json_each('["$.mistakes","$.inaccuracies"]') AS list
    JOIN json_each(analysis, list.value) AS misstep
    WHERE studied_hands.session_id = sessions.id
  )
) WHERE review IS NOT NULL;
