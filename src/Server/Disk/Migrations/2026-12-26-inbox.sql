-- Ids are never reused, so that a late request can't meet another letter.
CREATE TABLE inbox (
    message INTEGER PRIMARY KEY AUTOINCREMENT,
    player INTEGER NOT NULL REFERENCES player ON DELETE CASCADE,
    type INTEGER NOT NULL,
    time INTEGER NOT NULL,
    title BLOB NOT NULL,
    body BLOB NOT NULL,
    attachments TEXT NOT NULL,
    attachment_state INTEGER NOT NULL,
    is_read INTEGER NOT NULL
) STRICT;

CREATE INDEX inbox_player ON inbox (player);
