/*
 * Shows the first reward of an order if it is a resource tied to a running event. The outer node
 * stays active and switches its inner panel, so ShowEventRewardIfNeeded can be called again with
 * other rewards to show or hide it.
 */
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using SkiaSharp;

namespace Kestrel.Tidewood.Game.Events.Ui;

/// <summary>What an order pays in an event's goods, on the event's colour. Otherwise it takes no room.</summary>
public sealed class EventResourceRewardDisplay : UiNode
{
    readonly ItemDisplay item;
    readonly Panel container;

    public EventResourceRewardDisplay(float size = 72)
    {
        item = new(size: size);
        container = Add(new Panel { Padding = new(6, 3), Align = Align.Center, Active = false, Children = [item] });
    }

    /// <param name="eventRewards">Only the first counts.</param>
    /// <param name="locaKeyThatUsesAmountAsPlaceholder">Null = "+3".</param>
    public void ShowEventRewardIfNeeded(
        IEnumerable<ItemParam> eventRewards, string? locaKeyThatUsesAmountAsPlaceholder = null)
    {
        var design = Get<IBalancingDataService>().Current;
        // An empty list ends up as a default transaction with an amount of 0, which the next line
        // takes as no reward.
        var reward = eventRewards.FirstOrDefault()?.ToItemTransaction() ?? default;
        // Null unless the amount is positive, the item is found, it is a resource and that
        // resource belongs to an event. One null is enough to hide the panel.
        var related = reward.Amount > 0 ? (design.Items.Find(reward.Item) as ResourceType)?.RelatedEvent : null;
        container.Active = related is not null && Get<IEventService>().IsRunning(related);
        if (!container.Active) return;

        // A missing or unreadable colour makes TryParse fail, and the plate keeps the colours of
        // its own style.
        container.Style = SKColor.TryParse(design.Events.Find(related)?.RewardBackgroundColor, out var color)
            ? Plates.Hollow with { Colors = color }
            : Plates.Hollow;
        var key = locaKeyThatUsesAmountAsPlaceholder ?? "displays.gain";
        item.Setup(reward.Item, LocalizerParams.CreateText(key, reward.Amount));
    }
}
