-- On which device an island began is a fact about the island, wherever that device has been since.
ALTER TABLE player ADD COLUMN device BLOB;
UPDATE player SET device = (SELECT min(hash) FROM login WHERE player = id AND NOT is_guest);

-- Each device is on one island, may go back to those that it has left, and is told where it was signed out. Islands that
-- a host has deleted by hand may have left something here.
CREATE TABLE device_login (
    device BLOB NOT NULL,
    player INTEGER NOT NULL REFERENCES player ON DELETE CASCADE,
    state TEXT NOT NULL CHECK (state IN ('here', 'left', 'signed out')),
    PRIMARY KEY (device, player)
) STRICT;
INSERT INTO device_login SELECT hash, player, 'here' FROM login WHERE player IN (SELECT id FROM player);
INSERT OR IGNORE INTO device_login SELECT device, player, 'left' FROM left_player
    WHERE player IN (SELECT id FROM player);
INSERT OR IGNORE INTO device_login SELECT device, player, 'signed out' FROM signed_out_device
    WHERE player IN (SELECT id FROM player) ORDER BY number;
DROP TABLE login;
DROP TABLE left_player;
DROP TABLE signed_out_device;
ALTER TABLE device_login RENAME TO login;
CREATE UNIQUE INDEX login_here ON login (device) WHERE state = 'here';
CREATE INDEX login_player ON login (player);

-- The devices that need an island's login to come back, and that a new one signs out. The one on which the island began
-- isn't bound if a later device has set the login up, or if it is the world's owner's, which is the empty one.
CREATE VIEW bound_login AS
    SELECT login.device, login.player FROM login
    JOIN email_login ON email_login.player = login.player
    JOIN player ON player.id = login.player
    WHERE NOT (player.device IS login.device AND (is_guests OR login.device = x''));

-- The owner counted as a guest after coming back from another island.
UPDATE player SET device = x'' WHERE id = (
    SELECT min(id) FROM login JOIN player ON id = login.player WHERE login.device = x'' AND player.device IS NULL
) AND NOT EXISTS (SELECT 1 FROM player WHERE device = x'');

-- A token names the login that it was given under, so nothing has to be counted.
DROP TABLE yielded_login;
ALTER TABLE email_login DROP COLUMN generation;
