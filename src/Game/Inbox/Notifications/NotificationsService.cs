using System.Net;
using System.Text.Json;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Services.Tracking;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox.Notifications;

/// <summary>What scheduling and the return to the foreground do with the pending notifications.</summary>
enum OperatingMode
{
    NoQueue,

    /// <summary>They are only listed and saved, never delivered.</summary>
    Queue,
    ClearOnForegrounding,

    /// <summary>The saved ones are scheduled again after each return.</summary>
    RescheduleAfterClearing,
}

sealed record PendingNotification(GameNotification Notification, DateTimeOffset DeliveryTime);

sealed class NotificationsService(
    IGameNotificationsPlatform platform, ISaveService saved, OperatingMode mode) : GameService, INotificationsService
{
    const string Title = "Tidewood";

    readonly List<PendingNotification> pending = [];
    bool appHasFocus = true;

    /// <summary>By the server, as what the player waits for: the computer's clock may be put right meanwhile.</summary>
    DateTimeOffset Now => Get<ITimeService>().CurrentTimeServer;

    public void Schedule(LocalizerParams message, int notificationId, long timeInSeconds, string category) =>
        Schedule(Get<ILocalizationService>().Localize(message).Text, notificationId, timeInSeconds, category);

    public void Schedule(string localizedMessage, int notificationId, long timeInSeconds, string category) =>
        Schedule(new(
            new(notificationId, Title, WebUtility.HtmlDecode(localizedMessage), category),
            Now.AddSeconds(timeInSeconds)));

    public void CancelNotification(int notificationId)
    {
        platform.CancelNotification(notificationId);
        Forget(notificationId);
    }

    public void CancelAllNotifications()
    {
        platform.CancelAllScheduledNotifications();
        pending.Clear();
    }

    public void OnApplicationFocus(bool hasFocus)
    {
        appHasFocus = hasFocus;
        if (!hasFocus) return;

        SetToForeground();
        CleanUpObsoleteNotifications();
        platform.DismissAllDisplayedNotifications();
    }

    public void TrackReceivedPushNotification(string notificationCategoryId, int deliveryTimestamp)
    {
        if (Enum.TryParse<NotificationConfigCategory>(notificationCategoryId, out var category))
            Track($"{category}", WexoTrackingNotificationActionType.Received, deliveryTimestamp);
    }

    public void TrackOpenedPushNotification(string notificationCategoryId)
    {
        if (Enum.TryParse<NotificationConfigCategory>(notificationCategoryId, out var category))
            Track($"{category}", WexoTrackingNotificationActionType.Opened);
    }

    protected override void Initialize()
    {
        platform.NotificationReceived += OnNotificationReceived;
        OnApplicationFocus(true);
    }

    void Schedule(PendingNotification entry)
    {
        CleanUpObsoleteNotifications();
        if (mode != OperatingMode.Queue) platform.ScheduleNotification(entry.Notification, entry.DeliveryTime);
        var index = pending.FindIndex(other => other.Notification.Id == entry.Notification.Id);
        if (index >= 0) pending[index] = entry;
        else pending.Add(entry);
    }

    void SetToForeground()
    {
        LoadPendingNotifications();
        if (platform.GetLastNotification() is { Data: not "" } opened)
            Track(opened.Data, WexoTrackingNotificationActionType.Opened);
    }

    void LoadPendingNotifications()
    {
        var savedOnes = GetSavedPendingGameNotifications();
        CancelAllNotifications();
        if (mode is OperatingMode.Queue or OperatingMode.RescheduleAfterClearing) savedOnes.ForEach(Schedule);
        if (mode is OperatingMode.Queue) SaveNotifications();
    }

    void SaveNotifications() => saved.Set(SaveKeys.LocalNotificationsKey, JsonSerializer.Serialize(pending));

    List<PendingNotification> GetSavedPendingGameNotifications()
    {
        try
        {
            var text = saved.Get(SaveKeys.LocalNotificationsKey);
            return text == "" ? [] : JsonSerializer.Deserialize<List<PendingNotification>>(text) ?? [];
        }
        catch (JsonException damage)
        {
            Log.Exception<NotificationsService>(damage);
            return [];
        }
    }

    void OnNotificationReceived(GameNotification notification, DateTimeOffset deliveryTime)
    {
        if (!appHasFocus) return;

        Forget(notification.Id);
        var timestamp = (int)deliveryTime.ToUnixTimeSeconds();
        if (notification.Data != "") Track(notification.Data, WexoTrackingNotificationActionType.Received, timestamp);
    }

    void CleanUpObsoleteNotifications() => pending.RemoveAll(entry => entry.DeliveryTime < Now);

    void Forget(int notificationId) => pending.RemoveAll(entry => entry.Notification.Id == notificationId);

    /// <param name="timestamp">0 means now.</param>
    void Track(string name, WexoTrackingNotificationActionType action, int timestamp = 0) =>
        Get<ITrackingHelper>().SendApplicationOpenNotification(name, action, timestamp);
}
