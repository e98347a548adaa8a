/*
 * Puts the letters and the news into two tabs of one dialog, each with its own unread badge, and
 * lets a caller choose the tab or the first letter.
 */
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Inbox.News;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox.Ui;

public enum InboxDialogTabType { Automatic, Inbox, News }

/// <summary>The letters and the news.</summary>
public sealed class InboxDialog : View<bool>
{
    readonly Tab inbox, news;

    public InboxDialog()
    {
        // The page is built by a lambda because FirstTitle is set by the object initializer, after
        // this constructor has run. Read directly here, it would still be null.
        inbox = new("mail", new Localizer("inbox.letters"))
        {
            Page = () => new InboxTitleScrollerController(FirstTitle), Components = [new UnreadInboxMessageBadge()],
        };
        news = new("megaphone", new Localizer("news.title"))
        {
            Page = () => new InboxNewsContent(), Components = [new UnreadInboxNewsBadge()],
        };
        Add(new DialogFrame
        {
            Width = 1530, Height = 900, Icon = "inbox", Title = new Localizer("inbox.title"),
            Children = [new Tabs(inbox, news) { Grow = 1 }],
        });
    }

    /// <summary>Selected when the dialog opens.</summary>
    public InboxMessageTitleParam? FirstTitle { get; init; }

    /// <summary>
    /// Only News leads to the news; Automatic and Inbox both select the letters.
    /// </summary>
    public void ShowTab(InboxDialogTabType type) => (type == InboxDialogTabType.News ? news : inbox).SelectTab();
}
