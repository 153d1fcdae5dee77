-- 035_library_orders.sql
-- The hand library has an index for each of its orders now, made at the start with the others that reads depend on.
DROP INDEX IF EXISTS idx_hands_library;
