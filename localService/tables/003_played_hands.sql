-- A hand can be stored alone, with its night, and again when that has grown: all of these are one played hand. Its number tells
-- it apart in its room, or in its tournament. What was told in words has none, so each telling is a hand of its own.
-- Found through its index this is quick; whoever reads it from the row itself has the whole record read.
ALTER TABLE hands ADD COLUMN played_hand TEXT AS (
  CASE
    WHEN record ->> '$.header.room' = 'told' OR coalesce(record ->> '$.header.handid', '') = '' THEN id
    ELSE concat_ws(
      ' ',
      record ->> '$.header.room',
      iif(record ->> '$.header.gametype' = 'tournament', record ->> '$.header.gameno', NULL),
      record ->> '$.header.handid'
    )
  END
) VIRTUAL;
CREATE INDEX hands_played ON hands (user_id, played_hand);
