namespace Kestrel.Tidewood.Game.Network.Environments;

/// <summary>Where the servers of one world are, and which versions they accept.</summary>
public sealed record ServerEnvironmentData
{
    public string Id { get => field ?? ""; init; }
    public string GameEndpoint { get => field ?? ""; init; }
    public string AuthenticationEndpoint { get => field ?? ""; init; }
    public string NotificationEndpoint { get => field ?? ""; init; }
    public string AssetEndpoint { get => field ?? ""; init; }
    public string HighscoreEndpoint { get => field ?? ""; init; }
    public string CommunityEndpoint { get => field ?? ""; init; }

    // The gateway has no values for desktops, so these three count for them. Those of other stores are ignored.
    public bool AndroidMaintenance { get; init; }
    public int AndroidMinVersion { get; init; }
    public int AndroidApprovalVersion { get; init; }

    /// <summary>Which version the server itself has; 0 if it doesn't say.</summary>
    public int ServerVersion { get; init; }

    /// <summary>Which <see cref="Protocol.Edition"/> it has; empty if it doesn't say.</summary>
    public string ServerEdition { get => field ?? ""; init; }
}

/// <param name="ApprovalVersion">The numeric version that is under review; 0 for none.</param>
public readonly record struct ServerEnvironmentStatusInfo(
    int MinimumVersion, bool IsInMaintenance, int ApprovalVersion);

sealed record ServerEnvironmentsWrapper(ServerEnvironmentData[]? ServerEnvironments);

sealed record ClientVersionWrapper(ClientVersionData? ClientVersion);

sealed record ClientVersionData(string? Id, string? AssetVersion);
