namespace Kestrel.Tidewood.Game.Profile.Settings;

public interface IGraphicsSettingsService
{
    /// <summary>0 is the lowest.</summary>
    int GetCurrentQualityLevel();

    /// <summary>A video is about to take the focus: that is no reason to lower the frame rate.</summary>
    void IgnoreNextBackgroundChange();
}
