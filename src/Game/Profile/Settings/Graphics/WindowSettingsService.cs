/*
 * Keeps full screen and interface size in the save and applies them to the screen and the UI root.
 * Full screen runs through an observable value: the dialog and the keys change it by
 * SetFullscreen, and the watch added in Initialize passes it to the screen.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Window;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Dialogs;

namespace Kestrel.Tidewood.Game.Profile.Settings.Graphics;

/// <summary>Full screen and the size of the interface: applied at the start, and after each change.</summary>
sealed class WindowSettingsService : GameService
{
    /// <summary>
    /// Written only in this class; others get it as IValue and change it through SetFullscreen.
    /// </summary>
    readonly Value<bool> isFullscreen = new();

    public IValue<bool> IsFullscreen => isFullscreen;

    /// <summary>1 is the usual size.</summary>
    public float InterfaceSize
    {
        get => Get<UiRoot>().PlayersFactor;
        set
        {
            Saved.Set(SaveKeys.SettingInterfaceSize, value);
            Get<UiRoot>().PlayersFactor = value;
        }
    }

    ISaveService Saved => Get<ISaveService>();

    /// <summary>
    /// Doesn't touch the screen itself. Setting the value is enough, as the watch does the rest.
    /// </summary>
    public void SetFullscreen(bool isOn)
    {
        Saved.Set(SaveKeys.SettingFullscreen, isOn);
        isFullscreen.Current = isOn;
    }

    protected override void Initialize()
    {
        Get<UiRoot>().PlayersFactor = Saved.Get(SaveKeys.SettingInterfaceSize);
        // Loaded before the watch is added, so the watch starts from the saved state and not from
        // the default.
        isFullscreen.Current = Saved.Get(SaveKeys.SettingFullscreen);
        isFullscreen.Watch(isOn => Get<IScreen>().IsFullscreen = isOn);
        Get<IInputService>().InputPerformed.Add(UiInput.Fullscreen, ToggleFullscreen);
        Get<IInputService>().InputPerformed.Add(UiInput.FullscreenByAltEnter, ToggleFullscreen);
    }

    /// <summary>
    /// Uses the same setter as the dialog, so a toggle by key is saved too.
    /// </summary>
    void ToggleFullscreen(InputEvent input) => SetFullscreen(!isFullscreen.Current);
}
