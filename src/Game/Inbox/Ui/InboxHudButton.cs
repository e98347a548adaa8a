using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Inbox.Ui;

/// <summary>
/// Unread letters and news are counted at its corner. At the other one, a present stands for what was left in a letter.
/// </summary>
sealed class InboxHudButton : HudButton
{
    public InboxHudButton() : base("inbox", "inbox.title")
    {
        ActionAsync = () => Get<IUiStackingService>().AskAsync(new InboxDialog { EntryPoint = "Hud" });
        Add(new UiElementRegisterer(UiElementType.InboxHudButton));
        Add(new UnreadInboxMessageBadge(withNews: true));
        Add(new WaitingGiftMark());
    }
}
