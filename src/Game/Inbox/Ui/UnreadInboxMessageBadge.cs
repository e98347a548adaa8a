using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Inbox.News;
using Kestrel.Tidewood.Game.Progression;

namespace Kestrel.Tidewood.Game.Inbox.Ui;

/// <summary>Counts the unread messages that the dialog lists, at the corner of its object.</summary>
/// <param name="withNews">Where one way leads to both.</param>
sealed class UnreadInboxMessageBadge(bool withNews = false) : Component
{
    readonly CountBadge badge = new();

    protected override void OnCreated() => Object.Add(badge);

    protected override void OnEnabled()
    {
        Count();
        Listen<InboxInfoReceivedEvent>(_ => Count());
        Listen<InboxUpdatedEvent>(_ => Count());
        if (!withNews) return;
        Listen<BlogVersionUpdatedEvent>(_ => Count());
        Watch(Get<IPlayerService>().PlayerLevel, _ => Count());
    }

    void Count()
    {
        var inbox = Get<IInboxService>();
        badge.Count = inbox.GetUnreadMessageCount(inbox.IsListed)
            + (withNews ? UnreadInboxNewsBadge.CountIn(Stage.Tools) : 0);
    }
}
