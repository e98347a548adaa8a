using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Quests.OrderBoards;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Market;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>The next step to a sale at the market, for an order that can be filled at once or else is picked.</summary>
/// <param name="kept">What the player needs for something else.</param>
sealed class WayToSell(GuidanceController guidance, params IReadOnlyList<ItemTransaction> kept)
{
    readonly IPlayerInventoryService inventory = guidance.Get<IPlayerInventoryService>();

    /// <summary>Whether somebody there wants what the player has.</summary>
    public bool IsReady => FindOrder()?.CanOrderBeFulfilled(Now, inventory) == true;

    int Now => guidance.Get<ITimeService>().CurrentUtcTimestampInt;

    /// <summary>The first good that the order still needs; null if none does.</summary>
    public ItemTransaction? FindMissing()
    {
        foreach (var wanted in FindOrder()?.Requirements() ?? [])
            if (inventory.GetAmount(wanted.Item) < wanted.Amount) return wanted;
        return null;
    }

    public Signpost Next()
    {
        // The player may have turned all orders down.
        if (FindOrder() is not { } order) return Signpost.Wait(new("wait"));
        if (NoteOf(order) is not { } note) return guidance.FindOrderBoard(OrderboardSlotType.Market);
        Signpost deliver = note.IsSelected ? guidance.Control(UiElementType.FulfillOrderButton) : default;
        return deliver.IsThere ? deliver : note;
    }

    OrderParam? FindOrder() =>
        guidance.Get<IOrderBoardService>().TryGetOrdersByOrderBoardId(OrderboardSlotType.Market.Value, out var orders)
            ? orders.Where(order => order.IsActiveAtTime(Now) && !order.Ad
                    && !order.Requirements().Any(wanted => kept.Any(each => each.Item == wanted.Item)))
                .MaxBy(order => (order.CanOrderBeFulfilled(Now, inventory), NoteOf(order) is { IsSelected: true }))
            : null;

    /// <summary>The board may show a copy of the order.</summary>
    OrderSelectionEntry? NoteOf(OrderParam order) => guidance.Control<OrderSelectionEntryData>(
        UiElementType.OrderSelectionEntryItem,
        note => note.Order?.OrderId == order.OrderId).Control as OrderSelectionEntry;
}
