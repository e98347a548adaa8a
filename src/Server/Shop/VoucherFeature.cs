/*
 * Exchanges a typed code for a reward letter, once for each player. Redeem counts the try, finds
 * the voucher in the design data and asks Objection for a reason to refuse; then it stores the use
 * and sends the letter. The rows in voucher_use serve both the rule of one use per player and the
 * quota.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;
using Kestrel.Tidewood.Server.Inbox;

namespace Kestrel.Tidewood.Server.Shop;

/// <summary>Redeems codes. The reward comes as a letter.</summary>
sealed class VoucherFeature(
    DesignData design, Database database, Clock clock, Attempts attempts, InboxFeature inbox) : Feature
{
    const int MaxTries = 10;

    [Command(CommandCode.UseVoucherCode)]
    UseVoucherCodeResponse Redeem(Player player, UseVoucherCodeRequest request)
    {
        // Taken before the code is looked up, so wrong codes use up tries as well.
        if (!attempts.Take((nameof(Redeem), player.Id), MaxTries))
            throw new Refused(StatusCode.PlayerActionCounterLimitReached);

        var code = request.Code.Trim();
        var voucher = design.Vouchers.FirstOrDefault(each => each.Code.Equals(code, StringComparison.OrdinalIgnoreCase))
            ?? throw new Refused(StatusCode.InvalidVoucherCode);
        if (Objection(player, voucher) is { } status)
            throw new Refused(status);

        // Stored before the letter goes out, so that no reward is sent if storing fails.
        database.Change($"INSERT INTO voucher_use VALUES ({voucher.Id.Value}, {player.Id})");
        var letter = new Letter(InboxMessageType.VoucherMessage)
        {
            Title = new InboxMessageVoucherTitleParam { VoucherCode = voucher.Code },
            Body = new InboxMessageVoucherBodyParam { VoucherCode = voucher.Code },
            Attachments = voucher.Reward,
        };
        return new() { Message = inbox.Send(player.Id, letter) };
    }

    /// <summary>
    /// The order decides which reason is told: a player who has used an expired voucher hears that
    /// it was claimed. The start time is included, the end time isn't, and an end or quota of 0
    /// sets no limit. With a quota of 100, the use after 99 stored ones is the last.
    /// </summary>
    StatusCode? Objection(Player player, VoucherType voucher) =>
        HasUsed(player, voucher) ? StatusCode.VoucherAlreadyClaimed
        : clock.Now < voucher.StartTime ? StatusCode.VoucherNotYetStarted
        : voucher.EndTime > 0 && clock.Now >= voucher.EndTime ? StatusCode.VoucherIsExpired
        : voucher.Quota > 0 && Uses(voucher) >= voucher.Quota ? StatusCode.VoucherQuotaDepleted
        : null;

    bool HasUsed(Player player, VoucherType voucher) => database.Read(
        $"SELECT 1 FROM voucher_use WHERE player = {player.Id} AND voucher = {voucher.Id.Value}", _ => true).Count > 0;

    /// <summary>
    /// The count comes as one row even without any use, so the first element exists.
    /// </summary>
    int Uses(VoucherType voucher) => database.Read(
        $"SELECT COUNT(*) FROM voucher_use WHERE voucher = {voucher.Id.Value}", row => row.GetInt32(0))[0];
}
