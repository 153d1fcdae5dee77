-- 046_days_of_old_hands.sql
-- Old hands whose date was not understood stood under the day of their import: every stored hand is read again.
DELETE FROM preferences WHERE key IN ('hands_reparsed', 'hands_reparse_cursor');
