using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Game.Events.Ui;
using Kestrel.Tidewood.Game.Quests.OrderBoards;

namespace Kestrel.Tidewood.Game.Events.Thresholds;

/// <summary>Opens the board of an event's customers, and lets the first of them come if none has yet.</summary>
sealed class ThresholdEventHudButton : EventHudButton
{
    public ThresholdEventHudButton(EventType type) : base(type) => ActionAsync = OnButtonPressedAsync;

    async Task OnButtonPressedAsync()
    {
        var boards = Get<IOrderBoardService>();
        var board = Type.EventOrderboardsMetaData!.OrderboardId.Value;
        if (!HasCustomers()) await boards.StartEventCustomerOrderBoardAsync();
        if (HasCustomers()) await boards.OpenVehicleOrderBoardDialogAsync(board);

        bool HasCustomers() => boards.TryGetOrdersByOrderBoardId(board, out var orders) && orders.Count > 0;
    }
}
