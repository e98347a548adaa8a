namespace Kestrel.Tidewood.Game.Inbox.Notifications;

/// <summary>One notification outside the game's window.</summary>
/// <param name="Data">The name of its category.</param>
sealed record GameNotification(int Id, string Title, string Body, string Data);

/// <summary>Delivers notifications at their time.</summary>
interface IGameNotificationsPlatform
{
    event Action<GameNotification, DateTimeOffset>? NotificationReceived;

    /// <summary>Whether anything that is scheduled can reach the player.</summary>
    bool IsAllowed { get; }

    /// <summary>Takes the place of a scheduled one with the same id.</summary>
    void ScheduleNotification(GameNotification notification, DateTimeOffset deliveryTime);

    void CancelNotification(int notificationId);

    void CancelAllScheduledNotifications();

    void DismissNotification(int notificationId);

    void DismissAllDisplayedNotifications();

    /// <summary>The one that the player has clicked since the last call, if any.</summary>
    GameNotification? GetLastNotification();
}

/// <summary>For desktops without a notification service.</summary>
sealed class EmptyNotificationsPlatform : IGameNotificationsPlatform
{
    public event Action<GameNotification, DateTimeOffset>? NotificationReceived { add { } remove { } }

    public bool IsAllowed => false;

    public void ScheduleNotification(GameNotification notification, DateTimeOffset deliveryTime) { }

    public void CancelNotification(int notificationId) { }

    public void CancelAllScheduledNotifications() { }

    public void DismissNotification(int notificationId) { }

    public void DismissAllDisplayedNotifications() { }

    public GameNotification? GetLastNotification() => null;
}
