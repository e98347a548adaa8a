/*
 * Shows the parts of an order that the dialogs have in common: wanted goods, rewards with event
 * bonuses, and the countdown to the next order. The owner calls the show or update method of each
 * part with the same order, or null for none. Each one compares the clock with StartTime at that
 * call, and nothing here refreshes by itself, so the owner calls again when an order starts or
 * expires.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Events.Tournaments;
using Kestrel.Tidewood.Game.Events.Ui;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Ui;

/// <summary>What an order asks for. While it hasn't come yet, that is only a preview.</summary>
sealed class OrderRequirements : Column
{
    /// <summary>
    /// The displays are created once and reused. Goods beyond the fourth aren't shown, neither in
    /// the row nor in the preview.
    /// </summary>
    const int Places = 4;

    readonly Localizer title = new() { Style = TextStyles.Soft };
    readonly TimedOrderRequirementDisplay[] displays;
    readonly RewardDisplay preview;

    public OrderRequirements(float size)
    {
        displays = [.. Enumerable.Range(0, Places).Select(_ => new TimedOrderRequirementDisplay(size))];
        preview = new(Places, size * .75f);
        Spacing = 6;
        Children = [title, new Row { Spacing = 12, Gather = Align.Center, Children = displays }, preview];
    }

    public bool ShouldPreviewRequirements { get; init; }

    public void ShowOrderRequirements(OrderParam? order)
    {
        var now = Get<ITimeService>().CurrentUtcTimestampInt;
        var goods = order?.Requirements() ?? [];
        // False for a missing order too, as a comparison with null is false.
        var hasStarted = now >= order?.StartTime;
        // With two goods in a started order, the first two displays are set up and the last two go
        // off. Before the start all four are off and the preview can take over.
        foreach (var (i, display) in displays.Index())
            if (hasStarted && i < goods.Count) display.Setup(goods[i], order!.IsExpired(now));
            else display.Active = false;

        preview.Active = !hasStarted && ShouldPreviewRequirements;
        preview.ShowRewardsWithoutPositiveKey(goods.Take(Places));
        // The preview may be active with no goods in it, so the title also needs at least one;
        // otherwise it would head an empty space.
        title.Active = goods.Count > 0 && (hasStarted || preview.Active);
        title.Shows = LocalizerParams.CreateText(hasStarted ? "orders.wants" : "orders.nextWants");
    }
}

/// <summary>One wanted good. It is crossed out when its order's time is over.</summary>
sealed class TimedOrderRequirementDisplay : UiNode
{
    readonly ItemRequirementDisplay requirement;
    readonly IconView expired;

    public TimedOrderRequirementDisplay(float size) =>
        Children = [requirement = new(size: size), expired = new("no", size * .5f) { Interactable = false }];

    public void Setup(ItemTransaction needed, bool isExpired)
    {
        // An expired order hides the checkmark, which would clash with the cross drawn over the
        // same good.
        requirement.Setup(needed, default(InventoryTypes),
            isExpired ? ItemRequirementDisplay.Options.AlwaysHideCheckmark : ItemRequirementDisplay.Options.Nothing);
        expired.Active = isExpired;
        // ShowOrderRequirements switches unused displays off, so one that is used again has to be
        // switched on here.
        Active = true;
    }
}

/// <summary>What an order pays, with the points and goods of running events.</summary>
sealed class OrderRewards : Column
{
    readonly Localizer title = new() { Style = TextStyles.Soft };
    readonly RewardDisplay rewards;
    readonly OrderBonusDisplay bonus;

    public OrderRewards(float size)
    {
        Spacing = 6;
        rewards = new(4, size);
        bonus = new(size);
        Children = [title, new Row { Spacing = 12, Gather = Align.Center, Children = [rewards, bonus] }];
    }

    /// <summary>
    /// Without it, the whole column stays hidden until the order has started.
    /// </summary>
    public bool ShouldPreviewRewards { get; init; }

    public void ShowOrderRewards(OrderParam? order)
    {
        var now = Get<ITimeService>().CurrentUtcTimestampInt;
        var hasStarted = now >= order?.StartTime;
        var isExpired = order?.IsExpired(now) ?? false;
        // Set before the early return, so that a null order hides what the last one showed.
        Active = order is not null && (hasStarted || ShouldPreviewRewards);
        if (order is null) return;

        // Expiry is tested first, because an expired order has started as well and would otherwise
        // be headed as a running one.
        title.Shows = LocalizerParams.CreateText(
            isExpired ? "orders.expired" : hasStarted ? "orders.rewards" : "orders.nextRewards");
        // An expired order pays nothing any more, so the list is emptied while the title stays.
        rewards.ShowRewards(isExpired ? [] : order.Reward);
        bonus.Show(order.PointsReward, order.EventReward);
        // A preview shows the plain rewards only; the bonus waits for the start. This follows Show
        // so that it has the last word on visibility.
        bonus.Active = hasStarted && !isExpired;
    }
}

/// <summary>Tournament points and event goods, while there are any to earn.</summary>
sealed class OrderBonusDisplay : Row
{
    readonly TournamentPointDisplay points;
    readonly EventResourceRewardDisplay eventGoods;

    public OrderBonusDisplay(float size)
    {
        Gather = Align.Center;
        Children = [points = new(size), eventGoods = new(size)];
    }

    /// <param name="key">A text with the amount in it; by default it is shown as a gain.</param>
    public void Show(long basePoints, IReadOnlyList<ItemParam> eventReward, string? key = null)
    {
        // Both displays get the same key, so points and event goods are worded alike.
        points.TryAddTournamentPoints(basePoints, key);
        eventGoods.ShowEventRewardIfNeeded(eventReward, key);
    }
}

/// <summary>Counts down to an order that hasn't come yet.</summary>
sealed class OrderCooldown : Column
{
    readonly TimerDisplayHolder timer = new() { WarnsFrom = 0, AlignX = Align.Center };

    public OrderCooldown()
    {
        Spacing = 9;
        Children = [new Localizer("orders.nextIn") { Style = TextStyles.Heading }, timer];
    }

    public void UpdateCooldownTimer(OrderParam? order)
    {
        // Hidden without an order and from the StartTime on: with a start at 530 it shows 30
        // seconds at 500, and a call at 530 hides it.
        Active = Get<ITimeService>().CurrentUtcTimestampInt < order?.StartTime;
        if (Active) timer.EndTimestamp = order!.StartTime;
    }
}
