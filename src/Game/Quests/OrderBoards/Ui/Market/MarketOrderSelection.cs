/*
 * Lays out the market's slots as a grid of notes and keeps track of the chosen one. Order numbers
 * count from 1 and array positions from 0, so number 3 belongs to entries[2]. UpdateSelection only
 * marks the notes; the outline is drawn in their Setup, so UpdateOrders has to follow for it to
 * show.
 */
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Market;

/// <summary>One note for each slot of the market.</summary>
sealed class MarketOrderSelection : Grid
{
    readonly OrderboardSlotType board;
    readonly OrderSelectionEntry[] entries;

    public MarketOrderSelection(OrderboardSlotType board, Action<int> orderClicked)
    {
        this.board = board;
        Columns = 3;
        Spacing = new(21, 24);
        Children = entries = [.. board.Slot.Select(_ => new OrderSelectionEntry(board, orderClicked))];
        entries.FirstOrDefault()?.Add(new UiElementRegisterer(UiElementType.MarketFirstOrderButton));
    }

    /// <summary>0 for none.</summary>
    public int SelectedOrderId { get; private set; }

    /// <summary>
    /// Number 0 gives index -1, for which ElementAtOrDefault returns null, as it does past the last
    /// slot.
    /// </summary>
    public OrderSelectionEntry? Selected => entries.ElementAtOrDefault(SelectedOrderId - 1);

    public void UpdateOrders(IReadOnlyList<OrderParam> orders)
    {
        var open = board.OpenSlots(Get<IPlayerInventoryService>(), Get<IBuffService>().Active.Current);
        foreach (var (i, entry) in entries.Index())
        {
            var order = orders.FirstOrDefault(order => order.OrderId == i + 1);
            // A slot without an order can be next in line only at index `open`: if that is 4, this
            // is the note with number 5.
            entry.Setup(new(i + 1, order, board.Slot[i], IsPreviousOrderUnlocked: i == open || order is not null));
        }
    }

    public void UpdateSelection(int orderId)
    {
        SelectedOrderId = orderId;
        foreach (var entry in entries) entry.IsSelected = entry == Selected;
    }
}
