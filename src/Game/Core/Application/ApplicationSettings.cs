namespace Kestrel.Tidewood.Game.Core.Application;

/// <summary>The numbers by which tracking, error reports and support know this game.</summary>
public interface IGamePropertyService
{
    int GameId { get; }

    int NetworkId { get; }
}

sealed record GamePropertyService(int GameId = 1, int NetworkId = 72) : IGamePropertyService;

/// <summary>Which of the services that stand on a plug-in are started.</summary>
public interface IPluginInitializationStatusService
{
    /// <summary>Otherwise there is no store, and no offer is promoted.</summary>
    bool ShouldGamePaymentServiceInitialize { get; }

    bool ShouldAdvertisementServiceInitialize { get; }

    /// <summary>Counts only together with <see cref="ShouldAdvertisementServiceInitialize"/>.</summary>
    bool ShouldFallbackAdvertisementServiceInitialize { get; }
}

public sealed record PluginInitializationStatusService(
    bool ShouldGamePaymentServiceInitialize = true,
    bool ShouldAdvertisementServiceInitialize = true,
    bool ShouldFallbackAdvertisementServiceInitialize = true) : IPluginInitializationStatusService;
