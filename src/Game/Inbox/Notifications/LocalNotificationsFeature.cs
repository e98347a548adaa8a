using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Inbox.Notifications.Schedulers;
using Kestrel.Tidewood.Game.Services;
using Kestrel.Tidewood.Game.Services.Cloud;
using static Kestrel.Tidewood.Design.TimeUnits;
using static Kestrel.Tidewood.Protocol.NotificationConfigCategory;

namespace Kestrel.Tidewood.Game.Inbox.Notifications;

/// <summary>Desktop notifications for what finishes while the game is in the background.</summary>
sealed class LocalNotificationsFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var options = game.Options;
        IGameNotificationsPlatform platform = options.Notifications is { } desktop
            ? game.Service(new GameNotificationsPlatform(desktop))
            : new EmptyNotificationsPlatform();
        var notifications = game.Service(
            new NotificationsService(platform, options.Settings, OperatingMode.ClearOnForegrounding));
        var settings = game.Service(new NotificationSettingsService(platform));
        game.Service(new NotificationsManager(Schedulers(game.Stage.Tools)));
        game.AfterFirstLogin("NotificationSettings", settings.Track);
        game.Listen<PushNotificationOpenedEvent>(push =>
        {
            notifications.TrackReceivedPushNotification(push.CategoryId, push.DeliveryTimestamp);
            notifications.TrackOpenedPushNotification(push.CategoryId);
        });
        game.Scene("notifications", () => SettingsScene(areAllowed: true));
        game.Scene("notifications/unavailable", () => SettingsScene(areAllowed: false));

        NotificationSettingsSelectionDialog SettingsScene(bool areAllowed) =>
            new(NotificationSettingsSelectionData.Rows(areAllowed, settings.IsNotificationActive));
    }

    static LocalNotificationScheduler[] Schedulers(Toolbox tools) =>
    [
        new ProductionReadyNotificationScheduler(tools),
        new ProductionsNotificationScheduler(tools),
        new BuildingConstructionCompleteNotificationScheduler(tools),
        new EnergyRechargedNotificationScheduler(tools),
        new OrderBoardNotificationScheduler(
            tools, "reminders.planeReturn", PlaneReturnNotificationConfig, OrderboardSlotType.Plane),
        new OrderBoardNotificationScheduler(
            tools, "reminders.shipReturn", ShipReturnNotificationConfig, OrderboardSlotType.Ship),
        new OrderBoardNotificationScheduler(
            tools, "reminders.shipLeave", ShipLeaveNotificationConfig, OrderboardSlotType.Ship)
        {
            ShouldBeAvailable = false, TimeOffsetInSeconds = Hour,
        },
        new CruiseShipTaskExpirationNotificationScheduler(tools, secondsBeforeEnd: Hour),
        new SeasonFestivalAboutToEndNotificationScheduler(tools),
        new GuildLeaderInactiveNotificationScheduler(tools, timerInSeconds: 5 * Day),
        new PlayerMissedNotificationScheduler(tools, timerInSeconds: 3 * Day) { DoNotSendIfPlayerIsGuildLeader = true },
        new DeletionWarningNotificationScheduler(tools),
    ];
}
