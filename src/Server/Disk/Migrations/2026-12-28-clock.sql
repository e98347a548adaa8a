-- What the world's clock and the computer's showed when the world last changed, in milliseconds.
CREATE TABLE clock (
    world INTEGER NOT NULL,
    computer INTEGER NOT NULL
) STRICT;

-- Worlds used to follow a clock that was put back, and then waited for what had been begun before. They go on from the
-- latest time at which anything has happened.
INSERT INTO clock SELECT coalesce(max(time), 0), coalesce(max(time), 0) FROM (
    SELECT max(time) * 1000 AS time FROM answer
    UNION ALL SELECT max(time) * 1000 FROM inbox
    UNION ALL SELECT max(time) * 1000 FROM guild_log
    UNION ALL SELECT max(time) FROM chat_message
);
