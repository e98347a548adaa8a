using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Inbox.News;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Inbox.Ui;

/// <summary>
/// Unread letters are counted at its corner, unread news below them. A present stands for what was left in a letter.
/// </summary>
sealed class InboxHudButton : HudButton
{
    public InboxHudButton() : base("inbox", "inbox.title")
    {
        ActionAsync = () => Get<IUiStackingService>().AskAsync(new InboxDialog { EntryPoint = "Hud" });
        Add(new UiElementRegisterer(UiElementType.InboxHudButton));
        Add(new UnreadInboxMessageBadge());
        Add(new WaitingGiftMark());
        Add(new UiNode { Margin = new(0, 36, -3, 0), Components = [new UnreadInboxNewsBadge()] });
    }
}
