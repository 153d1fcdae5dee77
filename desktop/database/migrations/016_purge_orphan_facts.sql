-- 016_purge_orphan_facts.sql
-- Deleting a hand once left its facts behind.
DELETE FROM spot_fact_v1 WHERE hand_id NOT IN (SELECT id FROM hands);
DELETE FROM hand_fact_v1 WHERE hand_id NOT IN (SELECT id FROM hands);
