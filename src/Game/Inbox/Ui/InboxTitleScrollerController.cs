/*
 * Keeps the list of letters and the open message in step. Inbox events and selections change
 * titles or SelectedMessageId, and ShowState then refreshes the rows, the empty notice and the
 * info text. Rows call SelectInboxTitle and read SelectedMessageId back while they are filled. The
 * listeners are set up in OnEnabled after a full rebuild, so changes made while the page was
 * disabled are picked up then.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox.Ui;

/// <summary>The titles, newest first, beside the selected message.</summary>
public sealed class InboxTitleScrollerController : Row
{
    readonly InboxMessageContentDisplay content = new() { Grow = 1 };
    readonly Localizer noMessages = new("inbox.noLetters") { Style = TextStyles.Soft, Align = Align.Center };
    readonly RecyclingList<InboxMessageTitleParam> list;
    List<InboxMessageTitleParam> titles = [];
    /// <summary>
    /// The letter to open at first; used once and then cleared.
    /// </summary>
    InboxMessageTitleParam? firstTitle;

    internal InboxTitleScrollerController(InboxMessageTitleParam? firstTitle)
    {
        this.firstTitle = firstTitle;
        var cell = new CellTemplate<InboxMessageTitleParam>(() => new InboxTitleCellView(this));
        list = new()
        {
            Template = _ => cell, Spacing = 12, Padding = 15,
            Components = [new UiElementRegisterer(UiElementType.InboxDialogTitleScroller)],
        };
        Spacing = 24;
        Children = [new Panel { Style = Plates.Tray, Width = 570, Children = [list, noMessages] }, content];
    }

    public long? SelectedMessageId { get; private set; }

    IInboxService Inbox => Get<IInboxService>();

    public void SelectInboxTitle(InboxMessageTitleParam? title)
    {
        // Set before ShowState, whose refresh makes the rows compare themselves with it.
        SelectedMessageId = title?.MessageId;
        content.DisplayMessageContent(title);
        ShowState();
    }

    protected override void OnEnabled()
    {
        Rebuild();
        if (firstTitle is not null) SelectInboxTitle(firstTitle);
        // Without this, coming back from another tab would open the first letter again.
        firstTitle = null;
        Listen<InboxInfoReceivedEvent>(_ => Rebuild());
        Listen<InboxTitleAddedEvent>(added =>
        {
            // Put in front without sorting, on the understanding that an added letter is the
            // newest. Letters that the inbox does not list are left out.
            if (Inbox.IsListed(added.AddedTitleParam)) SetTitles([added.AddedTitleParam, .. titles]);
        });
        Listen<InboxTitleDeletedEvent>(deleted =>
            SetTitles(titles.Where(title => title.MessageId != deleted.DeletedMessageId)));
        Listen<InboxUpdatedEvent>(_ => TakeOverChangedTitles());
    }

    /// <summary>Whoever comes back from another tab begins at the top, without a letter.</summary>
    protected override void OnDisabled()
    {
        // While this node itself is still Active, the selection and the scroll position are kept.
        if (Active) return;
        SelectInboxTitle(null);
        list.ScrollShare = 0;
    }

    /// <summary>
    /// The id breaks ties, so letters created at the same time keep a fixed order, the higher id
    /// first.
    /// </summary>
    void Rebuild() => SetTitles(Inbox.GetInboxMessageTitles(Inbox.IsListed)
        .OrderByDescending(title => (title.CreationTime, title.MessageId)));

    void SetTitles(IEnumerable<InboxMessageTitleParam> shown)
    {
        // The sequence may be a query over the old titles, as after a deletion, so it is copied
        // out before the field is replaced.
        list.Items = titles = [.. shown];
        // The inbox decides, not the list: a selected letter that is no longer listed but still
        // found stays open. SelectInboxTitle calls ShowState itself, hence the else.
        if (SelectedMessageId is { } id && Inbox.FindTitle(id) is null) SelectInboxTitle(null);
        else ShowState();
    }

    /// <summary>A push replaces a title's object.</summary>
    void TakeOverChangedTitles()
    {
        // A title that the inbox no longer finds keeps its old object; removing it is left to the
        // deletion event. The order is not changed here.
        for (var i = 0; i < titles.Count; i++) titles[i] = Inbox.FindTitle(titles[i].MessageId) ?? titles[i];
        list.Refresh();
    }

    void ShowState()
    {
        list.Refresh();
        noMessages.Active = titles.Count == 0;
        content.UpdateInfoText(areMessagesAvailable: titles.Count > 0, isSelected: SelectedMessageId is not null);
    }
}
