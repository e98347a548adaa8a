/*
 * Holds what the order board dialogs share. OrderBoardDialogs picks the dialog for a board's kind,
 * FocusOrderBoardBuilding leads from a dialog to the place on the map, and
 * ItemRequirementLocalizer writes the held amount against the needed one. The three don't call
 * each other.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Scenery;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Customers;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Market;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Vehicles;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.SeamlessZoom;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Ui;

/// <summary>
/// Ship and plane dialogs are given the board service, so they can show a visited island; the other
/// two get just the type. A kind without a case of its own falls to the customer dialog.
/// </summary>
static class OrderBoardDialogs
{
    /// <param name="boards">The player's own, or those of a visited island.</param>
    public static View<bool> For(OrderboardSlotType type, IOrderBoardService boards) => type.OrderBoardType switch
    {
        OrderBoardKind.Market => new MarketOrderBoardDialog(type),
        OrderBoardKind.Ship => new ShipOrderBoardDialog(type, boards),
        OrderBoardKind.Plane => new PlaneOrderBoardDialog(type, boards),
        _ => new CustomerOrderBoardDialog(type),
    };
}

/// <summary>Closes its dialog and flies the camera to the board.</summary>
sealed class FocusOrderBoardBuilding : Button
{
    readonly Id<OrderboardSlotType> board;

    public FocusOrderBoardBuilding(Id<OrderboardSlotType> board)
    {
        this.board = board;
        Icon = "map";
        Width = 84;
        Padding = new(0, 6, 0, 12);
        Add(new TooltipController(() => new TooltipWithDescription(LocalizerParams.CreateText("orders.show"))));
    }

    protected override Task RunAsync()
    {
        // Without an entity for the board there is nowhere to fly to: the camera stays and the
        // dialog remains open.
        if (Get<OrderBoardEntities>().Find(board.Value, 0) is { } entity)
        {
            // On the map it may stand elsewhere, and the camera goes in.
            Get<IGameCamera>().Focus(entity.TryGet<SeamlessZoomInput>(out var zoom)
                ? zoom.OriginalPosition
                : entity.Get<WorldPosition>().Value);
            // Closes the nearest view above the button with its default result. If there is none,
            // only the camera moves.
            FindAbove<View>()?.CompleteWithDefault();
        }

        return Task.CompletedTask;
    }
}

/// <summary>How much the player holds of an item, against what is needed.</summary>
sealed class ItemRequirementLocalizer(InventoryItemData item) : Localizer
{
    /// <summary>
    /// Compared against 1 until UpdateRequirementValue is called.
    /// </summary>
    long required = 1;

    public void UpdateRequirementValue(long requirementValue)
    {
        // Stored even while disabled; OnEnabled then shows it, so the two calls may come in either
        // order.
        required = requirementValue;
        if (IsEnabled) Show();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Show();
    }

    /// <summary>
    /// Reads the inventory at the moment of the call. A later change in the amount shows with the
    /// next call.
    /// </summary>
    void Show() =>
        Shows = ItemRequirementDisplay.Compare(Get<IPlayerInventoryService>().GetAmount(item), required);
}
