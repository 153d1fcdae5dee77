-- Earlier versions gave ids again after an older copy of the file was put back. Such files have one name and different ids: now each
-- gets a name of its own.
UPDATE service SET name = lower(hex(randomblob(16)));
