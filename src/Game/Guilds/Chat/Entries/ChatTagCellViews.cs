using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Guilds.Chat.Entries;

/// <summary>"Today" turns into "Yesterday" at midnight.</summary>
sealed class ChatDayTagEntryCellView : ListCell<AChatEntryData>, IUpdated
{
    readonly Label day = new() { Style = TextStyles.Small with { Color = Palette.White }, Margin = new(24, 0) };
    readonly Panel tag = new() { Style = Plates.Badge, AlignX = Align.Center, AlignY = Align.Start };
    DateTime shownOn;

    public ChatDayTagEntryCellView() => Add(tag).Add(day);

    DateTime Today => Get<ITimeService>().CurrentTimeLocal.Date;

    public void Update(float delta)
    {
        if (Index >= 0 && shownOn != Today) Fill(Item);
    }

    protected override void Fill(AChatEntryData item)
    {
        shownOn = Today;
        tag.Height = item.VerticalCellSize;
        day.Text = Get<ILocalizationService>().Localize(((DayTagChatEntryData)item).LocalizerParams);
    }
}

sealed class ChatUnreadMarkerEntryCellView : ListCell<AChatEntryData>
{
    readonly Localizer text = new() { Style = TextStyles.On(Palette.Orange, 24), MaxLines = 1 };
    readonly Panel band = new() { Style = Plates.Filling(Palette.Orange), AlignY = Align.Start };

    public ChatUnreadMarkerEntryCellView() => Add(band).Add(text);

    protected override void Fill(AChatEntryData item)
    {
        band.Height = item.VerticalCellSize;
        text.Shows = ((UnreadMarkerEntryData)item).LocalizerParams;
    }
}

sealed class ChatDisclaimerCellView : ListCell<AChatEntryData>
{
    readonly Panel note = new()
    {
        Style = Plates.Hollow, Padding = new(24, 9), AlignY = Align.Start,
        Children = [new Localizer("chat.disclaimer") { Style = TextStyles.Small with { Color = Palette.Ink } }],
    };

    public ChatDisclaimerCellView() => Add(note);

    protected override void Fill(AChatEntryData item) => note.Height = item.VerticalCellSize;
}
