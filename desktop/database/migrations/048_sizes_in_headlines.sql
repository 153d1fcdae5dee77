-- 048_sizes_in_headlines.sql
-- Headlines said of a bet that the solver seldom plays it, where they had looked at its size alone.
UPDATE hand_analysis SET headline = replace(replace(headline, 'your bet on', 'your bet size on'), 'your raise on', 'your raise size on')
WHERE headline LIKE 'The solver seldom plays your %';
