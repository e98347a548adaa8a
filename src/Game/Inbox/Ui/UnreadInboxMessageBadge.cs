using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Inbox.Ui;

/// <summary>Counts the unread messages that the dialog lists, at the corner of its object.</summary>
sealed class UnreadInboxMessageBadge : Component
{
    readonly CountBadge badge = new();

    protected override void OnCreated() => Object.Add(badge);

    protected override void OnEnabled()
    {
        Count();
        Listen<InboxInfoReceivedEvent>(_ => Count());
        Listen<InboxUpdatedEvent>(_ => Count());
    }

    void Count()
    {
        var inbox = Get<IInboxService>();
        badge.Count = inbox.GetUnreadMessageCount(inbox.IsListed);
    }
}
