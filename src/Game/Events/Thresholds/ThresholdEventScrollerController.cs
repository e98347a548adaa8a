/*
 * Shows the ladder of the delivery dialog and plays the climb to a new state. ShowCurrentState
 * fills the list, and must come first, since AnimateProgressAsync starts from the cells that the
 * list holds. That method animates them one after another towards freshly built cells and ends
 * with ShowCurrentState on the final data. Meanwhile heldBack keeps new rewards out of the
 * counters, until their threshold is reached or the climb ends.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Quests.Characters;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Events.Thresholds.ThresholdEventCellView;

namespace Kestrel.Tidewood.Game.Events.Thresholds;

/// <summary>The ladder of the delivery dialog. It scrolls by itself as the points climb it.</summary>
sealed class ThresholdEventScrollerController : Panel
{
    const float AutomaticScrollDurationPerCellToShow = .22f;

    readonly ThresholdEventCellViewDataFactory factory;

    readonly RecyclingList<ThresholdEventCellViewData, ThresholdEventCellView> list = new()
    {
        Direction = Axis.Horizontal, Padding = new(12, 21, 12, 12), CanScroll = false,
    };

    /// <summary>Rewards that are paid already; the counters show each when its threshold is reached.</summary>
    readonly List<(ThresholdEventCellViewData Cell, IDisposable Hold)> heldBack = [];

    public ThresholdEventScrollerController(ThresholdEventType ladder)
    {
        factory = new(ladder);
        (Style, Width, Height) = (Plates.Tray, 4.3f * LadderRung.Breadth, LadderRung.Tallness + 33);
        Children = [list];
    }

    /// <summary>Returns how many thresholds are collected.</summary>
    public int ShowCurrentState(EventThresholdParam state)
    {
        list.Items = factory.FillWithCellViewData(state.Threshold, state.Points, state.LevelBracketId, out var claimed);
        _ = list.JumpToAsync(claimed - 1);
        return claimed;
    }

    /// <summary>Fills the bar cell by cell, up to the new state. Returns how many thresholds are collected.</summary>
    public async Task<int> AnimateProgressAsync(EventThresholdParam state, CharacterInstance character)
    {
        // These cells are only targets; the list keeps the old ones until the end, so each bar
        // starts from what is on screen.
        var updated = factory.FillWithCellViewData(state.Threshold, state.Points, state.LevelBracketId, out _);
        var inventory = Get<IPlayerInventoryService>();
        // Takes the rewards of thresholds that the new points reach but the list shows as open. If
        // 100 is completed and the points rise to 250, the rewards at 200 are held and those at
        // 300 are not.
        heldBack.AddRange(list.Items
            .Where(cell => !cell.IsThresholdCompleted && cell.PointRequirement <= state.Points)
            .SelectMany(cell => cell.Rewards, (cell, reward) => (cell, inventory.HoldBack(reward))));
        try
        {
            // Awaiting each cell makes the bar fill in list order; cells that are full already are
            // passed over.
            foreach (var (index, cell) in list.Items.Index().Where(each => each.Item.ProgressBarFillPercentage < 1))
                await AnimateCellViewProgressAsync(cell, updated, index, character, onReached: () => CountRewards(cell));
        }
        finally
        {
            // Runs after a cancellation or failure too, as a hold left behind would keep its
            // reward out of the counters.
            CountRewards();
        }
        return ShowCurrentState(state);
    }

    /// <summary>Lets the counters show what a threshold has brought, or all of them.</summary>
    public void CountRewards(ThresholdEventCellViewData? only = null)
    {
        // FindAll makes a copy, so removing from heldBack does not disturb the loop. A hold is
        // disposed only by the call that removes it.
        foreach (var held in heldBack.FindAll(held => only is null || held.Cell == only))
            if (heldBack.Remove(held)) held.Hold.Dispose();
    }

    async Task AnimateCellViewProgressAsync(
        ThresholdEventCellViewData shown, List<ThresholdEventCellViewData> updated, int index,
        CharacterInstance character, Action onReached)
    {
        // Ends the whole climb once the panel is disabled, not just this cell.
        UntilDisabled.ThrowIfCancellationRequested();
        // Matched by threshold number rather than index, since the two lists come from separate
        // fills.
        if (updated.Find(cell => cell.ThresholdNumber == shown.ThresholdNumber) is not { } next)
        {
            Skip("matching threshold");
            return;
        }
        var (before, after) = (shown.ProgressBarFillPercentage, next.ProgressBarFillPercentage);
        // Cells whose fill stays the same take no time. The tolerance is relative: at .5, a change
        // of up to .0000005 counts as none, and 0 to 0 returns as well.
        if (MathF.Abs(after - before) <= 1e-6f * after) return;
        if (list.CellAt(index) is not ThresholdEventCellView view)
        {
            Skip("cellView");
            return;
        }
        // Started before the scroll and awaited after it, so that both run at once.
        var animation = view.AnimateProgressAsync(next, character, onReached);
        if (before < Reached && after >= Reached) await ScrollToDataIndexAsync(index);
        await animation;

        void Skip(string what) => Log.Error<ThresholdEventScrollerController>(
            $"Found no {what} for threshold number {shown.ThresholdNumber}, skipping cell view animation");
    }

    /// <summary>
    /// The delay caps the wait at .44 seconds, twice the scroll, so a jump that does not finish
    /// cannot hold up the climb.
    /// </summary>
    Task ScrollToDataIndexAsync(int index) => Task.WhenAny(
        list.JumpToAsync(index, AutomaticScrollDurationPerCellToShow),
        Stage.Loop.Delay(2 * AutomaticScrollDurationPerCellToShow));
}
