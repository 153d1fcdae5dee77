-- 020_analyze_spot_fact.sql
-- Without statistics the planner takes an index on a flag for a good one. A sample of each index is enough: reading them
-- whole takes most of a minute in a large file.
PRAGMA analysis_limit = 1000;
ANALYZE spot_fact_v1;
ANALYZE hand_fact_v1;
ANALYZE player_stats_v1;
ANALYZE sessions;
