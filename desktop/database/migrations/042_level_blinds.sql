-- 042_level_blinds.sql
-- partypoker's tournaments may name the blinds with the level alone: every stored hand is read again.
DELETE FROM preferences WHERE key IN ('hands_reparsed', 'hands_reparse_cursor');
