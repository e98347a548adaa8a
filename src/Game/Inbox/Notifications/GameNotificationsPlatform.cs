using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Inbox.Notifications;

/// <summary>Desktops can't be told to show something later, so the game keeps the time while it runs.</summary>
sealed class GameNotificationsPlatform(IDesktopNotifications desktop)
    : GameService, IGameNotificationsPlatform, IUpdateCallback
{
    readonly Dictionary<int, (GameNotification Notification, DateTimeOffset Time)> scheduled = [];
    readonly Dictionary<int, CancellationTokenSource> displayed = [];
    GameNotification? opened;

    public event Action<GameNotification, DateTimeOffset>? NotificationReceived;

    public bool IsAllowed => true;

    public void ScheduleNotification(GameNotification notification, DateTimeOffset deliveryTime) =>
        scheduled[notification.Id] = (notification, deliveryTime);

    public void CancelNotification(int notificationId) => scheduled.Remove(notificationId);

    public void CancelAllScheduledNotifications() => scheduled.Clear();

    public void DismissNotification(int notificationId)
    {
        if (displayed.Remove(notificationId, out var dismissal)) dismissal.Cancel();
    }

    public void DismissAllDisplayedNotifications()
    {
        foreach (var id in displayed.Keys.ToList()) DismissNotification(id);
    }

    public GameNotification? GetLastNotification()
    {
        var last = opened;
        opened = null;
        return last;
    }

    public void OnUpdate(float deltaTime)
    {
        foreach (var (id, (notification, time)) in scheduled)
        {
            if (time > Get<ITimeService>().CurrentTimeServer) continue;

            scheduled.Remove(id);
            Deliver(notification, time);
        }
    }

    protected override void Initialize()
    {
        Get<IUpdateService>().AddUpdateCallback(this, UpdateType.EverySecond);
        Loop.Quitting.Register(DismissAllDisplayedNotifications);
    }

    void Deliver(GameNotification notification, DateTimeOffset time) => Guard.InBackground(async () =>
    {
        NotificationReceived?.Invoke(notification, time);
        DismissNotification(notification.Id);
        var dismissal = displayed[notification.Id] = new();
        if (!await desktop.ShowAsync(notification.Title, notification.Body, dismissal.Token)) return;

        opened = notification;
        Events.SendEvent(new DesktopNotificationOpenedEvent());
    });
}
