-- 050_graded_decisions.sql
-- A review didn't say on how many decisions its score rests, nor what they gave up. Where its hands don't either, it stays unknown.
CREATE TEMP VIEW graded_hands AS SELECT
  session_id, sitting_id, study ->> '$.scoredDecisionCount' AS decisions,
  (SELECT total(value ->> '$.evLoss') FROM json_each(iif(json_valid(mistakes), mistakes, '[]'))) +
  (SELECT total(value ->> '$.evLoss') FROM json_each(study, '$.inaccuracies')) AS loss_bb
FROM hand_analysis JOIN hands ON hands.id = hand_analysis.hand_id
WHERE json_valid(study) AND study ->> '$.scoredDecisionCount' > 0;

UPDATE sessions SET analysis_summary = json_set(
  analysis_summary, '$.gradedDecisions', graded.decisions, '$.lossBb', graded.loss_bb
)
FROM (SELECT session_id AS id, sum(decisions) AS decisions, sum(loss_bb) AS loss_bb FROM graded_hands GROUP BY session_id) AS graded
WHERE graded.id = sessions.id AND json_valid(analysis_summary) AND analysis_summary ->> '$.sessionScore' IS NOT NULL;

UPDATE sittings SET analysis_summary = json_set(
  analysis_summary, '$.gradedDecisions', graded.decisions, '$.lossBb', graded.loss_bb
)
FROM (SELECT sitting_id AS id, sum(decisions) AS decisions, sum(loss_bb) AS loss_bb FROM graded_hands GROUP BY sitting_id) AS graded
WHERE graded.id = sittings.id AND json_valid(analysis_summary) AND analysis_summary ->> '$.sessionScore' IS NOT NULL;

DROP VIEW temp.graded_hands;
