/*
 * Shows a slider each for sound effects, music and ambience; Volume ties each one to the audio
 * settings service, which supplies the starting value and receives the changes.
 */
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile.Settings;

/// <summary>The three volumes.</summary>
sealed class SettingsDialog : View<bool>
{
    protected override void OnCreated() => Add(new DialogFrame
    {
        Width = 960, Icon = "sound", Title = new Localizer("settings.audio"),
        Children =
        [
            new SettingsLine("bell", "settings.sounds", Volume(AudioSettingType.SfxVolume)),
            new SettingsLine("music", "settings.music", Volume(AudioSettingType.MusicVolume)),
            new SettingsLine("wave", "settings.nature", Volume(AudioSettingType.Ambient)),
        ],
    });

    /// <summary>
    /// The slider gets its starting value silently, because Changed is already attached and opening
    /// the dialog would otherwise set the volume again.
    /// </summary>
    Slider Volume(AudioSettingType type)
    {
        var audio = Get<IAudioSettingsService>();
        var slider = new Slider { Width = 480, Changed = volume => audio.SetVolume(type, (float)volume) };
        slider.SetSilently(audio.GetVolume(type));
        return slider;
    }
}
