namespace Kestrel.Tidewood.Game.Services.Attribution;

/// <param name="MediationNetwork">By the attribution network's own numbers.</param>
sealed record AttributionAdRevenue(string MonetizationNetwork, int MediationNetwork, string Currency, double Revenue);

sealed record AttributionSettings(string DevKey, string AppId = "")
{
    public bool IsDebugModeEnabled { get; init; }
    public bool UsesUninstallSandbox { get; init; }
    public bool WaitsForCustomerUserId { get; init; } = true;

    /// <summary>Whether it reads the consent that a platform has stored in the advertisers' common form.</summary>
    public bool CollectsTcfData { get; init; } = true;
}

interface IAttributionNetwork
{
    /// <summary>With what led to this opening of the game, which may be a link.</summary>
    event Action<string> AppOpenAttributionReceived;

    string AttributionId { get; }

    void Initialize(AttributionSettings settings);

    void SetCustomerUserId(string id);

    /// <summary>The partners that get nothing; "all" means every one.</summary>
    void SetSharingFilter(IReadOnlyList<string> partners);

    void Start();

    void Stop();

    /// <summary>The player has withdrawn the consent.</summary>
    void DeleteRecords();

    void SendEvent(string name, IReadOnlyDictionary<string, string> values);

    void LogAdRevenue(AttributionAdRevenue revenue, IReadOnlyDictionary<string, string> parameters);

    void UpdateUninstallToken(string token);
}
