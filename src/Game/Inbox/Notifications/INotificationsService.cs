using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Inbox.Notifications;

/// <summary>Notifications that reach the player while the game is in the background.</summary>
public interface INotificationsService
{
    /// <summary>Replaces a pending one with the same id.</summary>
    /// <param name="category">The name under which it is tracked.</param>
    void Schedule(string localizedMessage, int notificationId, long timeInSeconds, string category);

    void Schedule(LocalizerParams message, int notificationId, long timeInSeconds, string category);

    void CancelNotification(int notificationId);

    void CancelAllNotifications();

    /// <summary>The return to the foreground removes all that is scheduled or still shown.</summary>
    void OnApplicationFocus(bool hasFocus);

    /// <param name="deliveryTimestamp">0 means now.</param>
    void TrackReceivedPushNotification(string notificationCategoryId, int deliveryTimestamp);

    void TrackOpenedPushNotification(string notificationCategoryId);
}
