-- 010_add_board_texture.sql
-- The flop's texture, taken from the stored records. A damaged record keeps its zeros.
ALTER TABLE hands ADD COLUMN is_rainbow INTEGER DEFAULT 0;
ALTER TABLE hands ADD COLUMN is_two_tone INTEGER DEFAULT 0;
ALTER TABLE hands ADD COLUMN is_monotone INTEGER DEFAULT 0;
ALTER TABLE hands ADD COLUMN is_broadway INTEGER DEFAULT 0;
ALTER TABLE hands ADD COLUMN is_paired INTEGER DEFAULT 0;
ALTER TABLE hands ADD COLUMN is_three_of_a_kind INTEGER DEFAULT 0;
ALTER TABLE hands ADD COLUMN highest_card TEXT;

UPDATE hands SET
  is_rainbow = (raw_data -> '$.info.isRainbow') IS 'true',
  is_two_tone = (raw_data -> '$.info.isTwoTones') IS 'true',
  is_monotone = (raw_data -> '$.info.isMonoTone') IS 'true',
  is_broadway = (raw_data -> '$.info.isBroadway') IS 'true',
  is_paired = (raw_data -> '$.info.isPaired') IS 'true',
  is_three_of_a_kind = (raw_data -> '$.info.isThreeOfAKind') IS 'true',
  highest_card = NULLIF(raw_data ->> '$.info.highestCard', '')
WHERE json_valid(raw_data);

CREATE INDEX IF NOT EXISTS idx_hands_highest_card ON hands (highest_card);
CREATE INDEX IF NOT EXISTS idx_hands_board_texture ON hands (is_rainbow, is_two_tone, is_monotone);
CREATE INDEX IF NOT EXISTS idx_hands_board_struct ON hands (is_broadway, is_paired);
