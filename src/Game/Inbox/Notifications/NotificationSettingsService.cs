using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Services.Tracking;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Protocol.NotificationConfigCategory;

namespace Kestrel.Tidewood.Game.Inbox.Notifications;

/// <summary>Which categories of notifications the player wants. The choice follows the account.</summary>
public interface INotificationSettingsService
{
    bool IsNotificationActive(NotificationConfigCategory category);

    /// <summary>Whether this desktop shows any.</summary>
    bool AreNotificationsAllowed();

    /// <summary>Counts at once.</summary>
    void UpdateSettingWithoutSaving(NotificationConfigCategory category, bool isSet);

    Task SaveSettingsAsync();

    /// <summary>The rows of the dialog.</summary>
    IReadOnlyList<NotificationSettingsSelectionData> FillSelectionData() =>
        NotificationSettingsSelectionData.Rows(AreNotificationsAllowed(), IsNotificationActive);
}

sealed record NotificationCategoryAssetConfig(NotificationConfigCategory Category, string TitleLocaKey, string Icon)
{
    /// <summary>Those that have a switch, in its order.</summary>
    public static readonly NotificationCategoryAssetConfig[] All =
    [
        new(ConstructionCompletedNotificationConfig, "notifications.construction", "hammer"),
        new(AllProductsReadyNotificationConfig, "notifications.products", "bread"),
        new(FishingLuresReplenishedNotificationConfig, "notifications.lures", "cookie"),
        new(ShipReturnNotificationConfig, "notifications.shipReturn", "anchor"),
        new(ShipLeaveNotificationConfig, "notifications.shipLeave", "ship"),
        new(PlaneReturnNotificationConfig, "notifications.planeReturn", "plane"),
        new(CruiseShipTaskExpirationNotificationConfig, "notifications.cruiseMission", "cruise-ship"),
    ];
}

sealed class NotificationSettingsService(IGameNotificationsPlatform platform)
    : GameService, INotificationSettingsService
{
    long? unsaved;

    IRemoteKeyValueStorageService Store => Get<IRemoteKeyValueStorageService>();

    /// <summary>Category c is on if bit c − 1 is set.</summary>
    long Bits => unsaved ?? Store.Get(RemoteKeys.NotificationConfigurationKey);

    public bool IsNotificationActive(NotificationConfigCategory category) =>
        category == IgnoreNotificationConfig || (Bits & BitOf(category)) != 0;

    public bool AreNotificationsAllowed() => platform.IsAllowed;

    public void UpdateSettingWithoutSaving(NotificationConfigCategory category, bool isSet) =>
        unsaved = isSet ? Bits | BitOf(category) : Bits & ~BitOf(category);

    public async Task SaveSettingsAsync()
    {
        Store.Set(RemoteKeys.NotificationConfigurationKey, Bits);
        unsaved = null;
        await Task.WhenAll(
            Store.SavePendingChangesAsync(),
            Get<INetworkService>().SendNetworkMessageAsync(new CloudServicesConfigRequest { Config = Bits }));
        Track();
    }

    public void Track() => Get<ITrackingHelper>().ClientFunnel(string.Join(':',
        NotificationCategoryAssetConfig.All.Select(entry => $"{entry.Category}{SuffixOf(entry.Category)}")));

    string SuffixOf(NotificationConfigCategory category) =>
        (IsNotificationActive(category), AreNotificationsAllowed()) switch
        {
            (true, true) => "_ON",
            (true, false) => "_OFF_OS",
            (false, true) => "_OFF_INGAME",
            (false, false) => "_OFF_INGAME_OS",
        };

    static long BitOf(NotificationConfigCategory category) =>
        category == IgnoreNotificationConfig ? 0 : 1L << ((int)category - 1);
}
