/*
 * Shows how many points the player holds against what the next milestone still needs, with a
 * preview of its first reward. UpdateProgressAsync works out both amounts and starts
 * DeliverItemsAsync in the background when the points suffice. After a successful delivery that
 * method calls UpdateProgressAsync again, so a large stock of points is handed in round by round
 * until it no longer reaches the next milestone.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Containers;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Events.Thresholds;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Customers;

/// <summary>
/// The held points against the next milestone, for ladders of equal steps. It delivers them itself when they suffice.
/// </summary>
sealed class CustomerOrderBoardMilestoneDisplay : Row
{
    readonly Localizer progressText = new();
    readonly ProgressBar progress;
    readonly ItemDisplay rewardPreview = new(size: 72);
    readonly RandomResourceContainerInfoButton info = new() { Active = false, AlignY = Align.Center };
    /// <summary>
    /// UpdateProgressAsync can be called again while a delivery is running; this keeps it from
    /// starting a second one.
    /// </summary>
    bool isDelivering;

    public CustomerOrderBoardMilestoneDisplay()
    {
        Spacing = 18;
        Children = [progress = new() { Grow = 1, Height = 48, Children = [progressText] }, rewardPreview, info];
    }

    public async Task UpdateProgressAsync(EventParam run)
    {
        var events = Get<IEventService>();
        var ladder = Get<IBalancingDataService>().Current.LadderOf(run);
        var bracket = ladder is null ? 0 : await events.GetThresholdEventLevelBracketsAsync(run.EventId);
        if (IsDestroyed) return;
        // Only the first step of the bracket is read, as it stands for all of them. Requiring it
        // to be above 0 also keeps the remainder below from dividing by zero.
        if (ladder?.GetThresholdsForLevelBracket(bracket) is not [{ AdditionalRequiredPoints: > 0 } step, ..])
        {
            ClearDisplay();
            return;
        }

        var delivered = events.TryGetEventThresholdByServerId(run.EventId, out var state) ? state.Points : 0;
        // With steps of 50 and 120 points delivered, 120 % 50 = 20, so 30 are needed. At exactly
        // 100 the remainder is 0 and a full 50 are needed, so the result doesn't drop to 0 on a
        // boundary.
        var needed = step.AdditionalRequiredPoints - delivered % step.AdditionalRequiredPoints;
        var held = Get<IPlayerInventoryService>().GetAmount(ladder.PointsType);
        Show(held, needed, step.ThresholdReward is [var main, ..] ? main : null);
        if (held >= needed && !isDelivering) InBackground(() => DeliverItemsAsync(run, ladder.PointsType));
    }

    public void Show(long held, long needed, ItemTransaction? reward)
    {
        // The amount needed must not be 0. The share isn't capped here: 60 held against 30 needed
        // gives 2.
        progress.Share = (float)held / needed;
        progressText.Shows = LocalizerParams.CreateText("displays.progress", held, needed);
        rewardPreview.Shows = reward;
        info.Active = reward is { Item: var item } && info.TrySetRandomResourceId(item);
    }

    void ClearDisplay()
    {
        progress.Share = 0;
        progressText.Shows = null;
    }

    async Task DeliverItemsAsync(EventParam run, InventoryItemData points)
    {
        var pellets = Get<IFlyingRewardPelletService>();
        var inventory = Get<IPlayerInventoryService>();
        var held = inventory.GetAmount(points);
        isDelivering = true;
        // The flag is released before the update below, which could otherwise not start the next
        // delivery.
        using (new DisposeAction(() => isDelivering = false))
            await Get<IEventService>().DeliverEventThresholdPointsAsync(run.EventId);
        // Points that haven't gone down mean that nothing was delivered. Stopping here also
        // prevents an endless round of update and delivery.
        if (inventory.GetAmount(points) >= held) return;

        // Has to happen before the update, which replaces the preview with the reward of the next
        // milestone.
        if (rewardPreview.Shows is { } reward) pellets.DropPellets([reward], rewardPreview.WindowBounds.Center);
        if (IsEnabled) await UpdateProgressAsync(run);
    }
}
