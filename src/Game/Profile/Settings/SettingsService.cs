/*
 * Keeps the player's settings in the save and passes them on to audio, interface, screen and world
 * painter. Initialize applies them once and binds two inputs to the fullscreen switch. Set saves
 * the value, applies everything and then sends SettingChangedEvent, so listeners find the new
 * value already in force. Apply reads all values from the save again, which makes it harmless to
 * repeat.
 */
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Drawing.Gpu;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Window;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Dialogs;

namespace Kestrel.Tidewood.Game.Profile.Settings;

/// <summary>
/// Doesn't say which setting has changed, so a listener has to read the ones it cares about.
/// </summary>
sealed record SettingChangedEvent : IGameEvent;

/// <summary>Applies what the player has set on this machine: at the start, and after each change.</summary>
sealed class SettingsService : GameService, IGraphicsSettingsService
{
    /// <summary>
    /// Floor for the frame cap: a saved 0 or 10 gives 15, while 60 stays 60.
    /// </summary>
    const int LeastFrames = 15;

    /// <summary>With what counts while the player hasn't chosen.</summary>
    public static readonly Setting<int>
        QualityLevel = SaveKeys.SettingQualityLevel with { Default = 1 },
        TargetFrameRate = SaveKeys.SettingTargetFrameRate with { Default = 60 };

    /// <summary>
    /// The saved quality level is an index into this array (0 low, 1 medium, 2 high), so reordering
    /// it would change the meaning of existing saves.
    /// </summary>
    static readonly Quality[] Qualities = [Quality.Low, Quality.Medium, Quality.High];

    ISaveService Saved => Get<ISaveService>();

    public T Get<T>(Setting<T> setting) => Saved.Get(setting);

    public void Set<T>(Setting<T> setting, T value)
    {
        Saved.Set(setting, value);
        Apply();
        Events.SendEvent(new SettingChangedEvent());
    }

    public int GetCurrentQualityLevel() => Get(QualityLevel);

    /// <summary>There is nothing to hold back: the frame cap is the same in the background.</summary>
    public void IgnoreNextBackgroundChange() { }

    protected override void Initialize()
    {
        Apply();
        Get<IInputService>().InputPerformed.Add(UiInput.Fullscreen, ToggleFullscreen);
        Get<IInputService>().InputPerformed.Add(UiInput.FullscreenByAltEnter, ToggleFullscreen);
    }

    /// <summary>
    /// Goes through Set, so the switch is also saved and announced, like a change made in a dialog.
    /// </summary>
    void ToggleFullscreen(InputEvent input) => Set(SaveKeys.SettingFullscreen, !Get(SaveKeys.SettingFullscreen));

    void Apply()
    {
        var audio = Get<IAudioService>();
        audio.SetVolume(AudioBus.Effects, Get(SaveKeys.SettingSfxVolume));
        audio.SetVolume(AudioBus.Music, Get(SaveKeys.SettingMusicVolume));
        audio.SetVolume(AudioBus.Ambience, Get(SaveKeys.SettingAmbienceVolume));
        Get<UiRoot>().PlayersFactor = Get(SaveKeys.SettingInterfaceSize);
        var screen = Get<IScreen>();
        screen.IsFullscreen = Get(SaveKeys.SettingFullscreen);
        screen.FrameCap = Math.Max(LeastFrames, Get(TargetFrameRate));
        // Without a world painter on the stage there is nothing to set. A level outside the array,
        // such as -1 or 3, finds null and becomes medium instead of throwing.
        if (Stage.Tools.Find<WorldPainter>() is { } world)
            world.Quality = Qualities.ElementAtOrDefault(Get(QualityLevel)) ?? Quality.Medium;
    }
}
