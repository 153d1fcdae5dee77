-- 055_deleted_file_sizes.sql
-- A backup marks the files that it has read, and so they look changed. New hands make a file longer.
ALTER TABLE deleted_files ADD COLUMN size INTEGER;
