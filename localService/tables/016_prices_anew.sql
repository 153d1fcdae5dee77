-- Answers from before sizes had a price of their own: an all-in cost what the nearest small bet did. The service takes one after the
-- other and prices it anew from its solve.
CREATE TABLE old_prices (attempt_id INTEGER PRIMARY KEY REFERENCES drill_attempts);
INSERT INTO old_prices SELECT id FROM drill_attempts;
-- Plans follow, unless somebody has begun them.
UPDATE training_plans SET is_early = 1 WHERE user_id IN (SELECT user_id FROM drill_attempts);

-- What the coach reads follows from the answers, whatever became of them since.
ALTER TABLE coach_reads DROP COLUMN read;

-- An all-in was near to whatever the solver bets. Sessions are counted anew, from the grades that their hands have.
UPDATE drill_sessions SET summary = NULL;
