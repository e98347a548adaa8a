using Kestrel.Tidewood.Design;

namespace Kestrel.Tidewood.Server;

public sealed record ServerOptions
{
    public required DesignData Design { get; init; }

    /// <summary>Where the world is kept; null = in memory, gone with the server.</summary>
    public string? DataFolder { get; init; }

    /// <summary>0 = any that is free.</summary>
    public int Port { get; init; }

    /// <summary>Opens the commands that help with tests, such as adding items.</summary>
    public bool DeveloperMode { get; init; }

    public TimeProvider Time { get; init; } = TimeProvider.System;

    /// <summary>Makes new players meet the same chances in each run; null = always others.</summary>
    public int? Seed { get; init; }

    /// <summary>Hears of everything that shouldn't have happened.</summary>
    public Action<string> Log { get; init; } = _ => { };
}
