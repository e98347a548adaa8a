namespace Kestrel.Tidewood.Game.Services.Attribution;

/// <summary>Reports this installation and its milestones to marketing, if the player allows it.</summary>
public interface IAttributionService
{
    /// <summary>Of this installation. Empty without consent.</summary>
    string GetAttributionId();

    /// <summary>A push token that stops working tells that the game was removed.</summary>
    void UpdateServerUninstallToken(string? token);
}
