-- The version of the game that this world was last played with.
CREATE TABLE version (name TEXT NOT NULL) STRICT;
