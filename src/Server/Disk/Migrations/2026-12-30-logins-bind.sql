-- An island belongs to whoever knows its login. Only the game of whoever owns the world needs none, and only at home.
DROP VIEW bound_login;
ALTER TABLE email_login DROP COLUMN is_guests;
CREATE VIEW bound_login AS
    SELECT login.device, login.player FROM login
    JOIN email_login ON email_login.player = login.player
    JOIN player ON player.id = login.player
    WHERE NOT (login.device = x'' AND player.device IS x'');
