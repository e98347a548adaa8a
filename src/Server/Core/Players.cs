using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Disk;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>All players. Whoever asks for one gets the player set up and caught up to the present second.</summary>
sealed class Players(
    Database database, Ledger ledger, Clock clock, Features features, SetUp setUp, Facts facts, Outbox outbox,
    IClients clients) : Owners<Player>(database, ledger, OwnerTables.Player, StatusCode.InvalidPlayerId)
{
    readonly Ledger ledger = ledger;

    public override Player? Find(long id)
    {
        var player = base.Find(id);
        if (player?.CaughtUpTo < clock.Now)
            CatchUp(player);
        return player;
    }

    /// <summary>
    /// For lists of people: it neither sets up nor catches up, so it is cheap, and only good for profile and items.
    /// </summary>
    public Player? Peek(long id) => base.Find(id);

    /// <summary>A new player whom no feature has set up yet. That happens when somebody first asks for them.</summary>
    public Player CreateBare() => base.Find(Insert())!;

    public override void Delete(long id)
    {
        base.Delete(id);
        outbox.Add(() => clients.Close(id, "player deleted"));
    }

    /// <summary>Runs even if the player was caught up in this second, such as after a timer was moved.</summary>
    public void CatchUp(Player player)
    {
        var before = player.CaughtUpTo;
        // Marked first: features may ask for this player while they catch up.
        player.CaughtUpTo = Math.Max(before, clock.Now);
        ledger.OnUndo(() => player.CaughtUpTo = before);

        // One step around all, so that what callers hold is compared once and not for each feature.
        ledger.TryStep(() =>
        {
            if (before == 0)
                setUp.Run(player);
            foreach (var feature in features.CatchingUp)
                ledger.TryStep(() => feature.CatchUp(player), $"{feature.GetType().Name}.{nameof(feature.CatchUp)}");
        }, nameof(CatchUp));
    }

    protected override Player Construct(OwnerRows rows) => new(rows, ledger, facts, outbox, clients);
}
