-- What a player thinks of another's island: 1 likes it, -1 doesn't, 0 has taken that back.
CREATE TABLE social (
    target INTEGER NOT NULL REFERENCES player ON DELETE CASCADE,
    player INTEGER NOT NULL REFERENCES player ON DELETE CASCADE,
    attitude INTEGER NOT NULL,
    PRIMARY KEY (target, player)
) STRICT, WITHOUT ROWID;

CREATE INDEX social_player ON social (player);
