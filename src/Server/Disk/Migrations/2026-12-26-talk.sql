-- A message belongs to a guild or to two players, and goes with any of them. Ids are never reused.
CREATE TABLE chat_message (
    message INTEGER PRIMARY KEY AUTOINCREMENT,
    room TEXT NOT NULL,
    sender INTEGER NOT NULL REFERENCES player ON DELETE CASCADE,
    receiver INTEGER REFERENCES player ON DELETE CASCADE,
    guild INTEGER REFERENCES guild ON DELETE CASCADE,
    time INTEGER NOT NULL,
    text TEXT NOT NULL
) STRICT;

CREATE INDEX chat_message_room ON chat_message (room, message);
CREATE INDEX chat_message_sender ON chat_message (sender, time);
CREATE INDEX chat_message_receiver ON chat_message (receiver) WHERE receiver IS NOT NULL;
CREATE INDEX chat_message_guild ON chat_message (guild) WHERE guild IS NOT NULL;
