using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Ui.Layout;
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

    public OrderSelectionEntry? Selected => entries.ElementAtOrDefault(SelectedOrderId - 1);

    public void UpdateOrders(IReadOnlyList<OrderParam> orders)
    {
        foreach (var (i, entry) in entries.Index())
            if (i < orders.Count) UpdateOrder(i + 1, orders[i]);
            else entry.Setup(new(i + 1, null, board.Slot[i], IsPreviousOrderUnlocked: i == orders.Count));
    }

    public void UpdateOrder(int orderId, OrderParam order) => entries.ElementAtOrDefault(orderId - 1)
        ?.Setup(new(orderId, order, board.Slot[orderId - 1], IsPreviousOrderUnlocked: true));

    public void UpdateSelection(int orderId)
    {
        SelectedOrderId = orderId;
        foreach (var entry in entries) entry.IsSelected = entry == Selected;
    }
}
