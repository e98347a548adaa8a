-- A use outlives its player, so that it still counts against the voucher's quota.
CREATE TABLE voucher_use (
    voucher INTEGER NOT NULL,
    player INTEGER REFERENCES player ON DELETE SET NULL,
    UNIQUE (player, voucher)
) STRICT;

CREATE INDEX voucher_use_voucher ON voucher_use (voucher);
