-- Players whose e-mail login has moved to another player. Tokens that a change of password had ended stay ended.
CREATE TABLE yielded_login (
    player INTEGER PRIMARY KEY REFERENCES player ON DELETE CASCADE,
    generation INTEGER NOT NULL
) STRICT;
