-- Guilds and the world own documents and items in the same form as players.
CREATE TABLE guild (
    id INTEGER PRIMARY KEY AUTOINCREMENT
) STRICT;

CREATE TABLE guild_state (
    guild INTEGER NOT NULL REFERENCES guild ON DELETE CASCADE,
    domain TEXT NOT NULL,
    document TEXT NOT NULL,
    PRIMARY KEY (guild, domain)
) STRICT;

CREATE TABLE guild_item (
    guild INTEGER NOT NULL REFERENCES guild ON DELETE CASCADE,
    inventory_group INTEGER NOT NULL,
    id INTEGER NOT NULL,
    amount INTEGER NOT NULL,
    PRIMARY KEY (guild, inventory_group, id)
) STRICT, WITHOUT ROWID;

CREATE TABLE world_state (
    world INTEGER NOT NULL CHECK (world = 1),
    domain TEXT NOT NULL,
    document TEXT NOT NULL,
    PRIMARY KEY (world, domain)
) STRICT;

CREATE TABLE world_item (
    world INTEGER NOT NULL CHECK (world = 1),
    inventory_group INTEGER NOT NULL,
    id INTEGER NOT NULL,
    amount INTEGER NOT NULL,
    PRIMARY KEY (world, inventory_group, id)
) STRICT, WITHOUT ROWID;
