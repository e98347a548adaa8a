-- Without a mark, a token for the login of an island would open another one that gets its number after a copy of the
-- world was put back.
UPDATE player SET login_mark = randomblob(8) WHERE login_mark IS NULL AND id IN (SELECT player FROM email_login);
