-- 043_ungraded_hands.sql
-- Hands in which the solver could grade nothing had got a score of 100.
UPDATE hand_analysis SET hand_score = NULL
WHERE hand_score IS NOT NULL AND json_valid(study) AND study ->> '$.scoredDecisionCount' = 0;
