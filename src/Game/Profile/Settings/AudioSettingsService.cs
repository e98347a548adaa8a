/*
 * Connects the player's volume settings to the audio buses. Initialize applies the stored volumes;
 * later changes go to the bus and then into the settings.
 */
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Buttons;

namespace Kestrel.Tidewood.Game.Profile.Settings;

/// <summary>The player's volumes, from 0 to 1. A change is heard at once, and remembered.</summary>
public interface IAudioSettingsService
{
    float GetVolume(AudioSettingType type);
    void SetVolume(AudioSettingType type, float volume);
}

sealed class AudioSettingsService(IGameSettingsService settings) : GameService, IAudioSettingsService
{
    /// <summary>
    /// Read from the bus, not from the settings, so it is the volume in effect.
    /// </summary>
    public float GetVolume(AudioSettingType type) => Get<IAudioService>().GetVolume(BusOf(type));

    public void SetVolume(AudioSettingType type, float volume)
    {
        Get<IAudioService>().SetVolume(BusOf(type), volume);
        settings.UpdateAudioSetting(type, volume);
    }

    protected override void Initialize()
    {
        // Sets the buses directly, as SetVolume would write the values just read back into the
        // settings.
        foreach (var (type, volume) in settings.GetAudioSettings()) Get<IAudioService>().SetVolume(BusOf(type), volume);
    }

    /// <summary>
    /// A type without its own arm falls to the ambience bus.
    /// </summary>
    static AudioBus BusOf(AudioSettingType type) => type switch
    {
        AudioSettingType.SfxVolume => AudioBus.Effects,
        AudioSettingType.MusicVolume => AudioBus.Music,
        _ => AudioBus.Ambience,
    };
}
