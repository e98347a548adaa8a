using Kestrel.Tidewood.Design;

namespace Kestrel.Tidewood.Game.Ui.Buttons;

/// <summary>Which of the player's settings decides whether a button asks for a second press.</summary>
public enum DoubleTapButtonType { SpendingGems, SpendingCoupons, RequestHelp, Expansion }

public enum AudioSettingType { SfxVolume, MusicVolume, Ambient }

/// <summary>What the player has chosen about how the game sounds and plays.</summary>
public interface IGameSettingsService
{
    GameDesignGameplaySettings GameDesignGameplaySettings { get; }

    /// <summary>The volumes saved on this machine, from 0 to 1.</summary>
    List<(AudioSettingType Type, float Volume)> GetAudioSettings();

    void UpdateAudioSetting(AudioSettingType audioSettingType, float newValue);

    /// <summary>Always true for <see cref="DoubleTapButtonType.Expansion"/>; the others are off until chosen.</summary>
    bool IsDoubleTapSettingActive(DoubleTapButtonType buttonType);

    /// <summary>Counts at once; ends when the server has it. If the server refuses, it is as before.</summary>
    Task UpdateDoubleTapSettingAsync(DoubleTapButtonType buttonType, bool isActive);
}
