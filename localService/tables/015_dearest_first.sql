-- Their headlines were about what had happened twice, however little it cost. They are written anew, from the grades of their hands.
UPDATE drill_sessions SET summary = NULL;
