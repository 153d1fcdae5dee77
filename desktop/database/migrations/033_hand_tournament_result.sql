-- 033_hand_tournament_result.sql
-- What the hero took from a tournament in this hand, and whether it was his last.
ALTER TABLE hands ADD COLUMN hero_tourney_won REAL;
ALTER TABLE hands ADD COLUMN hero_finished INTEGER;

CREATE INDEX IF NOT EXISTS idx_hands_tourney_won ON hands (
  session_id, room, tournament_id, hand_id, hero_tourney_won, hero_finished
) WHERE hero_tourney_won IS NOT NULL;
CREATE INDEX IF NOT EXISTS idx_hands_tournament_key ON hands (session_id, room, tournament_id);
