using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;

namespace Kestrel.Tidewood.Server.Shop.Offers;

/// <summary>All purchases of one variant within one run of its offer.</summary>
sealed record Purchases(Id<OfferType> Offer, int Variant, int RunStart, int Count, long Cents, int LastTime);

/// <summary>What one player has bought for money.</summary>
sealed class PurchaseHistory(List<Purchases> all)
{
    public int Count => all.Sum(each => each.Count);

    public long Cents => all.Sum(each => each.Cents);

    /// <summary>Null before the first purchase.</summary>
    public int? LastTime => all.Max(each => (int?)each.LastTime);

    /// <summary>What is left out counts whatever it is.</summary>
    public int CountOf(Id<OfferType> offer, int? variant = null, int? runStart = null) => all
        .Where(each => each.Offer == offer && (variant ?? each.Variant) == each.Variant
            && (runStart ?? each.RunStart) == each.RunStart)
        .Sum(each => each.Count);

    /// <summary>How often a variant can still be bought in a run; <see cref="int.MaxValue"/> without a limit.</summary>
    public int Left(OfferType offer, int variant, int runStart) => Math.Max(0, Math.Min(
        offer.MaxPurchaseAmount > 0 ? offer.MaxPurchaseAmount - CountOf(offer.Id, variant) : int.MaxValue,
        offer.MaxTempPurchaseAmount > 0
            ? offer.MaxTempPurchaseAmount - CountOf(offer.Id, variant, runStart)
            : int.MaxValue));
}

/// <summary>The table of the receipts that were paid out.</summary>
sealed class Receipts(Database database, Clock clock)
{
    public PurchaseHistory Of(Player player) => new(database.Read(
        $"""
        SELECT offer, variant, run_start, COUNT(*), SUM(cents), MAX(time) FROM receipt
        WHERE player = {player.Id} GROUP BY offer, variant, run_start
        """,
        row => new Purchases(
            new(row.GetInt32(0)), row.GetInt32(1), row.GetInt32(2),
            row.GetInt32(3), row.GetInt64(4), row.GetInt32(5))));

    public bool IsPaidOut(string transaction) =>
        database.Read($"SELECT 1 FROM receipt WHERE transaction_id = {transaction}", _ => true).Count > 0;

    public void Add(string transaction, Player player, Sale sale, int runStart, int cents) => database.Change(
        $"""
        INSERT INTO receipt VALUES ({transaction}, {player.Id}, {sale.Offer.Id.Value},
            {sale.Variant.SpecificationId}, {runStart}, {cents}, {clock.Now})
        """);

    /// <summary>The newest first.</summary>
    /// <param name="offer">0 for any.</param>
    public List<(string Transaction, int Time)> List(Player player, int offer) => database.Read(
        $"""
        SELECT transaction_id, time FROM receipt WHERE player = {player.Id} AND {offer} IN (0, offer)
        ORDER BY time DESC, rowid DESC
        """,
        row => (row.GetString(0), row.GetInt32(1)));

    /// <summary>It no longer counts as the player's purchase, and stays used.</summary>
    public void Disown(string transaction) =>
        database.Change($"UPDATE receipt SET player = NULL WHERE transaction_id = {transaction}");

    public void SetTime(string transaction, int time) =>
        database.Change($"UPDATE receipt SET time = {time} WHERE transaction_id = {transaction}");
}
