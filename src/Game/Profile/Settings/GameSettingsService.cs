using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Ui.Buttons;

namespace Kestrel.Tidewood.Game.Profile.Settings;

sealed class GameSettingsService : GameService, IGameSettingsService
{
    IRemoteKeyValueStorageService Storage => Get<IRemoteKeyValueStorageService>();

    public bool IsDoubleTapSettingActive(DoubleTapButtonType buttonType) =>
        KeyOf(buttonType) is { } key ? Storage.Get(key) : buttonType == DoubleTapButtonType.Expansion;

    public Task UpdateDoubleTapSettingAsync(DoubleTapButtonType buttonType, bool isActive)
    {
        if (KeyOf(buttonType) is not { } key) return Task.CompletedTask;
        Storage.Set(key, isActive);
        return Storage.SavePendingChangesAsync();
    }

    static Setting<bool>? KeyOf(DoubleTapButtonType buttonType) => buttonType switch
    {
        DoubleTapButtonType.SpendingGems => RemoteKeys.UseDoubleTapWhenSpendingGemsKey,
        DoubleTapButtonType.SpendingCoupons => RemoteKeys.DoubleTapWhenSpendingCouponsKey,
        DoubleTapButtonType.RequestHelp => RemoteKeys.DoubleTapWhenRequestingForHelpKey,
        _ => null,
    };
}
