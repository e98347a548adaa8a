-- Every receipt that was paid out. It outlives its player, so that it can never pay again.
CREATE TABLE receipt (
    transaction_id TEXT PRIMARY KEY,
    player INTEGER REFERENCES player ON DELETE SET NULL,
    offer INTEGER NOT NULL,
    variant INTEGER NOT NULL,
    run_start INTEGER NOT NULL,
    cents INTEGER NOT NULL,
    time INTEGER NOT NULL
) STRICT;
CREATE INDEX receipt_player ON receipt (player);
