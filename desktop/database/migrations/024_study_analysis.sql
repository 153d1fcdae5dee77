-- 024_study_analysis.sql
-- How the hand was graded, or why it was not.
ALTER TABLE hand_analysis ADD COLUMN study TEXT;
