/*
 * Stores and reads the player's audio volumes and double-tap choices. Volumes go to the local
 * save, double-tap choices to the remote storage; the two KeyOf overloads pick the key for each.
 * At the start it also hands two interface values from the game design to the UI root.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Ui.Buttons;

namespace Kestrel.Tidewood.Game.Profile.Settings;

sealed class GameSettingsService : GameService, IGameSettingsService
{
    public GameDesignGameplaySettings GameDesignGameplaySettings => Design.Constants.Gameplay;

    IRemoteKeyValueStorageService Storage => Get<IRemoteKeyValueStorageService>();

    /// <summary>
    /// Gives one pair for each type in the enum, in the order of the enum's values.
    /// </summary>
    public List<(AudioSettingType Type, float Volume)> GetAudioSettings() =>
        [.. Enum.GetValues<AudioSettingType>().Select(type => (type, Get<ISaveService>().Get(KeyOf(type))))];

    public void UpdateAudioSetting(AudioSettingType audioSettingType, float newValue) =>
        Get<ISaveService>().Set(KeyOf(audioSettingType), newValue);

    /// <summary>
    /// Expansion counts as on without a look at the storage. It is tested first because it has no
    /// key, and KeyOf would log an error for it. Another type without a key reads as off.
    /// </summary>
    public bool IsDoubleTapSettingActive(DoubleTapButtonType buttonType) =>
        buttonType == DoubleTapButtonType.Expansion || (KeyOf(buttonType) is { } key && Storage.Get(key));

    /// <summary>
    /// For a type without a key nothing is set and an error is logged, but changes already pending
    /// are still sent. The returned task ends with that sending.
    /// </summary>
    public Task UpdateDoubleTapSettingAsync(DoubleTapButtonType buttonType, bool isActive)
    {
        if (KeyOf(buttonType) is { } key) Storage.Set(key, isActive);
        return Storage.SavePendingChangesAsync();
    }

    protected override void Initialize()
    {
        var ui = Get<UiRoot>();
        ui.CloseDialogRadiusTolerance = GameDesignGameplaySettings.CloseDialogRadiusTolerance;
        ui.ToggleSliderAnimationDuration = (float)GameDesignGameplaySettings.ToggleSliderAnimationDuration;
    }

    /// <summary>
    /// Whatever is neither effects nor music falls to the ambience key, so a type added to the enum
    /// shares that volume until it gets a line here.
    /// </summary>
    static Setting<float> KeyOf(AudioSettingType type) => type switch
    {
        AudioSettingType.SfxVolume => SaveKeys.SettingSfxVolume,
        AudioSettingType.MusicVolume => SaveKeys.SettingMusicVolume,
        _ => SaveKeys.SettingAmbienceVolume,
    };

    /// <summary>
    /// Null means that the type has no stored setting; callers must check for it.
    /// </summary>
    static Setting<bool>? KeyOf(DoubleTapButtonType buttonType)
    {
        var key = buttonType switch
        {
            DoubleTapButtonType.SpendingGems => RemoteKeys.UseDoubleTapWhenSpendingGemsKey,
            DoubleTapButtonType.SpendingCoupons => RemoteKeys.DoubleTapWhenSpendingCouponsKey,
            DoubleTapButtonType.RequestHelp => RemoteKeys.DoubleTapWhenRequestingForHelpKey,
            _ => (Setting<bool>?)null,
        };
        if (key is null) Log.Error<GameSettingsService>($"Unhandled {nameof(DoubleTapButtonType)} - {buttonType}");
        return key;
    }
}
