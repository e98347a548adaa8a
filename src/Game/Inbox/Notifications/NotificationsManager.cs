using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Inbox.Notifications.Schedulers;
using Kestrel.Tidewood.Game.Network;

namespace Kestrel.Tidewood.Game.Inbox.Notifications;

/// <summary>Runs every scheduler when the game leaves the foreground, and ends their work when it returns.</summary>
sealed class NotificationsManager(IReadOnlyList<LocalNotificationScheduler> schedulers) : GameService
{
    protected override void Initialize()
    {
        Events.AddListener<ApplicationDidEnterForegroundEvent>(_ =>
            Get<INotificationsService>().OnApplicationFocus(true));
        Events.AddListener<ApplicationDidExitForegroundEvent>(_ => ScheduleAll());
    }

    void ScheduleAll()
    {
        if (Loop.IsQuitting || !Get<INetworkService>().IsFirstConnectionDone) return;

        foreach (var scheduler in schedulers) Guard.Run(scheduler, each => each.ScheduleIfActive());
    }
}
