/*
 * Lists the cruise missions that the player has ended, today's above the earlier ones, in a single
 * recycling list. Each time the dialog is enabled, it asks the cruise service for the missions and
 * lays them out as one flat run of rows: a heading, missions or a remark, a second heading,
 * missions or a remark. A row with a mission goes to the mission cell, a row without one to the
 * text cell. The mission cell looks up icons, description and numbers itself when it is filled, so
 * a row needs to carry no more than the mission.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events.Tournaments;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Events.CruiseShip.Ui;

/// <summary>
/// The list picks its cell by whether a row has a mission, not by this value. The text cell reads
/// it to tell a remark from a heading and to find the one row with a countdown.
/// </summary>
enum CruiseShipPlayerMissionOverviewCellType { None, MissionData, MissionAmountReset, MissionHeader, Info }

/// <summary>A mission, or a line of text.</summary>
sealed record CruiseShipPlayerMissionOverviewCellData(
    CruiseShipPlayerMissionOverviewCellType CellType, LocalizerParams? Text = null,
    GuildCruiseShipMissionParam? Mission = null);

/// <summary>The missions that the player has ended: today's, then the earlier ones.</summary>
sealed class CruiseShipPlayerMissionOverviewDialog : View<bool>
{
    static readonly CellTemplate<CruiseShipPlayerMissionOverviewCellData>
        MissionCell = new(() => new CruiseShipPlayerMissionOverviewCellView()),
        TextCell = new(() => new CruiseShipPlayerMissionOverviewInfoCellView());

    /// <summary>
    /// The template must keep rows without a mission away from the mission cell, which uses the
    /// mission unchecked.
    /// </summary>
    readonly RecyclingList<CruiseShipPlayerMissionOverviewCellData> scroller = new()
    {
        Template = row => row.Mission is null ? TextCell : MissionCell, Spacing = 9, Padding = 18,
    };

    protected override void OnCreated() => Add(new DialogFrame
    {
        Width = 1080, Icon = "list", Title = new Localizer("cruise.mine"),
        Children = [new Panel { Style = Plates.Tray, Height = 660, Children = [scroller] }],
    });

    protected override void OnEnabled() => ShowScroller();

    void ShowScroller()
    {
        var cruise = Get<ICruiseShipService>();
        // These counts come from the service and aren't taken from the rows below, so the heading
        // needn't match the number of today's rows.
        var (completed, limit, _) = cruise.GetCompletedMissionAmountAndMissionLimit();
        // Splits the player's missions by a yes-or-no test. A lookup answers a missing key with an
        // empty sequence, so either half can be read even when all missions fall into the other.
        var isToday = cruise.CurrentMissions.Where(mission => mission.IsEndedBy(Get<IPlayerService>().PlayerId.Current))
            .ToLookup(cruise.WasMissionCompletedToday);
        // With two missions today and none before, this makes five rows: heading, mission,
        // mission, archive heading, remark.
        scroller.Items =
        [
            new(CruiseShipPlayerMissionOverviewCellType.MissionAmountReset,
                CreateText("cruise.daily", completed, limit)),
            .. CreateMissionCellViewData(isToday[true], "cruise.mine.noneToday"),
            new(CruiseShipPlayerMissionOverviewCellType.MissionHeader, CreateText("cruise.mine.archive")),
            .. CreateMissionCellViewData(isToday[false], "cruise.mine.noneBefore"),
        ];
        scroller.Scroll = 0;
    }

    /// <summary>
    /// The remark is put in only when there are no missions, so a heading is followed by at least
    /// one row.
    /// </summary>
    static IEnumerable<CruiseShipPlayerMissionOverviewCellData> CreateMissionCellViewData(
        IEnumerable<GuildCruiseShipMissionParam> missions, string noneKey) => missions
        .Select(mission => new CruiseShipPlayerMissionOverviewCellData(
            CruiseShipPlayerMissionOverviewCellType.MissionData, Mission: mission))
        .DefaultIfEmpty(new(CruiseShipPlayerMissionOverviewCellType.Info, CreateText(noneKey)));
}

sealed class CruiseShipPlayerMissionOverviewCellView : ListCell<CruiseShipPlayerMissionOverviewCellData>
{
    /// <summary>
    /// Stands in for a mission or state icon that the service can't find, so that a reused cell
    /// doesn't keep the icon of its former row.
    /// </summary>
    const string MissingIcon = "help";

    readonly IconView icon = new(size: 69), pointsIcon = new(size: 42), stateIcon = new(size: 54);
    readonly Localizer
        description = new() { Grow = 1, MaxLines = 2, Style = TextStyles.Body with { Align = TextAlign.Left } },
        amount = new() { MinWidth = 60, Style = TextStyles.Number },
        points = new() { Width = 60, Style = TextStyles.Number };

    public CruiseShipPlayerMissionOverviewCellView()
    {
        Height = 93;
        Add(new Panel
        {
            Style = Plates.Card with { Radius = 24 }, Padding = new(18, 0), BlocksPointer = false,
            Children =
                [new Row { Spacing = 15, Children = [icon, amount, description, pointsIcon, points, stateIcon] }],
        });
    }

    protected override void Fill(CruiseShipPlayerMissionOverviewCellData row)
    {
        var cruise = Get<ICruiseShipService>();
        // Holds because the dialog's template sends only rows with a mission here.
        var mission = row.Mission!;
        // May be null. The amount and the points then show 0, as does the amount of a type without
        // a quest task.
        var type = Get<IBalancingDataService>().Current.TypeOf(mission);
        icon.Icon = cruise.TryGetMissionIcon(mission.MissionId, out var task) ? task : MissingIcon;
        stateIcon.Icon = cruise.TryGetCruiseShipMissionStateIcon(mission.State, out var state) ? state : MissingIcon;
        pointsIcon.Icon = Get<ICruiseShipTournamentService>().Tournament.PointsDefinition.Icon;
        // Null is set on purpose when there is no description; otherwise the text of the cell's
        // former mission would stay.
        description.Shows = cruise.TryGetMissionDescription(mission.MissionId, out var text) ? text : null;
        amount.Shows = type?.TryGetQuestTaskBalancing()?.Amount ?? 0;
        points.Shows = type?.TournamentPoints ?? 0;
    }
}

/// <summary>A heading or a remark. The day's heading also counts down to the next cycle.</summary>
sealed class CruiseShipPlayerMissionOverviewInfoCellView : ListCell<CruiseShipPlayerMissionOverviewCellData>
{
    readonly Localizer text = new() { MaxLines = 1 };
    readonly TimerDisplayHolder reset = new() { AlignY = Align.Center, WarnsFrom = 0 };

    public CruiseShipPlayerMissionOverviewInfoCellView()
    {
        Height = 69;
        Add(new Row { Spacing = 24, Gather = Align.Center, Children = [text, reset] });
    }

    protected override void Fill(CruiseShipPlayerMissionOverviewCellData row)
    {
        text.Shows = row.Text;
        text.Style =
            row.CellType == CruiseShipPlayerMissionOverviewCellType.Info ? TextStyles.Soft : TextStyles.Heading;
        // Set for each row, on or off, since a reused cell may have been the daily heading before.
        reset.Active = row.CellType == CruiseShipPlayerMissionOverviewCellType.MissionAmountReset;
        reset.UpdateTimerDisplay(Get<ICruiseShipService>().NextCycleUpdateTimestamp);
    }
}
