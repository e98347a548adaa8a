-- The player who has caused an entry, if one has. Where members were removed or got another rank, they come first.
ALTER TABLE guild_log ADD COLUMN author INTEGER;
UPDATE guild_log SET author = parameters ->> iif(type IN (3, 4), 1, 0) WHERE type NOT IN (0, 7, 8);
