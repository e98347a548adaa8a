using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>Somebody with an island: connected, absent or simulated.</summary>
sealed class Player(OwnerRows rows, Ledger ledger, Facts facts, Outbox outbox, IClients clients) : Owner(rows, ledger)
{
    public PlayerProfile Profile => Get<PlayerProfile>();

    /// <summary>The second up to which features have caught this object up; 0 = not even set up yet.</summary>
    public int CaughtUpTo { get; set; }

    public T Get<T>() where T : class, IPlayerState, new() => GetDocument<T>();

    /// <summary>Tells all features what the player did. They hear it when the running handler has returned.</summary>
    public void Report(Fact fact) => facts.Report(this, fact);

    /// <summary>Sends to the player's client, if there is one, after the answer to the running command.</summary>
    public void Push(IPush message) => outbox.Add(() => clients.Push(Id, message));

    protected override void OnItemFact(Fact fact) => Report(fact);
}

/// <summary>The connected clients, by the id of their player.</summary>
interface IClients
{
    IEnumerable<long> Players { get; }

    bool IsConnected(long player);

    void Push(long player, IPush message);

    void Close(long player, string reason);
}
