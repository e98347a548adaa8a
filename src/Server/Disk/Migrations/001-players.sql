CREATE TABLE player (
    id INTEGER PRIMARY KEY AUTOINCREMENT
) STRICT;

-- The secrets that devices and people sign in with are kept as hashes only.
CREATE TABLE login (
    kind TEXT NOT NULL,
    hash BLOB NOT NULL,
    player INTEGER NOT NULL REFERENCES player ON DELETE CASCADE,
    PRIMARY KEY (kind, hash)
) STRICT, WITHOUT ROWID;

-- One JSON document for each part of a player's state.
CREATE TABLE player_state (
    player INTEGER NOT NULL REFERENCES player ON DELETE CASCADE,
    domain TEXT NOT NULL,
    document TEXT NOT NULL,
    PRIMARY KEY (player, domain)
) STRICT;

CREATE INDEX player_name ON player_state (document ->> 'Name' COLLATE NOCASE) WHERE domain = 'profile';
CREATE VIEW profile AS
    SELECT player, document ->> 'Name' COLLATE NOCASE AS name, document ->> 'Level' AS level
    FROM player_state WHERE domain = 'profile';

CREATE TABLE item (
    player INTEGER NOT NULL REFERENCES player ON DELETE CASCADE,
    inventory_group INTEGER NOT NULL,
    id INTEGER NOT NULL,
    amount INTEGER NOT NULL,
    PRIMARY KEY (player, inventory_group, id)
) STRICT, WITHOUT ROWID;

-- What changing requests were answered: a repeated one is answered the same, and changes nothing more.
CREATE TABLE answer (
    player INTEGER NOT NULL REFERENCES player ON DELETE CASCADE,
    request_key INTEGER NOT NULL,
    request_hash BLOB NOT NULL,
    response BLOB NOT NULL,
    time INTEGER NOT NULL,
    PRIMARY KEY (player, request_key)
) STRICT;
