/*
 * Draws one ranking row and the list cell that carries it. The list makes cells through
 * LeaderboardEntryCellViewContainer and fills them with changing entries, so SetData must
 * overwrite everything an earlier entry left behind. The colours tell three states apart: plain,
 * orange for the own entry and blue for one that was searched for. TopRankMarker chooses the
 * medal, and SetData hides the rank's number where there is one.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Countries;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile.Leaderboards;

/// <summary>One row of a board. A click opens the profile.</summary>
sealed class LeaderboardEntryCellView : PressArea
{
    /// <summary>
    /// Also used by LeaderboardEntryScrollerController to work out how far to scroll, so the height
    /// of a row must stay equal to it.
    /// </summary>
    public const float RowHeight = 96;

    static readonly PlateStyle Plain = Plates.Card with { Radius = 27, Shadow = 3 };

    readonly TopRankMarker marker = new();
    readonly CustomizableProfilePicture picture = new(84);
    readonly CountryFlagLoader flag = new(51);
    readonly Localizer rank = new() { MaxLines = 1 }, name = new() { MaxLines = 1, Grow = 1 };
    readonly Localizer level = new() { Style = TextStyles.On(Palette.Blue, 30), MaxLines = 1 };
    readonly Localizer experience = new() { MaxLines = 1, Width = 186 };
    readonly Panel background = new() { BlocksPointer = false, Padding = new(12, 0, 21, 0) };

    public LeaderboardEntryCellView(Func<LeaderboardEntryCellViewData, Task> onClick)
    {
        Height = RowHeight;
        // Before the first SetData there is no entry, and a press does nothing.
        ActionAsync = () => Data is { } data ? onClick(data) : Task.CompletedTask;
        var disc = new Panel
        {
            Style = Plates.Button(Palette.Blue) with { Edge = 3, Shadow = 0 }, Width = 66, Height = 66,
            Align = Align.Center, Padding = new(0, 0, 0, 3), BlocksPointer = false, Children = [level],
        };
        Add(background).Add(new Row
        {
            Spacing = 15,
            Children =
            [
                new UiNode { Width = 108, Children = [rank, marker] },
                picture, flag, name, disc, experience, new IconView("star", 48),
            ],
        });
    }

    public LeaderboardEntryCellViewData? Data { get; private set; }

    public bool IsSearched { get; private set; }

    public void SetData(LeaderboardEntryCellViewData data)
    {
        Data = data;
        // A cell can be filled again with another entry, which must not inherit the mark.
        IsSearched = false;
        marker.UpdateTopRankMarker(data.Rank);
        rank.Shows = data.Rank;
        // Reads the icon that the marker has just been given, so it has to follow that update:
        // rank 2 shows a medal alone, rank 4 its number.
        rank.Active = marker.Icon == "";
        name.Shows = PlayerNames.ToText(data.Name);
        level.Shows = data.Level;
        experience.Shows = data.ExperienceValue;
        flag.SetFlag(data.CountryCode);
        picture.Setup(new ProfilePictureData(data.IsOwnEntry, data.CustomizableProfilePictureData));
        UpdateColors(data.IsOwnEntry ? Palette.Orange : null);
    }

    /// <summary>Marks the row that was searched for, until it shows something else.</summary>
    public void SetSearchedState()
    {
        IsSearched = true;
        UpdateColors(Palette.Blue);
    }

    /// <summary>
    /// Null brings back the plain colours and the heading style. Whole styles are assigned each
    /// time, so nothing of an earlier highlight remains.
    /// </summary>
    void UpdateColors(Gradient? highlight)
    {
        background.Style = Plain with { Colors = highlight ?? Plain.Colors };
        var style = highlight is { } colors ? TextStyles.On(colors, 32) : TextStyles.Heading;
        rank.Style = style;
        name.Style = style with { Align = TextAlign.Left };
        experience.Style = style with { Align = TextAlign.Right, EvenDigits = true };
    }
}

/// <summary>A medal for each of the first ranks.</summary>
sealed class TopRankMarker() : IconView(size: 78)
{
    static readonly string[] Medals = ["medal-first", "medal-second", "medal-third"];

    /// <summary>
    /// Rank 1 takes index 0 and rank 3 index 2; rank 4, or a rank of 0 with its index of -1, finds
    /// nothing and gives an empty icon.
    /// </summary>
    public void UpdateTopRankMarker(int rank) => Icon = Medals.ElementAtOrDefault(rank - 1) ?? "";
}

sealed class LeaderboardEntryCellViewContainer : ListCell<LeaderboardEntryCellViewData>
{
    public LeaderboardEntryCellViewContainer(Func<LeaderboardEntryCellViewData, Task> onClick)
    {
        Height = LeaderboardEntryCellView.RowHeight;
        View = Add(new LeaderboardEntryCellView(onClick));
    }

    public LeaderboardEntryCellView View { get; }

    protected override void Fill(LeaderboardEntryCellViewData item) => View.SetData(item);
}
