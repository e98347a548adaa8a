-- The names that players chose, in the form in which look-alikes are equal.
CREATE TABLE taken_name (
    name TEXT PRIMARY KEY,
    player INTEGER NOT NULL UNIQUE REFERENCES player ON DELETE CASCADE
) STRICT, WITHOUT ROWID;
