using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox.Notifications.Schedulers;

/// <summary>Looks at one feature when the game leaves the foreground, and plans what is to be told.</summary>
/// <param name="textKey">What it says. It also gives the notification its id.</param>
abstract class LocalNotificationScheduler(
    Toolbox tools, string textKey,
    NotificationConfigCategory category = NotificationConfigCategory.IgnoreNotificationConfig)
{
    protected Toolbox Tools => tools;
    protected string TextKey => textKey;
    protected int Now => Get<ITimeService>().CurrentUtcTimestampInt;
    protected DesignData Design => Get<IBalancingDataService>().Current;

    /// <summary>Also while a visit has set them aside.</summary>
    protected Query OwnBuildings => Get<Engine.Entities.World>().Everything.With<PlayerOwnedTag>().With<Building>();

    public void ScheduleIfActive()
    {
        if (Get<INotificationSettingsService>().IsNotificationActive(category)) Schedule();
    }

    /// <summary>The same for a text in every run, unlike the runtime's own hash.</summary>
    public static int TextHash(string text)
    {
        Span<int> halves = [5381, 5381];
        for (var i = 0; i < text.Length && text[i] != 0; i++) halves[i % 2] = unchecked(halves[i % 2] * 33) ^ text[i];
        return unchecked(halves[0] + halves[1] * 1566083941);
    }

    protected abstract void Schedule();

    protected T Get<T>() where T : class => tools.Get<T>();

    protected void Notify(long inSeconds, params LocalizerParams[] placeholders) =>
        Notify(TextHash(textKey), inSeconds, placeholders);

    /// <summary>What is due already was seen by the player.</summary>
    protected void Notify(int id, long inSeconds, LocalizerParams[] placeholders)
    {
        if (inSeconds >= 1)
            Get<INotificationsService>().Schedule(
                LocalizerParams.CreateText(textKey, placeholders), id, inSeconds, $"{category}");
    }
}
