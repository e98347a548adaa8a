using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Guilds.Chat.Entries;

/// <summary>
/// The rows of a room. Each message is measured once, with a hidden label, so that a new one costs the same in a long
/// chat as in a short one.
/// </summary>
sealed class ChatEntryScrollerController : UiNode
{
    const float DefaultSpacing = 20, SameAuthorSpacing = 10, DisclaimerSpacing = 24;
    const float TagHeight = 45, DisclaimerHeight = 126;

    static readonly CellTemplate<AChatEntryData>
        Message = new(() => new ChatMessageCellView()),
        DayTag = new(() => new ChatDayTagEntryCellView()),
        UnreadMarker = new(() => new ChatUnreadMarkerEntryCellView()),
        Disclaimer = new(() => new ChatDisclaimerCellView());

    readonly RecyclingList<AChatEntryData> list;
    readonly Label testTextField = new() { Style = ChatMessageCellView.TextStyleOf(isOwn: false), Active = false };
    float listWidth;
    bool needsDataReloadOnEnable;

    public ChatEntryScrollerController()
    {
        list = new() { Padding = new(24, 18, 24, 0), Template = TemplateOf, LengthOf = GetCellViewSize };
        Children = [new Panel { Style = Plates.Tray }, list, testTextField];
    }

    /// <summary>Whether the newest row is in sight.</summary>
    public bool ShowsEnd => list.Overflow - list.Scroll < 2 * DefaultSpacing;

    public void SetData(List<AChatEntryData> entries)
    {
        list.Items = entries;
        FocusFirstUnreadMessage();
    }

    /// <summary>Shows the newest row, unless the player has scrolled up to read.</summary>
    public void ReloadData(List<AChatEntryData> entries, bool mustShowEnd = false)
    {
        var showsEnd = mustShowEnd || ShowsEnd;
        list.Items = entries;
        if (!IsEnabled) needsDataReloadOnEnable = true;
        else if (showsEnd) _ = list.JumpToAsync(entries.Count - 1, at: 1);
    }

    protected override void OnEnabled()
    {
        Listen<UiScaleChangedEvent>(_ =>
        {
            var share = list.ScrollShare;
            ForgetSizes(list.Items);
            list.Reload();
            list.ScrollShare = share;
        });
        if (needsDataReloadOnEnable) FocusFirstUnreadMessage();
        needsDataReloadOnEnable = false;
    }

    /// <summary>Without a marker it counts beyond the last row, and the list goes to its end.</summary>
    void FocusFirstUnreadMessage() =>
        _ = list.JumpToAsync(list.Items.TakeWhile(entry => entry is not UnreadMarkerEntryData).Count());

    static CellTemplate<AChatEntryData> TemplateOf(AChatEntryData entry) => entry.EntryType switch
    {
        ChatEntryType.DayTag => DayTag,
        ChatEntryType.UnreadMarker => UnreadMarker,
        ChatEntryType.Disclaimer => Disclaimer,
        _ => Message,
    };

    /// <summary>With the gap below it.</summary>
    float GetCellViewSize(AChatEntryData entry, float width)
    {
        if (width != listWidth) ForgetSizes(list.Items);
        listWidth = width;
        if (entry is ChatMessageEntryData message)
            return GetChatMessageViewSize(message) + (message.UseReducedSpacing ? SameAuthorSpacing : DefaultSpacing);

        var isDisclaimer = entry is ChatDisclaimerEntryData;
        (entry.HorizontalCellSize, entry.VerticalCellSize) = (width, isDisclaimer ? DisclaimerHeight : TagHeight);
        return entry.VerticalCellSize + (isDisclaimer ? DisclaimerSpacing : DefaultSpacing);
    }

    float GetChatMessageViewSize(ChatMessageEntryData entry)
    {
        if (entry.VerticalCellSize > 0) return entry.VerticalCellSize;
        var widest = listWidth - ChatMessageCellView.TextPadding.Size.X;
        var size = ChatMessageCellView.TextPadding.Size + ChatMessageCellView.TimestampSize;
        if (entry.ShowProfileInformation) size += ChatMessageCellView.ProfileSize;
        testTextField.Text = Get<ILocalizationService>().Localize(
            LocalizerParams.CreateUnlocalizedPlainText(entry.ChatMessageParam.Message));
        size += testTextField.Measure(new(widest - ChatMessageCellView.TextPadding.Size.X, float.PositiveInfinity));

        var narrowest = MathF.Max(ChatMessageCellView.MinCellViewWidth, widest * ChatMessageCellView.MinWidthShare);
        entry.HorizontalCellSize = MathF.Max(narrowest, MathF.Min(size.X, widest));
        return entry.VerticalCellSize = MathF.Max(size.Y, ChatMessageCellView.MinCellViewHeight);
    }

    static void ForgetSizes(IReadOnlyList<AChatEntryData> entries)
    {
        foreach (var entry in entries) entry.VerticalCellSize = 0;
    }
}
