/*
 * Shows progress in the running event that belongs to an order board, in one of two forms. Boards
 * with a threshold bar get the ladder row, and the others get the milestone display, which is
 * refreshed on every call. The ladder is filled once each time the node is enabled, and from then
 * on it moves only through GrowAsync, driven by inventory display updates. Both forms count
 * delivered and held points, and every step looks the event up again, since it may have ended.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Events.Thresholds;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Customers;

/// <summary>The progress in the event whose customers these are: its ladder, or only the next milestone.</summary>
sealed class CustomerOrderBoardProgressBarHandler(OrderboardSlotType board) : UiNode
{
    readonly ThresholdEventProgressBar bar = new();
    readonly Row ladderRow = new() { Spacing = 18, Active = false };
    readonly CustomerOrderBoardMilestoneDisplay milestone = new() { Active = false };
    /// <summary>
    /// Tells that the ladder has its starting value for this opening.
    /// </summary>
    bool wasInitialThresholdBarUpdated;

    DesignData Design => Get<IBalancingDataService>().Current;

    /// <summary>
    /// Searched anew on each read: the first active event that is tied to this board and whose
    /// requirements the player meets, or null. Callers keep the result in a local to work with one
    /// event throughout.
    /// </summary>
    EventParam? RunningEvent => Get<IEventService>().GetAllEvents().FirstOrDefault(run =>
        Get<IEventService>().IsEventParamActive(run)
        && Design.EventOf(run) is { } host && host.EventOrderboardsMetaData?.OrderboardId == board.Id
        && host.Requirements.AreMet(Get<IPlayerFacts>()));

    public async Task UpdateProgressBarAsync()
    {
        if (!IsEnabled || RunningEvent is not { } run) return;
        if (!board.HasEventThresholdProgressBar)
        {
            milestone.Active = true;
            await milestone.UpdateProgressAsync(run);
            return;
        }

        // Later calls stop here, as the dialog calls this on each board update and a refill would
        // put the bar at its total without animation.
        if (wasInitialThresholdBarUpdated || Design.LadderOf(run) is not { } ladder) return;
        if (await StateOfAsync(run) is not { } state) return;
        // With 120 points delivered and 30 shown as held, the bar stands at 150. It uses the shown
        // amount because GrowAsync continues from display updates.
        var total = state.Points + Get<IPlayerInventoryService>().Shown(ladder.PointsType).Current;
        ladderRow.Active = wasInitialThresholdBarUpdated = true;
        bar.UpdateDisplayWithoutAnimation(total, total, state);
    }

    protected override void OnCreated()
    {
        ladderRow.Add(new PressArea { Grow = 1, Children = [bar], ActionAsync = OpenLadderAsync });
        ladderRow.Add(new Button
        {
            Label = new Localizer("orders.customers.prizes"), Icon = "gift", Colors = Palette.Orange,
            ActionAsync = OpenLadderAsync,
        });
        Add(ladderRow);
        Add(milestone);
    }

    protected override void OnEnabled()
    {
        Listen<InventoryDisplayUpdateEvent>(update => InBackground(() => GrowAsync(update.Change)));
        InBackground(UpdateProgressBarAsync);
    }

    /// <summary>
    /// The next opening then fills the ladder afresh, including whatever changed while this node
    /// wasn't listening.
    /// </summary>
    protected override void OnDisabled() => wasInitialThresholdBarUpdated = false;

    /// <summary>There the held points are turned into prizes.</summary>
    Task OpenLadderAsync() => RunningEvent is { } run && Design.LadderOf(run) is { } ladder
        ? ThresholdEventDialogs.OpenAsync(Stage.Tools, ladder)
        : Task.CompletedTask;

    /// <summary>Points that the player holds count as well as those delivered.</summary>
    async Task GrowAsync(InventoryChange change)
    {
        // Losses are ignored, so the bar only ever grows here, and nothing is animated before the
        // first fill has made the row active.
        if (!ladderRow.Active || change.Difference <= 0 || RunningEvent is not { } run) return;
        // Compared before the state is requested, so changes of other items cost no call to the
        // event service.
        if (Design.LadderOf(run)?.PointsType == change.Item && await StateOfAsync(run) is { } state)
            await bar.AnimateProgressAsync(
                state.Points + change.PreviousAmount, state.Points + change.CurrentAmount, state);
    }

    /// <summary>Null, too, if the dialog has gone meanwhile.</summary>
    async Task<EventThresholdParam?> StateOfAsync(EventParam run)
    {
        var state = await Get<IEventService>().GetEventThresholdParamWithSetLevelBracketAsync(run.EventId);
        if (state is null)
            Log.Error<CustomerOrderBoardProgressBarHandler>(
                $"Failed to get event threshold param for event {run.EventId}");
        // Callers need a single null check for both cases, a missing state and a node disabled
        // during the await. Only the first is logged.
        return IsEnabled ? state : null;
    }
}
