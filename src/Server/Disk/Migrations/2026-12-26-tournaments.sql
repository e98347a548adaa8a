-- Both tables hold running tournaments only: a run's rows go when its results are sent.
CREATE TABLE event_group (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    run INTEGER NOT NULL,
    league INTEGER NOT NULL,
    opened INTEGER NOT NULL,
    rivals TEXT NOT NULL
) STRICT;

CREATE TABLE event_score (
    run INTEGER NOT NULL,
    player INTEGER REFERENCES player ON DELETE CASCADE,
    guild INTEGER REFERENCES guild ON DELETE CASCADE,
    contestant INTEGER NOT NULL CHECK (contestant = coalesce(player, guild)),
    league INTEGER NOT NULL,
    points INTEGER NOT NULL,
    event_group INTEGER,
    PRIMARY KEY (run, contestant)
) STRICT;

CREATE INDEX event_score_group ON event_score (event_group);
