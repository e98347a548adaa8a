-- The names of guilds, in the form in which look-alikes are equal.
CREATE TABLE guild_name (
    name TEXT PRIMARY KEY,
    guild INTEGER NOT NULL UNIQUE REFERENCES guild ON DELETE CASCADE
) STRICT, WITHOUT ROWID;

-- At most one application or invitation between a guild and a player.
CREATE TABLE guild_invitation (
    guild INTEGER NOT NULL REFERENCES guild ON DELETE CASCADE,
    player INTEGER NOT NULL REFERENCES player ON DELETE CASCADE,
    state INTEGER NOT NULL,
    time INTEGER NOT NULL,
    inviter TEXT NOT NULL,
    is_marked INTEGER NOT NULL,
    PRIMARY KEY (guild, player)
) STRICT, WITHOUT ROWID;

CREATE INDEX guild_invitation_player ON guild_invitation (player);

CREATE TABLE guild_log (
    entry INTEGER PRIMARY KEY AUTOINCREMENT,
    guild INTEGER NOT NULL REFERENCES guild ON DELETE CASCADE,
    time INTEGER NOT NULL,
    type INTEGER NOT NULL,
    parameters TEXT NOT NULL
) STRICT;

CREATE INDEX guild_log_guild ON guild_log (guild);
