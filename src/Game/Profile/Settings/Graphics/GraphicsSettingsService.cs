/*
 * Holds the quality level and the frame rate, applies them to the painter and the screen, and
 * saves each change. Initialize sets defaults, listens for the game leaving and entering the
 * foreground, and then applies what was saved. While in the background the screen is capped at a
 * low rate and the player's own rate waits in lastTargetFps. The setter and both handlers share
 * that field, so its being null or not tells which state the service is in.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Drawing.Gpu;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Window;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Profile.Settings.Graphics;

sealed class GraphicsSettingsService : GameService, IGraphicsSettingsService
{
    /// <summary>
    /// A saved quality needs -1 for "nothing saved" because 0 is a real level; a frame rate can use
    /// 0.
    /// </summary>
    const int NoQualityLevelSaved = -1, NoTargetFrameRateSaved = 0, DefaultTargetFps = 60, BackgroundTargetFps = 15;

    /// <summary>
    /// Kept here and not read from the painter, so the choice stands even when there is no window.
    /// </summary>
    int level;
    /// <summary>
    /// Stays set until the game is next in the foreground, where SpeedUp clears it.
    /// </summary>
    bool shouldIgnoreNextBackgroundChange;

    /// <summary>What to come back to; null unless the frame rate is lowered.</summary>
    int? lastTargetFps;

    IScreen Screen => Get<IScreen>();
    ISaveService Saved => Get<ISaveService>();

    /// <summary>Null without a window.</summary>
    WorldPainter? Painter => Stage.Tools.Find<WorldPainter>();

    public void IgnoreNextBackgroundChange() => shouldIgnoreNextBackgroundChange = true;

    public int GetCurrentTargetFrameRate() => Screen.FrameCap;

    public int GetCurrentQualityLevel() => level;

    public void SetQualityLevel(int qualityLevelIndex)
    {
        // An unchanged level returns before anything is saved or announced.
        if (qualityLevelIndex == level) return;
        if (qualityLevelIndex < 0 || qualityLevelIndex >= Quality.Levels.Count)
        {
            var limit = qualityLevelIndex < 0 ? "" : $", highest available level is {Quality.Levels.Count - 1}";
            Log.Error<GraphicsSettingsService>(
                $"Tried setting invalid graphic quality level: {qualityLevelIndex}{limit}");
            return;
        }

        level = qualityLevelIndex;
        Painter?.Quality = Quality.Levels[level];
        Save(SaveKeys.SettingQualityLevel, level);
        // Sent last, because listeners such as IsQualityLevelActiveCondition ask for the level
        // again when it arrives.
        Events.SendEvent(new GraphicQualitySettingChangedEvent());
    }

    public void SetTargetFrameRate(int targetFrameRate)
    {
        // Compares with the player's rate, not with the lowered one: in the background with 60
        // kept, asking for 60 changes nothing.
        if (targetFrameRate == (lastTargetFps ?? Screen.FrameCap)) return;

        // While lowered, the new rate only replaces the one to come back to, and the screen stays
        // at 15 until SpeedUp. It is saved in either case.
        if (lastTargetFps is null) Screen.FrameCap = targetFrameRate;
        else lastTargetFps = targetFrameRate;
        Save(SaveKeys.SettingTargetFrameRate, targetFrameRate);
    }

    protected override void Initialize()
    {
        level = Quality.Levels.ToList().IndexOf(Painter?.Quality ?? Quality.Medium);
        Screen.FrameCap = DefaultTargetFps;
        Events.AddListener<ApplicationDidExitForegroundEvent>(_ => SlowDown());
        Events.AddListener<ApplicationDidEnterForegroundEvent>(_ => SpeedUp());

        // Goes through the setters, so a saved level outside the range is logged and the starting
        // level stays.
        if (Saved.Get(SaveKeys.SettingQualityLevel) is var chosen and not NoQualityLevelSaved) SetQualityLevel(chosen);
        if (Saved.Get(SaveKeys.SettingTargetFrameRate) is var rate and not NoTargetFrameRateSaved)
            SetTargetFrameRate(rate);
    }

    void SlowDown()
    {
        if (shouldIgnoreNextBackgroundChange) return;

        // With a cap of 120, this keeps 120 and sets 15; SpeedUp puts 120 back.
        lastTargetFps = Screen.FrameCap;
        Screen.FrameCap = BackgroundTargetFps;
    }

    void SpeedUp()
    {
        shouldIgnoreNextBackgroundChange = false;
        // Nothing was kept if the change to the background was ignored, and the cap then stays as
        // it is.
        Screen.FrameCap = lastTargetFps ?? Screen.FrameCap;
        lastTargetFps = null;
    }

    void Save(Setting<int> setting, int value)
    {
        Saved.Set(setting, value);
        Saved.Save();
    }
}
