using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server;

public sealed record ServerOptions
{
    public required DesignData Design { get; init; }

    /// <summary>Where the world is kept; null = in memory, gone with the server.</summary>
    public string? DataFolder { get; init; }

    /// <summary>0 = any that is free.</summary>
    public int Port { get; init; }

    /// <summary>Lets other computers in, encrypted by this. Null opens nothing to the network.</summary>
    public ServerCertificate? Certificate { get; init; }

    /// <summary>
    /// A proxy on this machine says where players come from. Otherwise nobody is believed about that: whatever lets
    /// strangers in, such as a tunnel, may pass on what they claim.
    /// </summary>
    public bool IsBehindProxy { get; init; }

    /// <summary>Where players reach the proxy. Only the host can tell: it may pass on whatever they say.</summary>
    public ServerAddress? Proxy { get; init; }

    /// <summary>An authority's, for those who come by one of the names in it.</summary>
    public ServerCertificate? NamedCertificate { get; init; }

    /// <summary>The build that players need; 0 = any.</summary>
    public int Version { get; init; }

    /// <summary>Opens the commands that help with tests, such as adding items.</summary>
    public bool DeveloperMode { get; init; }

    /// <summary>Pays for the test store's receipts, which cost no money. There are no others.</summary>
    public bool TakesTestReceipts { get; init; }

    /// <summary>Off = the only events are those that developer commands create.</summary>
    public bool FollowsCalendar { get; init; } = true;

    /// <summary>Off = the world has no simulated people.</summary>
    public bool HasNeighbours { get; init; } = true;

    /// <summary>If the world was damaged, hears when the copy was made that it goes on from.</summary>
    public Action<DateTimeOffset> Restored { get; init; } = _ => { };

    public TimeProvider Time { get; init; } = new ComputerTime();

    /// <summary>Seeds the random numbers of new players, for repeatable runs; null = unpredictable.</summary>
    public int? Seed { get; init; }

    /// <summary>Receives errors and warnings.</summary>
    public Action<string> Log { get; init; } = _ => { };

    /// <summary>Receives what a host may want to look up later: each start and stop, and new players.</summary>
    public Action<string> Journal { get; init; } = _ => { };
}
