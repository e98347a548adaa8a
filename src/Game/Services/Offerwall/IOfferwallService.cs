namespace Kestrel.Tidewood.Game.Services.Offerwall;

/// <summary>Another company's page of offers, which the shop leads to. Its rewards don't pass through here.</summary>
public interface IOfferwallService
{
    bool IsOfferwallAvailable();

    /// <summary>True if it was shown.</summary>
    Task<bool> ShowOfferwallAsync();
}
