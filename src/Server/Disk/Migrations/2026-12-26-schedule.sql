CREATE TABLE schedule (
    job TEXT NOT NULL,
    subject INTEGER NOT NULL,
    time INTEGER NOT NULL,
    PRIMARY KEY (job, subject)
) STRICT;

CREATE INDEX schedule_time ON schedule (time);

-- Deletions used to wait until their player came back.
INSERT INTO schedule
SELECT 'deletePlayer', player, document ->> 'DeletionTime'
FROM player_state WHERE domain = 'profile' AND document ->> 'DeletionTime' > 0;
