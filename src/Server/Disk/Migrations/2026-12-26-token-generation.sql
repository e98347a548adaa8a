-- Counts the changes of address or password. Tokens of an earlier generation are no longer accepted.
ALTER TABLE email_login ADD COLUMN generation INTEGER NOT NULL DEFAULT 0;
