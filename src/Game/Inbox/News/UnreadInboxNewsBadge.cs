using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Progression;

namespace Kestrel.Tidewood.Game.Inbox.News;

/// <summary>Counts unread news at the corner of its object. On a tab, staying there marks them as read.</summary>
sealed class UnreadInboxNewsBadge : Component, IUpdated
{
    const int BadgeMinLevel = 8;
    const float SecondsUntilRead = 1;

    readonly CountBadge badge = new();
    float secondsOpen;

    public void Update(float delta)
    {
        var wasRead = secondsOpen >= SecondsUntilRead;
        secondsOpen = Object is Tab { IsOn: true } ? secondsOpen + delta : 0;
        if (!wasRead && secondsOpen >= SecondsUntilRead) InBackground(Get<IBlogService>().ReadNewsAsync);
    }

    protected override void OnCreated() => Object.Add(badge);

    protected override void OnEnabled()
    {
        secondsOpen = 0;
        Watch(Get<IPlayerService>().PlayerLevel, _ => Count());
        Listen<BlogVersionUpdatedEvent>(_ => Count());
    }

    /// <summary>Beginners have enough to read.</summary>
    public static int CountIn(Toolbox tools) =>
        tools.Get<IPlayerService>().PlayerLevel.Current >= BadgeMinLevel
            ? tools.Get<IBlogService>().UnreadNewsCount
            : 0;

    void Count() => badge.Count = CountIn(Stage.Tools);
}
