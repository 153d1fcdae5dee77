-- 052_tournament_reviews.sql
-- The review of a tournament began with the sum of its big blinds, which rise: "You won 74.2bb over 46 hands."
UPDATE sessions SET analysis_summary = json_set(
  analysis_summary, '$.summary',
  substr(analysis_summary ->> '$.summary', instr(analysis_summary ->> '$.summary', '. ') + 2)
)
WHERE (game_type LIKE '%mtt%' OR game_type LIKE '%tournament%' OR game_type LIKE '%sng%')
  AND EXISTS (
    SELECT 1 FROM (VALUES
      ('You won [0-9]*bb over [0-9]* hand*. *'),
      ('You lost [0-9]*bb over [0-9]* hand*. *'),
      ('You came out even over [0-9]* hand*. *')
    ) WHERE iif(json_valid(analysis_summary), analysis_summary ->> '$.summary', '') GLOB column1
  );
