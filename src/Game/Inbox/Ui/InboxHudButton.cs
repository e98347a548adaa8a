using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Inbox.News;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Inbox.Ui;

/// <summary>
/// Counts unread letters and news together; the dialog's tabs tell them apart. A present stands for what was left in a
/// letter.
/// </summary>
sealed class InboxHudButton : HudButton
{
    readonly CountBadge unread = new();

    public InboxHudButton() : base("inbox", "inbox.title")
    {
        ActionAsync = () => Get<IUiStackingService>().AskAsync(new InboxDialog { EntryPoint = "Hud" });
        Add(new UiElementRegisterer(UiElementType.InboxHudButton));
        Add(unread);
        Add(new WaitingGiftMark());
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Watch(Get<IPlayerService>().PlayerLevel, _ => Count());
        Listen<InboxInfoReceivedEvent>(_ => Count());
        Listen<InboxUpdatedEvent>(_ => Count());
        Listen<BlogVersionUpdatedEvent>(_ => Count());
    }

    void Count()
    {
        var inbox = Get<IInboxService>();
        unread.Count = inbox.GetUnreadMessageCount(inbox.IsListed) + UnreadInboxNewsBadge.GetCount(Stage.Tools);
    }
}
