using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Inbox.Ui;

/// <summary>
/// A present at the corner of its object while a letter that has been read still holds one. Unread letters are counted
/// anyway.
/// </summary>
sealed class WaitingGiftMark : Component
{
    /// <summary>How far it reaches above its object. To the left may be another one's badge.</summary>
    const float Beyond = 15;

    readonly IconView gift = new("gift", 51) { AlignX = Align.Start, AlignY = Align.Start, Active = false };

    protected override void OnCreated()
    {
        var padding = ((UiNode)Object).Padding;
        gift.Margin = new(-padding.Left, -Beyond - padding.Top, 0, 0);
        Object.Add(gift);
    }

    protected override void OnEnabled()
    {
        Look();
        Listen<InboxInfoReceivedEvent>(_ => Look());
        Listen<InboxUpdatedEvent>(_ => Look());
    }

    void Look()
    {
        var inbox = Get<IInboxService>();
        var titles = inbox.GetInboxMessageTitles(inbox.IsListed);
        gift.Active = titles.All(title => title.IsRead) && titles.Any(inbox.HoldsGift);
    }
}
