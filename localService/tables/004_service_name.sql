-- Every new file counts its ids from 1 again. By this name others know which file an id belongs to.
CREATE TABLE service (name TEXT NOT NULL);
INSERT INTO service VALUES (lower(hex(randomblob(16))));
