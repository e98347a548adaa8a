namespace Kestrel.Tidewood.Game.Services.Attribution;

/// <summary>Tells whoever measures marketing of this installation and its milestones, if the player allows it.</summary>
public interface IAttributionService
{
    /// <summary>Of this installation. Empty without consent.</summary>
    string GetAttributionId();

    /// <summary>A push token that stops working tells that the game was removed.</summary>
    void UpdateServerUninstallToken(string? token);
}
