-- Addresses are encrypted, the same one always alike: only who has the key in another file finds or reads one.
CREATE TABLE email_login (
    player INTEGER PRIMARY KEY REFERENCES player ON DELETE CASCADE,
    address BLOB NOT NULL UNIQUE,
    password BLOB NOT NULL,
    verification_wish INTEGER NOT NULL DEFAULT 0
) STRICT;

-- Whom a device has left for another player, and whom nothing else would bring back.
CREATE TABLE left_player (
    device BLOB NOT NULL,
    player INTEGER NOT NULL REFERENCES player ON DELETE CASCADE,
    PRIMARY KEY (device, player)
) STRICT, WITHOUT ROWID;

DROP VIEW profile;
CREATE VIEW profile AS
    SELECT player, document ->> 'Name' COLLATE NOCASE AS name, document ->> 'Level' AS level,
        document ->> 'Picture' AS picture, document ->> 'Frame' AS frame, document ->> 'Country' AS country
    FROM player_state WHERE domain = 'profile';
