-- 036_library_steps.sql
-- Results and stacks are sorted in steps now: the start makes these two anew. Cards are found without an index of their own.
DROP INDEX IF EXISTS idx_hands_by_result;
DROP INDEX IF EXISTS idx_hands_by_stack;
DROP INDEX IF EXISTS idx_hands_by_ranks;
