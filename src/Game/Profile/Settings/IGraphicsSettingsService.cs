using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Profile.Settings;

public sealed record GraphicQualitySettingChangedEvent : IGameEvent;

/// <summary>How finely and how often the game is drawn. A choice counts at once, and is saved at once.</summary>
public interface IGraphicsSettingsService
{
    /// <summary>A video is about to take the focus: that is no reason to lower the frame rate.</summary>
    void IgnoreNextBackgroundChange();

    /// <summary>Lower than the player's choice while the game is in the background.</summary>
    int GetCurrentTargetFrameRate();

    /// <summary>0 is the lowest.</summary>
    int GetCurrentQualityLevel();

    void SetQualityLevel(int qualityLevelIndex);
    void SetTargetFrameRate(int targetFrameRate);
}

public sealed class IsQualityLevelActiveCondition : EventCondition
{
    public IsQualityLevelActiveCondition(
        IEventsDispatcher events, IGraphicsSettingsService graphics, int qualityLevelIndex,
        bool checkWhetherDifferentQualityLevelIsActive = false)
        : base(events, () =>
            graphics.GetCurrentQualityLevel() == qualityLevelIndex != checkWhetherDifferentQualityLevelIsActive) =>
        On<GraphicQualitySettingChangedEvent>();
}
