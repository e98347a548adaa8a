using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Profile.Pictures;

namespace Kestrel.Tidewood.Game.Profile.Leaderboards;

/// <summary>
/// Lies over a board. While the own row is out of sight it pins that row to the edge beyond which it lies, beside a
/// button that leads there. It also has the button that leads back to the top.
/// </summary>
sealed class LeaderboardOwnEntryHandler : UiNode
{
    /// <summary>The room beside the rows that the buttons take.</summary>
    public const float ButtonRoom = 108;

    const int EntryNotFoundRetryDelaySeconds = 60;

    readonly LeaderboardEntryCellView pinned;
    readonly OwnEntryIndicator above, below;
    readonly LeaderboardGoToTopIndicator goToTop;
    LeaderboardEntryCellViewData? lastKnownData;
    int lastKnownRequestTimestamp, generation;
    (int First, int Last) visible;

    public LeaderboardOwnEntryHandler(
        Func<LeaderboardEntryCellViewData, Task> onOwnRow, Func<string, Task> onIndicator, Func<Task> onGoToTop)
    {
        Children =
        [
            // A little larger than the row beneath it, whose corners would look out otherwise.
            pinned = new(onOwnRow) { Margin = new(9, -9, ButtonRoom + 9, -9) },
            above = new(SignShape.Up) { AlignY = Align.Start, ActionAsync = FocusOwnEntryAsync },
            below = new(SignShape.Down) { AlignY = Align.End, ActionAsync = FocusOwnEntryAsync },
            goToTop = new() { ActionAsync = onGoToTop },
        ];
        Forget();

        Task FocusOwnEntryAsync() => lastKnownData is { } own ? onIndicator(own.Name) : Task.CompletedTask;
    }

    /// <summary>The pinned row; null while none is.</summary>
    public LeaderboardEntryCellView? Pinned => pinned.Active ? pinned : null;

    /// <summary>For another board, or for the same anew. An answer that is still on its way is dropped.</summary>
    public void Forget()
    {
        generation++;
        lastKnownData = null;
        lastKnownRequestTimestamp = 0;
        UpdateOwnEntry();
    }

    /// <param name="visibleRanks">Both -1 without rows.</param>
    public async Task UpdateOwnEntryAsync(
        (int First, int Last) visibleRanks, string ownName, LeaderboardEntryRequestHandler requests)
    {
        visible = visibleRanks;
        if (ownName == "") lastKnownData = null;
        UpdateOwnEntry();
        if (ownName == "") return;

        var now = Get<ITimeService>().CurrentUtcTimestampInt;
        if (lastKnownData is not null || now - lastKnownRequestTimestamp < EntryNotFoundRetryDelaySeconds) return;

        lastKnownRequestTimestamp = now;
        var asked = generation;
        var entry = await requests
            .GetOwnEntryDataAsync(ownName, LeaderboardRegions.GetLeaderboardRegion(Get<ISaveService>()));
        // It is found by name, so it may be a namesake's.
        if (asked != generation || entry is not { IsOwnEntry: true }) return;
        lastKnownData = entry;
        pinned.SetData(entry);
        above.Show(entry);
        below.Show(entry);
        UpdateOwnEntry();
    }

    void UpdateOwnEntry()
    {
        above.Active = lastKnownData?.Rank < visible.First;
        below.Active = lastKnownData?.Rank > visible.Last;
        pinned.Active = above.Active || below.Active;
        pinned.AlignY = above.Active ? Align.Start : Align.End;
        goToTop.Active = !above.Active && visible.First > 1;
    }

    sealed class OwnEntryIndicator : Button
    {
        readonly CustomizableProfilePicture picture = new(72);

        public OwnEntryIndicator(SignShape direction)
        {
            (Width, Height) = (90, 132);
            AlignX = Align.End;
            Padding = new(0, 6, 0, 9);
            Colors = Palette.Orange;
            var arrow = new SignView(direction, Palette.Orange, 36) { AlignX = Align.Center };
            UiNode[] parts = direction == SignShape.Up ? [arrow, picture] : [picture, arrow];
            Add(new Column { Gather = Align.Center, Children = parts });
        }

        public void Show(LeaderboardEntryCellViewData own) =>
            picture.Setup(new ProfilePictureData(own.IsOwnEntry, own.CustomizableProfilePictureData));
    }
}

sealed class LeaderboardGoToTopIndicator : SignButton
{
    public LeaderboardGoToTopIndicator() : base(SignShape.Up, Palette.Blue, 90) =>
        (AlignX, AlignY) = (Align.End, Align.Start);
}
