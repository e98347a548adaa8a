/*
 * Draws one row of the letter list and reports presses to the controller that owns the list. Fill
 * sets the title, age, attachment and selection look whenever the row is given an item; the
 * selection itself lives in the controller and is only read here. Between fills, Update renews
 * just the age. A row can be given another letter later, so nothing about a particular letter may
 * be kept from construction.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox.Ui;

/// <summary>One title: whether it was read, what it says, how old it is, and whether something is attached.</summary>
sealed class InboxTitleCellView : ListCell<InboxMessageTitleParam>, IUpdated
{
    static readonly PlateStyle
        Unread = Plates.Card with { Colors = Palette.White },
        Read = Plates.Card with { Shadow = 0 },
        Selected = Plates.ChosenCard with { Colors = Palette.Glow };

    readonly InboxTitleScrollerController list;
    readonly Panel plate = new() { BlocksPointer = false };
    readonly IconView readIcon = new(size: 66), attachment = new(size: 54);
    readonly InboxTitleDisplay title = new() { MaxLines = 1 };
    readonly Label timeReceived = new() { MaxLines = 1 };
    readonly Panel unreadMark = new()
    {
        Style = Plates.Alert, Width = 27, Height = 27, Align = Align.Start, Margin = new(60, 18, 0, 0),
        BlocksPointer = false,
    };
    /// <summary>
    /// The timestamp at which the age was last written; Update compares with it to skip frames in
    /// which the clock has not advanced.
    /// </summary>
    int shownSecond;

    public InboxTitleCellView(InboxTitleScrollerController list)
    {
        this.list = list;
        Height = 111;
        var texts = new Column { Grow = 1, Gather = Align.Center, Children = [title, timeReceived] };
        // Item is read at the moment of the press, so a reused row selects the letter it shows
        // now, not its first one.
        Add(new PressArea
        {
            Sound = "select",
            Action = () => list.SelectInboxTitle(Item),
            Children =
            [
                plate,
                new Row { Spacing = 15, Padding = new(18, 0), Children = [readIcon, texts, attachment] },
                unreadMark,
            ],
        });
    }

    public void Update(float delta)
    {
        // A row with a negative index is skipped, since ShowTime reads Item.
        if (Index >= 0 && shownSecond != Get<ITimeService>().CurrentUtcTimestampInt) ShowTime();
    }

    /// <summary>
    /// The id identifies the letter, because an update can replace the title object while the
    /// letter remains the same.
    /// </summary>
    protected override object IdentityOf(InboxMessageTitleParam item) => item.MessageId;

    /// <summary>
    /// ShowTime reads Item rather than the parameter, so Item must already be the new letter when
    /// this is called.
    /// </summary>
    protected override void Fill(InboxMessageTitleParam item)
    {
        title.UpdateTitleDisplay(item);
        ShowTime();
        ShowAttachment(item);
        UpdateSelectedState(list.SelectedMessageId == item.MessageId, item.IsRead);
    }

    void UpdateSelectedState(bool isSelected, bool isRead)
    {
        // Selection outweighs having been read. A selected letter that is still unread gets the
        // selected plate but keeps the closed envelope and the unread mark; a read one that is not
        // selected is drawn faint.
        var isFaint = isRead && !isSelected;
        plate.Style = isSelected ? Selected : isRead ? Read : Unread;
        title.Style = (isFaint ? TextStyles.Soft : TextStyles.Body) with { Size = 29, Align = TextAlign.Left };
        timeReceived.Style =
            TextStyles.Small with { Color = isSelected ? Palette.Ink : Palette.InkSoft, Align = TextAlign.Left };
        readIcon.Icon = isRead ? "open-letter" : "mail";
        readIcon.Opacity = isFaint ? .7f : 1;
        unreadMark.Active = !isRead;
    }

    void ShowTime()
    {
        shownSecond = Get<ITimeService>().CurrentUtcTimestampInt;
        timeReceived.Text = Get<ILocalizationService>().Localize(
            LocalizerParams.CreateDate(Item.CreationTime, DateTimeLocalizationType.DateTimePassedSinceYesterdayDate));
    }

    void ShowAttachment(InboxMessageTitleParam item)
    {
        // The result is ignored on purpose: without data the pattern below does not match, and the
        // attachment state alone decides. With HideAttachmentState set, the state is not
        // consulted.
        Get<IInboxService>().TryGetMessageTypeAdditionalData(item.MessageType, out var data);
        attachment.Icon = data is { HideAttachmentState: true } ? "" : item.AttachmentState switch
        {
            InboxMessageAttachmentStateType.ContainsAttachments => "gift",
            InboxMessageAttachmentStateType.CollectedAttachments => "yes",
            _ => "",
        };
        attachment.Active = attachment.Icon != "";
        // Only a value that the enum does not define is logged. A defined state without an icon of
        // its own takes the default branch silently.
        if (!Enum.IsDefined(item.AttachmentState))
            Log.Error<InboxTitleCellView>(
                $"Attachment icon for attachment state {item.AttachmentState} is not handled");
    }
}
