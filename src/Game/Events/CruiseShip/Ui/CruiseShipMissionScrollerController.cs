/*
 * Lays out the missions as one scrolling list: a heading, those that can be picked, and below a
 * second heading those under way. SetData turns the two lists into rows, and the template chooses
 * the kind of cell for each row. Mission cells share the latest guild task through the guildInfo
 * field, which they wait for before they look up a player elsewhere.
 */
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Events.CruiseShip.Ui;

enum CruiseShipScrollerType { MissionCellView, OngoingMissionSeparator, PickableMissionInfoHeader }

/// <summary>A mission, or a heading above some.</summary>
sealed record CruiseShipMissionCellViewData(CruiseShipScrollerType CruiseShipScrollerType)
{
    /// <summary>
    /// Set on mission rows, where the cell relies on it, and null on headings, which use Heading
    /// instead.
    /// </summary>
    public CruiseShipMissionDetailsData? Details { get; init; }
    public LocalizerParams? Heading { get; init; }
}

sealed class CruiseShipMissionScrollerController : RecyclingList<CruiseShipMissionCellViewData>
{
    /// <summary>
    /// Already completed, so a cell that waits for it before the first SetData goes straight on.
    /// </summary>
    Task guildInfo = Task.CompletedTask;

    public CruiseShipMissionScrollerController(Action<int> onTaskPressed, Func<int, bool> isTaskSelected)
    {
        // The lambda reads the field when it is called, so cells made earlier also wait for the
        // newest task.
        CellTemplate<CruiseShipMissionCellViewData>
            mission = new(() => new CruiseShipMissionCellView(onTaskPressed, isTaskSelected, () => guildInfo)),
            heading = new(() => new CruiseShipMissionInfoHeaderCellView()) { FillsLine = true };
        // Both kinds of heading share one template and differ only in their text.
        Template = row => row.CruiseShipScrollerType == CruiseShipScrollerType.MissionCellView ? mission : heading;
        Lanes = 5;
        Spacing = 15;
        Padding = new(21, 12, 21, 21);
    }

    /// <summary>Keeps the scroll position.</summary>
    /// <param name="guildInfoTask">Ends when the guild's members are known.</param>
    public void SetData(
        LocalizerParams header, List<CruiseShipMissionDetailsData> pickable, List<CruiseShipMissionDetailsData> ongoing,
        Task guildInfoTask)
    {
        // Set before Items, because cells filled from the new rows ask for this task.
        guildInfo = guildInfoTask;
        List<CruiseShipMissionCellViewData> rows =
            [new(CruiseShipScrollerType.PickableMissionInfoHeader) { Heading = header }, .. pickable.Select(Row)];
        // With 7 to pick and 2 under way there are 11 rows, headings included. With none under way
        // the second heading is left out and there are 8.
        if (ongoing.Count > 0)
            rows.Add(new(CruiseShipScrollerType.OngoingMissionSeparator)
            {
                Heading = LocalizerParams.CreateText("cruise.ongoing"),
            });
        Items = [.. rows, .. ongoing.Select(Row)];

        static CruiseShipMissionCellViewData Row(CruiseShipMissionDetailsData details) =>
            new(CruiseShipScrollerType.MissionCellView) { Details = details };
    }

    /// <summary>
    /// The index counts headings too, so the first mission is at 1. Headings have no details and
    /// never match. Call it after SetData, since it searches the current rows.
    /// </summary>
    public void JumpToMissionServerId(int missionServerId) =>
        _ = JumpToAsync(Items.ToList().FindIndex(row => row.Details?.Mission.Id == missionServerId), at: .5f);
}

sealed class CruiseShipMissionInfoHeaderCellView : ListCell<CruiseShipMissionCellViewData>
{
    readonly Localizer text;

    public CruiseShipMissionInfoHeaderCellView()
    {
        Height = 51;
        text = Add(new Localizer { Style = TextStyles.Heading, MaxLines = 1 });
    }

    protected override void Fill(CruiseShipMissionCellViewData row) => text.Shows = row.Heading;
}
