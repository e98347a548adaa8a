-- Another one after each change of the island's login, also by a host, so that no token from before counts again.
ALTER TABLE player ADD COLUMN login_mark BLOB;
CREATE TRIGGER login_begins AFTER INSERT ON email_login BEGIN
    UPDATE player SET login_mark = randomblob(8) WHERE id = NEW.player;
END;
CREATE TRIGGER login_changes AFTER UPDATE OF player, address, password ON email_login BEGIN
    UPDATE player SET login_mark = randomblob(8) WHERE id IN (OLD.player, NEW.player);
END;
CREATE TRIGGER login_ends AFTER DELETE ON email_login BEGIN
    UPDATE player SET login_mark = randomblob(8) WHERE id = OLD.player;
END;
