-- A guest is a device that has come to its player by an e-mail login, or from another player. The login that a guest
-- sets up binds guests only: the device on which the island began can always set up another.
ALTER TABLE login ADD COLUMN is_guest INTEGER NOT NULL DEFAULT 0;
ALTER TABLE email_login ADD COLUMN is_guests INTEGER NOT NULL DEFAULT 0;

-- Devices that a change of login has signed out, so that they can be told why.
CREATE TABLE signed_out_device (
    number INTEGER PRIMARY KEY AUTOINCREMENT,
    device BLOB NOT NULL UNIQUE,
    player INTEGER NOT NULL REFERENCES player ON DELETE CASCADE
) STRICT;
